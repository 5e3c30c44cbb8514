#include "SongBuild.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <set>

#include "ChartCheck.h"
#include "Master.h"
#include "Road.h"
#include "Score.h"
#include "SongReader.h"
#include "shell/FixedKeys.h"

namespace skip::songs {

namespace {

constexpr double tail = 3;  // s in which the last notes fade

void WriteText(const std::filesystem::path& path, const std::string& text) {
  std::ofstream file(path, std::ios::binary);
  file << text;
  if (!file.flush()) throw std::runtime_error(path.string() + ": could not be written");
}

// A landing is as loud as the album in full swing lets it be, and softer where the
// music is, or it would cover what it answers.
double LandingVolume(const Recording& master, double second) {
  constexpr double fullSwing = -16, least = 0.4;  // LUFS
  return std::clamp(Factor(master.Loudness(second - 0.25, 1) - fullSwing), least, 1.0);
}

}  // namespace

SongBuild::SongBuild(const std::string& source)
    : song(SongReader(SourceText(source)).Read()), arrangement(song) {
  chart = Road(song, arrangement, false).Lay();
  Faults faults;
  ChartCheck(source, chart, faults).Run(Length(), false);
  if (song.HasHardRoad()) {
    hardChart = Road(song, arrangement, true).Lay();
    ChartCheck(source, hardChart, faults).Run(Length(), true);
  }
  CheckInTune(faults);
  faults.Report();
}

std::string SongBuild::Name() const { return std::filesystem::path(song.source).stem(); }

double SongBuild::Length() const { return arrangement.starts.back() + (song.loops ? 0 : tail); }

double SongBuild::PreviewStart() const {
  for (size_t i = 0; i < song.sections.size(); ++i)
    if (song.sections[i].name == song.preview) return arrangement.starts[i];
  return 0;
}

void SongBuild::Write(const Orchestra& orchestra, const std::string& package) {
  double seconds = arrangement.starts.back() + tail;
  Performance performance;
  try {
    performance = Perform(orchestra, ScoreText(song, arrangement, seconds), seconds);
  } catch (const std::runtime_error& complaint) {
    NameMissingInstruments(complaint.what());
    throw;
  }
  RequireHeard(performance.stones);
  if (song.loops) {
    WrapAround(performance.mix, Length());
  } else {
    FadeOut(performance.mix, tail * 0.6);
  }
  double reduction = 0;
  Recording master = Mastered(performance.mix, reduction);

  for (Chart* part : {&chart, &hardChart})
    for (ChartRow& row : *part) row.Volume = LandingVolume(master, row.StartTime / 1000);

  std::filesystem::path folder(package);
  for (const char* part : {"music", "charts"}) std::filesystem::create_directories(folder / part);
  WriteText(folder / "charts" / (Name() + ".txt"), ChartText(chart, song.title));
  std::filesystem::path hard =
      folder / "charts" / (Name() + std::string(SharedTexts::HardChartSuffix) + ".txt");
  if (hardChart.empty()) {
    std::filesystem::remove(hard);
  } else {
    WriteText(hard, ChartText(hardChart, song.title));
  }
  SaveRecording(master, folder / "music" / (Name() + ".flac"));
}

// The game answers each landing with the fifth of the song's key, stars and gems also
// with the fifth above it (content/sounds). Both have to fit what is played there.
void SongBuild::CheckInTune(Faults& faults) const {
  std::set<long> bright;  // ms
  for (const Chart* part : {&chart, &hardChart})
    for (const ChartRow& row : *part)
      if (row.star || row.Traits().Has(StoneTraits::Gems))
        bright.insert(std::lround(row.StartTime));
  for (const Note& note : arrangement.notes) {
    if (!note.stone) continue;
    const Chord& chord = arrangement.ChordAt(note.section, note.place).chord;
    bool second = bright.count(std::lround(note.start * 1000)) > 0;
    if (!chord.Bears(song.key.tonic + 7) || (second && !chord.Bears(song.key.tonic + 14)))
      faults.Add(song.source, note.line,
                 "the note at " + std::to_string(note.start) +
                     " s has a stone, but its chord rubs against the sound of a landing");
  }
}

// Csound complains of each of their notes, and knows nothing of tracks.
void SongBuild::NameMissingInstruments(const std::string& complaint) const {
  Faults faults;
  for (const Track& track : song.tracks)
    if (complaint.find("instr " + track.instrument + " not found") != complaint.npos)
      faults.Add(song.source, track.line, "the orchestra has no instrument " + track.instrument);
  faults.Report();
}

// A note begins for the ear when it has reached a good part of its first peak.
void SongBuild::RequireHeard(const std::vector<float>& stones) const {
  constexpr double tolerance = 0.005;
  for (const Note& note : arrangement.notes) {
    if (!note.stone) continue;
    size_t first = static_cast<size_t>(note.start * sampleRate);
    size_t last = std::min(stones.size(), first + sampleRate * 8 / 100);
    float peak = 0;
    for (size_t i = first; i < last; ++i) peak = std::max(peak, std::abs(stones[i]));
    size_t heard = first;
    while (heard < last && std::abs(stones[heard]) < peak * 0.25f) ++heard;
    double late = static_cast<double>(heard) / sampleRate - note.start;
    if (peak < 1e-4 || late > tolerance)
      throw SourceError(song.source, note.line,
                        "the note at " + std::to_string(note.start) + " s has a stone, but " +
                            song.tracks[note.track].instrument + " is heard " +
                            std::to_string(std::lround(late * 1000)) + " ms later");
  }
}

}  // namespace skip::songs
