/*
 * Plays the album's charts in the game scene, one test for each song file. A chart is written as
 * text, parsed into notes and loaded, and then frames run until half a second after the last
 * stone. The landings collected on the way are matched, in order, with the rows of the chart.
 */
#include <filesystem>

#include "Common.h"
#include "data/tables/TableParser.h"
#include "gameplay/SongFixture.h"
#include "songs/SongBuild.h"

namespace skip {
namespace {

// The album on the game's own road: a finger that always finds the middle of the
// next stone has to come through every song, and land when the note is heard.
class PlayedSong : public SongTest, public testing::WithParamInterface<std::string> {
 protected:
  void PlayThrough(const songs::Chart& chart) {
    auto notes = TableParser::ParseValue<ChartNote>(songs::ChartText(chart, "Played"));
    for (ChartNote& note : *notes) note.Init();
    GameScene& song = Load(std::move(*notes));
    judged.clear();
    Start();
    std::vector<double> landings;
    while (song.mPassedTime < chart.back().StartTime / 1000 + 0.5) {
      PlayFrame();
      // resize leaves the old entries alone and gives new ones the present time, so landings[i]
      // tells in which frame judged[i] arrived.
      landings.resize(judged.size(), song.mPassedTime);
    }
    EXPECT_EQ(std::count(judged.begin(), judged.end(), Landing::Perfect), std::ssize(judged));
    size_t next = 0;
    for (const songs::ChartRow& row : chart) {
      if (row.IsHit == StoneKind::Hazard) continue;  // passed by
      ASSERT_LT(next, landings.size()) << "the road ends at " << row.StartTime;
      EXPECT_NEAR(landings[next], row.StartTime / 1000, 0.018) << "kind " << row.IsHit;
      // A spiral is judged nine times, and its first landing is the one compared with the row. For
      // a plain stone, a hazard, a spiral and a plain stone, next goes through 1, 1, 10 and 11.
      next += row.IsHit == StoneKind::Screw ? 9 : 1;
    }
    EXPECT_EQ(next, landings.size());
    song.object().Destroy();
  }
};

TEST_P(PlayedSong, LeadsFromTheFirstStoneToTheLast) {
  songs::SongBuild build(ContentPath("songs/" + GetParam() + ".song"));
  PlayThrough(build.chart);
  if (!build.hardChart.empty()) PlayThrough(build.hardChart);
}

std::vector<std::string> Album() {
  std::vector<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator(ContentPath("songs")))
    if (file.path().extension() == ".song") names.push_back(file.path().stem());
  return names;
}

// The song's name becomes part of the test's name, where GoogleTest accepts letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(Album, PlayedSong, testing::ValuesIn(Album()),
                         [](const auto& song) { return song.param; });

}  // namespace
}  // namespace skip
