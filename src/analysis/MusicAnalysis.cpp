/*
 * Analyses a song in two stages: Hear measures spectra and keeps fine slices of the sound, and
 * Follow derives onsets, beats and sections from them. Step finishes the first for the whole song
 * before it begins the second, whose gain depends on the total loudness; StepTo does both at once
 * for a song that is playing. When the last frame has been followed, Finish completes the beats,
 * dates the onsets and lets the raw material go. Remember replaces all of this with a stored
 * record.
 */
#include "analysis/MusicAnalysis.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"

namespace skip {

namespace {

// Samples in one spectrum; it ends where its frame begins.
constexpr int kWindow = 2 * (MusicAnalysis::kBins + 1);
constexpr int kMidBin = 10, kHighBin = 100, kHighestBin = 900;  // 200 Hz, 2 kHz, 19 kHz
constexpr int kFramesAStep = 100;
constexpr int kFluxDelay = 10, kTideDelay = 350;  // frames after which they are known

// All thresholds were found on music as loud as this, so quiet recordings are raised to it.
constexpr double kLoudness = 0.14;
constexpr double kMostGain = 1000;

constexpr int kSlices = 14;  // in a frame: 2.4 ms each
constexpr int kSlice = MusicAnalysis::frameSpacing / kSlices;
constexpr int kSearched = 23, kCompared = 4;  // slices: 55 and 10 ms

}  // namespace

// The order matters: Finish indexes the list with Band, and Data and Remember match bands by
// position. Further bands belong behind these.
std::vector<Analysis> MusicAnalysis::UsualBands() {
  return {Analysis(0, kMidBin, "low"), Analysis(kMidBin, kHighBin, "mid"),
          Analysis(kHighBin, kHighestBin, "high"), Analysis(0, kHighestBin, "all")};
}

int MusicAnalysis::BinOf(int pitch) { return pitch * kWindow / MonoReader::kRate; }

MusicAnalysis::MusicAnalysis(ClipRef song, std::vector<Analysis> followed)
    : clip(song),
      reader(song),
      bands(std::move(followed)),
      changes(All()),
      totalFrames(reader.SampleCount() / frameSpacing) {
  slices.reserve(static_cast<std::size_t>(totalFrames) * kSlices);
  for (Analysis& band : bands) band.Init(totalFrames);
  beats.Init(frameLength);
}

bool MusicAnalysis::Step() {
  if (heard < totalFrames)
    Hear(heard, std::min(heard + kFramesAStep, totalFrames));
  else
    Follow(followed, std::min(followed + kFramesAStep, totalFrames), Gain());
  const int done = heard + followed, all = 2 * totalFrames;
  progress = all > 0 ? static_cast<float>(done) / static_cast<float>(all) : 1;
  return done < all;
}

void MusicAnalysis::StepTo(int frame) {
  const int to = std::min({frame, heard + kFramesAStep, totalFrames});
  if (to <= heard) return;
  const int from = heard;
  Hear(from, to);
  // The loudness of the whole song is not known yet, so the clip's own gain has to do.
  Follow(from, to, clip->gain);
}

void MusicAnalysis::Hear(int from, int to) {
  // Reads one window further back, as the first spectrum ends where its frame begins. Frames too
  // close to the start share the first window of the clip.
  const int first = std::max(from * frameSpacing - kWindow, 0);
  const auto& samples = reader.Read(first, std::max(to * frameSpacing, kWindow) - first);
  for (int frame = from; frame < to; ++frame) {
    const int begin = frame * frameSpacing;
    const float* window = &samples[std::max(begin - kWindow, 0) - first];
    const auto& heardNow = spectrum.GetSpectrum({window, kWindow});
    for (Analysis& band : bands) band.Measure(heardNow, frame);
    news.push_back(spectrum.News(kHighestBin));
    KeepSlices(&samples[begin - first]);
  }
  heard = to;
}

void MusicAnalysis::KeepSlices(const float* samples) {
  for (int slice = 0; slice < kSlices; ++slice, samples += kSlice) {
    // Sums the squared steps between neighbouring samples, which jump up at a sharp attack even
    // under a loud, slow bass.
    float restless = 0;
    for (int i = 1; i < kSlice; ++i) {
      const float step = samples[i] - samples[i - 1];
      restless += step * step;
      power += samples[i] * samples[i];
    }
    // HeardAt finds a slice by frame * kSlices, so frames must be heard in order and without gaps.
    slices.push_back(restless);
  }
}

float MusicAnalysis::HeardAt(int frame) const {
  const auto sum = [this](int from) {
    return SpectrumUtil::Sum(slices, std::max(from, 0),
                             std::min(from + kCompared, totalFrames * kSlices));
  };
  // For frame 10 it tries slices 117 to 140 and takes the one where the four from there on exceed
  // the four before by the most. If nothing rises, the start of the frame stands.
  const int latest = frame * kSlices;
  int steepest = latest;
  float most = 0;
  for (int at = latest - kSearched; at <= latest; ++at)
    if (const float rise = sum(at) - sum(at - kCompared); rise > most) {
      most = rise;
      steepest = at;
    }
  return static_cast<float>(steepest * kSlice) / MonoReader::kRate;
}

double MusicAnalysis::Gain() const {
  const double loudness = std::sqrt(power / (static_cast<double>(totalFrames) * frameSpacing));
  // A loudness of 0.07 gives a gain of 2, and the limit holds back near silence. A song without
  // frames divides 0 by 0; the comparison is then false, and the gain is 1.
  return loudness > 0 ? std::min(kLoudness / loudness, kMostGain) : 1;
}

void MusicAnalysis::Follow(int from, int to, double gain) {
  for (int frame = from; frame < to; ++frame) {
    for (Analysis& band : bands) band.Analyze(frame, static_cast<float>(gain));
    // Starts at frame 10 with the flux of frame 0, so the tracker's own count agrees with the
    // frames of the song.
    if (calculateTempo && frame >= kFluxDelay) beats.TrackBeat(All().flux[frame - kFluxDelay]);
    changes.DetectChanges(frame - kTideDelay);
  }
  followed = to;
  if (followed == totalFrames) Finish();
}

void MusicAnalysis::Finish() {
  beats.FillStart();
  beats.FillEnd();
  bands[static_cast<int>(Band::All)].KeepNotes(news);
  news = {};
  // Needs the slices, which are therefore released last.
  for (Analysis& band : bands)
    for (int i = 0; i < static_cast<int>(band.Data().onsets.size()); ++i)
      band.SetHeardAt(i, HeardAt(band.Data().onsets[i].index));
  slices = {};
}

const AnalysisData* MusicAnalysis::GetAnalysis(std::string_view name) const {
  for (const Analysis& band : bands)
    if (band.Data().name == name) return &band.Data();
  Log::Warning("Nothing was heard of the band \"" + std::string(name) + "\"");
  return nullptr;
}

DIYSongData MusicAnalysis::Data() const {
  DIYSongData data{clip->name, totalFrames, DIYSongData::SampleOf(*clip), {}, {}, {}};
  // Takes the first kBands alone; bands that were added are not stored.
  for (int i = 0; i < kBands; ++i) data.analyses[i] = bands[i].Data();
  data.beats = beats.Beats();
  data.changes = changes.Changes();
  return data;
}

bool MusicAnalysis::Remember(DIYSongData known) {
  // Checks everything before it changes anything, so after false the song can still be heard from
  // the start. The sample comes after name and length because it reads through the clip.
  if (known.name != clip->name || known.length != totalFrames ||
      !DIYSongData::IsSampleOf(known.sample, *clip) || bands.size() != kBands)
    return false;  // the record has the usual ones alone
  for (int i = 0; i < kBands; ++i) bands[i].Init(std::move(known.analyses[i]));
  beats.Init(std::move(known.beats));
  changes.Init(std::move(known.changes));
  heard = followed = totalFrames;
  // Set last: Cadencer takes a progress of 1 as the sign that the results are there.
  progress = 1;
  return true;
}

}  // namespace skip
