/*
 * Checks the analysis of recordings, from helper functions for arrays up to onsets, bands, section
 * changes and beats. The music is computed in the tests, so the moment of each note is known and
 * can be held against what was heard. Analysed drives an analysis to its end and Tracked does the
 * same for a beat tracker fed by hand; the tests then question the finished result. Positions are
 * counted in frames of 1/30 s.
 */
#include <gmock/gmock.h>

#include "analysis/MusicAnalysis.h"
#include "analysis/TestMusic.h"

namespace skip {
namespace {

using testing::ElementsAre;

// Step does a part of the work and returns false once nothing is left, so the results are complete
// when the loop ends.
std::unique_ptr<MusicAnalysis> Analysed(const ClipRef& clip) {
  auto song = std::make_unique<MusicAnalysis>(clip);
  while (song->Step()) {
  }
  return song;
}

template <class List>
std::vector<int> FramesOf(const List& list) {
  std::vector<int> frames;
  for (const auto& entry : list) frames.push_back(entry.index);
  return frames;
}

// Smoothing starts from 0 and goes halfway to the next value each time: 0, then (0 + 1) / 2 = 0.5,
// then 0.75. Stretching by 4 turns two values into eight, whatever size the target had; the last
// value has no successor to lead to, so its four places are 0.
TEST(SpectrumUtil, SmoothsAndStretches) {
  std::vector<float> values{1, 1, 1, 1};
  SpectrumUtil::Smooth(values, 2);
  EXPECT_THAT(values, ElementsAre(0, 0.5f, 0.75f, 0.875f));
  SpectrumUtil::StretchArray(std::vector<float>{0, 10}, 4, values);
  EXPECT_THAT(values, ElementsAre(0, 2.5f, 5, 7.5f, 0, 0, 0, 0));
}

TEST(MusicAnalysis, HearsTheSameInEveryRecording) {
  const auto song = Analysed(TestMusic());
  const std::vector<int> onsets = FramesOf(song->All().onsets);
  EXPECT_EQ(onsets.size(), 76u);
  // Note n starts at frame 0.3 + 9n, and its onset is the frame after: note 2 at 18.3 gives 19,
  // note 4 at 36.3 gives 37.
  EXPECT_THAT(std::vector(onsets.begin(), onsets.begin() + 6), ElementsAre(19, 37, 46, 55, 73, 91));
  // The quiet middle lasts from note 48 to note 80, thus from frame 432.3 to 720.3; the last two
  // changes lie close to these.
  EXPECT_THAT(FramesOf(song->Changes().Changes()), ElementsAre(5, 435, 716));
  const struct {
    const char* name;
    int rate, channels;
    float loudness;
  } others[] = {{"stereo", 44100, 2, 1},
                {"quiet", 44100, 1, 0.01f},
                {"half the rate", 22050, 1, 1},
                {"studio", 96000, 1, 1}};
  for (const auto& [name, rate, channels, loudness] : others) {
    const auto other = Analysed(TestMusic(rate, channels, loudness));
    EXPECT_EQ(FramesOf(other->All().onsets), onsets) << name;
  }
}

TEST(MusicAnalysis, KnowsWhenANoteIsHeard) {
  const auto song = Analysed(TestMusic());
  for (const Onset& onset : song->All().onsets) {
    // Turns the time back into a note number, which must be whole to within 0.01, or 3 ms. A frame
    // lasts 33 ms, so heardAt has to be finer than the frame index.
    const float notes = (onset.heardAt - 0.01f) / 0.3f;
    EXPECT_NEAR(notes, std::round(notes), 0.01f) << onset.index;
  }
}

// A choir glides from note to note, with a trembling voice and always as loud.
TEST(MusicAnalysis, HearsNotesThatComeSoftly) {
  constexpr int kNotes = 50;
  constexpr double kEach = 0.8, kSwell = 0.15;  // seconds
  std::vector<float> samples(static_cast<std::size_t>(44100 * kNotes * kEach));
  for (int note = 0; note < kNotes; ++note) {
    const double pitch = 220 * std::exp2((5 * note % 12) / 12.0);
    double turn = 0;
    for (double now = 0; now < kEach + kSwell; now += 1 / 44100.0) {
      // The phase is summed up sample by sample, so the trembling pitch bends the wave without a
      // jump that could be heard as an onset.
      turn += 2 * std::numbers::pi * pitch * (1 + 0.004 * std::sin(34 * now)) / 44100;
      const auto at = static_cast<std::size_t>((note * kEach + now) * 44100);
      // The last note rings 0.15 s past the end of the samples.
      if (at >= samples.size()) break;
      // A note fades during the 0.15 s in which the next one swells, and the two factors add up to
      // 1, so loudness gives no hint of the change.
      const double loudness = std::min({1.0, now / kSwell, (kEach + kSwell - now) / kSwell});
      for (const int overtone : {1, 2, 3})
        samples[at] += static_cast<float>(0.2 * loudness * std::sin(overtone * turn) / overtone);
    }
  }
  const auto song = Analysed(Clip::FromSamples("", 1, 44100, samples));
  int right = 0;
  for (const int frame : FramesOf(song->All().onsets)) {
    const double since = std::fmod(frame / 30.0, kEach);
    // An onset counts as right within 0.25 s after a note begins: frame 50 is 1.67 s, 0.07 s into
    // the third note.
    right += since < 0.25;
  }
  const auto found = static_cast<int>(song->All().onsets.size());
  EXPECT_GT(right, kNotes * 3 / 4);
  // With 40 right ones, at most 7 others are allowed.
  EXPECT_LT(found - right, right / 5);
}

TEST(MusicAnalysis, TellsBassesFromWhatGlitters) {
  const auto tone = [](float pitch) {
    std::vector<float> samples(44100 * 4);
    for (std::size_t i = 0; i < samples.size(); ++i) {
      // After half a second the tone has sunk to exp(-5), below 1 %, so each new stroke stands
      // out.
      const double since = static_cast<double>(i % 22050) / 44100;  // struck twice a second
      samples[i] = static_cast<float>(0.5 * std::exp(-10 * since) *
                                      std::sin(2 * std::numbers::pi * pitch * since));
    }
    return Analysed(Clip::FromSamples("", 1, 44100, samples));
  };
  const std::pair<float, Band> cases[] = {{80, Band::Low}, {800, Band::Mid}, {8000, Band::High}};
  for (const auto& [pitch, own] : cases) {
    const auto song = tone(pitch);
    const auto loudness = [&](Band band) {
      return SpectrumUtil::Sum(song->Heard(band).magnitude, 0, song->TotalFrames());
    };
    for (const Band band : {Band::Low, Band::Mid, Band::High}) {
      // The own band passes without being compared with itself.
      const bool louder = band == own || loudness(own) > loudness(band);
      EXPECT_TRUE(louder) << pitch;
    }
    EXPECT_FALSE(song->Heard(own).onsets.empty()) << pitch;
  }
}

TEST(MusicAnalysis, AnswersForSoundsThatAreNoMusic) {
  // At 44100 samples a second a frame takes 1470, so these are no sound at all, less than a frame,
  // exactly one, a little over two, and a second of silence.
  for (const int samples : {0, 1000, 1470, 3000, 44100}) {
    const auto song = Analysed(Clip::FromSamples("", 1, 44100, std::vector<float>(samples)));
    EXPECT_TRUE(song->All().onsets.empty()) << samples;
    EXPECT_EQ(song->Progress(), 1);
    EXPECT_EQ(song->Beats().NextBeat(10).bpm, 0);
    EXPECT_FALSE(song->Changes().IsChange(0));
  }
}

// Feeds the tracker a hit of 50 on each beat and 0 between, one call a frame. At tempo 100 the
// period is 1800 / 100 = 18 frames.
BeatTracker Tracked(float tempo, int seconds = 60) {
  BeatTracker beats;
  beats.Init(1 / 30.0f);
  const float period = 1800 / tempo;
  for (int frame = 0, next = 0; frame < seconds * 30; ++frame) {
    // Multiplying anew for each beat keeps a broken period such as 12.86 frames from drifting.
    const bool hit = frame == static_cast<int>(static_cast<float>(next) * period);
    next += hit;
    beats.TrackBeat(hit ? 50 : 0);
  }
  beats.FillStart();
  beats.FillEnd();
  return beats;
}

// Tempos from 80 to 160 come back as played; 60 is doubled, while 180 and 200 are halved.
TEST(BeatTracker, FindsTheTempoOfAFoot) {
  const std::pair<float, float> cases[] = {{80, 80},   {100, 100}, {120, 120}, {140, 140},
                                           {160, 160}, {60, 120},  {180, 90},  {200, 100}};
  for (const auto& [played, found] : cases)
    EXPECT_NEAR(Tracked(played).NextBeat(5000).bpm, found, 1) << played;
  EXPECT_TRUE(Tracked(100, 10).Beats().empty()) << "too short to tell";
}

TEST(BeatTracker, AnswersBetweenTheBeats) {
  const BeatTracker beats = Tracked(100);  // one every 18 frames
  const int beat = beats.NextBeat(300).index;
  EXPECT_LE(beats.Beats().front().index, 18) << "from the beginning";
  EXPECT_GE(beats.Beats().back().index, 1800 - 2 * 18) << "to the end";
  EXPECT_EQ(beats.PrevBeat(beat).index, beat - 18);
  // The answer is the part of the beat that was met: 1 on the beat, 2 for the half at 9 frames, 4
  // for a quarter, here 14 for 13.5. Three frames on is too far from 4.5 and gives 0.
  EXPECT_THAT((std::vector{beats.IsBeat(beat), beats.IsBeat(beat + 9), beats.IsBeat(beat + 14),
                           beats.IsBeat(beat + 3)}),
              ElementsAre(1, 2, 4, 0));
  // The second argument is the least distance in frames, and half a beat is just 9.
  EXPECT_EQ(beats.IsBeat(beat + 9, 10), 0) << "closer than was asked for";
  EXPECT_NEAR(beats.BeatTimer(static_cast<float>(beat) + 4.5f), 0.25f, 1e-3f);
}

}  // namespace
}  // namespace skip
