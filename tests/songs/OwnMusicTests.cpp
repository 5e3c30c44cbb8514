/*
 * Tests the roads that are made from a piece of music. A clip goes into MusicAnalysis, which has
 * to be stepped until it reports no more work; BasicController then draws notes from it with a
 * seeded Random, and Checked turns those into a chart and holds them to the album's rules. On top
 * of that the tests measure the timing of the stones, how long a still finger could go on, what
 * silence and held tones do to the gaps, and whether notes survive being written and read.
 */
#include <gmock/gmock.h>

#include "analysis/BasicController.h"
#include "analysis/NoteFileWriter.h"
#include "analysis/TestMusic.h"
#include "data/tables/TableParser.h"
#include "engine/files/Files.h"
#include "engine/host/Host.h"
#include "gameplay/notes/StoneKind.h"
#include "shell/FixedKeys.h"
#include "songs/ChartCheck.h"

namespace skip {
namespace {

constexpr std::uint64_t kRoads = 20;  // with other lanes and special stones each time

// The rules that the album keeps hold for roads that nobody has written, too.
songs::Chart Checked(const std::vector<ChartNote>& notes, float length) {
  songs::Chart chart;
  for (const ChartNote& note : notes) {
    EXPECT_TRUE(note.Line == 0 || note.Line > 2) << "it would ask for another finger";
    songs::ChartRow& row = chart.emplace_back();
    row.Line = note.Line;
    row.StartTime = note.StartTime;
    row.star = note.Item == SharedTexts::StarItem;
    row.IsHit = note.IsHit;
  }
  songs::Faults faults;
  songs::ChartCheck("road", chart, faults).Run(length, false);
  EXPECT_EQ(faults.Lines(), "");
  return chart;
}

// So many seconds of the road can be played, at most, by a finger that lies still.
double LongestRest(const songs::Chart& chart) {
  double longest = 0;
  for (int finger = 0; finger <= 512; finger += 16) {
    double first = -1;  // of the stones that it meets in a row
    for (const songs::ChartRow& row : chart) {
      // A wide stone is met from anywhere, others from 160 or less to either side. A miss sets
      // first back to -1, so the next stone that is met begins a new run. Stones met at 1000 and
      // 3000 ms with no miss between them count as 2 seconds, and a single one counts as 0.
      const bool met = row.IsHit == StoneKind::Wide || std::abs(row.Line - finger) <= 160;
      first = !met ? -1 : first < 0 ? row.StartTime : first;
      if (met) longest = std::max(longest, row.StartTime - first);
    }
  }
  return longest / 1000;
}

TEST(OwnMusic, StonesLieOnWhatIsHeard) {
  MusicAnalysis song(TestMusic());
  while (song.Step()) {
  }
  BasicController maker(song, Random(1));
  for (std::uint64_t road = 1; road <= kRoads; ++road) {
    const auto chart = Checked(maker.CreatePoint(), kTestLength);
    ASSERT_EQ(chart.size(), 62u);
    std::vector<double> stars;
    for (const songs::ChartRow& row : chart) {
      // Stones belong on a grid of 300 ms that begins at 10 ms. The remainder is the signed
      // distance to the nearest grid line, so a stone may be up to 4 ms early as well as late.
      EXPECT_NEAR(std::remainder(row.StartTime - 10, 300), 0, 4);
      if (row.star) stars.push_back(row.StartTime);
    }
    EXPECT_THAT(stars, testing::Pointwise(testing::DoubleNear(4), {11410, 22810, 38410}));
  }
}

TEST(OwnMusic, EveryRoadCanBePlayed) {
  const Package package(Host::PackageFolder());
  for (const std::string& name : package.List("music")) {
    const ClipRef clip = Clip::Decode(name, package.Path("music/" + name));
    MusicAnalysis song(clip);
    while (song.Step()) {
    }
    SCOPED_TRACE(name);
    for (const bool calm : {false, true})
      for (std::uint64_t seed = 1; seed <= kRoads; ++seed) {
        const auto road = BasicController(song, Random(seed), calm).CreatePoint();
        EXPECT_LT(LongestRest(Checked(road, clip->Length())), calm ? 15 : 12);
      }
  }
}

TEST(OwnMusic, ACalmRoadLeavesTimeToBreathe) {
  MusicAnalysis song(TestMusic());
  while (song.Step()) {
  }
  for (std::uint64_t seed = 1; seed <= kRoads; ++seed) {
    const auto road = BasicController(song, Random(seed), true).CreatePoint();
    Checked(road, kTestLength);
    EXPECT_GT(road.size(), 30u);
    // The bound lies just under 800 ms so that stones exactly 800 ms apart still pass.
    for (std::size_t i = 1; i < road.size(); ++i)
      EXPECT_GT(road[i].StartTime - road[i - 1].StartTime, 799);
  }
}

// The road through a song in which one tone takes the place of all else for some seconds.
std::vector<ChartNote> RoadWithTone(float loudness, int from, int to, bool calm = false) {
  const ClipRef music = TestMusic();
  std::vector<float> samples(music->SampleCount());
  music->Read(0, music->SampleCount(), samples.data());
  // The tone overwrites the samples instead of joining them, so a loudness of 0 makes silence. The
  // music has to last at least until `to`, as the loop writes to the vector without a check. At
  // 0.03 radians a sample and 44100 samples a second the tone is about 211 Hz.
  for (int i = from * 44100; i < to * 44100; ++i)
    samples[i] = loudness * std::sin(static_cast<float>(i) * 0.03f);
  MusicAnalysis song(Clip::FromSamples("", 1, 44100, samples));
  while (song.Step()) {
  }
  return BasicController(song, Random(1), calm).CreatePoint();
}

TEST(OwnMusic, InALongHeldChordTheBeatGoesOnButNotInSilence) {
  const auto longestGap = [](const std::vector<ChartNote>& road) {
    float longest = 0;
    for (std::size_t i = 1; i < road.size(); ++i)
      longest = std::max(longest, road[i].StartTime - road[i - 1].StartTime);
    return longest / 1000;
  };
  EXPECT_LT(longestGap(RoadWithTone(0.2f, 15, 30)), 4);
  EXPECT_GT(longestGap(RoadWithTone(0, 15, 30)), 14);
}

TEST(OwnMusic, TheRoadReachesTheLastChordHoweverLongThatIsHeld) {
  EXPECT_GT(RoadWithTone(0.2f, 25, 45).back().StartTime, 41000);
  EXPECT_LT(RoadWithTone(0, 25, 45).back().StartTime, 26000);
  // At 800 ms a stone, fifteen seconds would hold about 19, fewer than are asked for here.
  EXPECT_GT(RoadWithTone(0, 15, 45, true).size(), 20u) << "few stones need no room between them";
}

TEST(OwnMusic, WithTooLittleToHearThereIsNoRoad) {
  MusicAnalysis song(Clip::FromSamples("", 1, 44100, std::vector<float>(44100 * 40)));
  while (song.Step()) {
  }
  EXPECT_TRUE(BasicController(song, Random(1)).CreatePoint().empty());
}

TEST(OwnMusic, AChartReadsBackAsItWasWritten) {
  ChartNote note;
  note.Line = 384;
  // Default stream formatting would print this number as 1e+06, so it tries how writer and parser
  // deal with late times.
  note.StartTime = 1000000;
  note.Volume = 0.5f;
  note.Item = SharedTexts::StarItem;
  note.IsHit = 17;
  // The default note goes first so that the reader also has to find where one row ends and the
  // next begins.
  const auto read = TableParser::ParseValue<ChartNote>(NoteFileWriter::Text({ChartNote(), note}));
  ASSERT_EQ(read->size(), 2u);
  const ChartNote& back = read->back();
  EXPECT_EQ(std::tie(back.Line, back.StartTime, back.Volume, back.Item, back.IsHit),
            std::tie(note.Line, note.StartTime, note.Volume, note.Item, note.IsHit));
}

}  // namespace
}  // namespace skip
