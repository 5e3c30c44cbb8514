/*
 * Checks that thirty perfect landings in a row raise the points of a landing for ten seconds of
 * play.
 */
#include "gameplay/SongFixture.h"

namespace skip {
namespace {

TEST_F(SongTest, ThirtyPerfectLandingsMakeTheNextTenSecondsWorthMore) {
  engine().templates->guests = {"fever"};
  std::vector<ChartNote> notes;
  for (int i = 0; i < 90; ++i) notes.push_back(Note(1 + 0.25f * static_cast<float>(i)));
  GameScene& song = Load(notes);
  Start();
  // Plays up to the next landing and divides its points by the multiple that held before it, so
  // the multiple doesn't blur the comparison.
  const auto pointsOfTheNext = [this] {
    const PlayStats& stats = PlayStats::Instance();
    const std::size_t heard = judged.size();
    const int before = stats.Score, multiple = stats.ScoreMultiple();
    while (judged.size() == heard) PlayFrame();
    return (stats.Score - before) / multiple;
  };
  while (judged.size() < 29) PlayFrame();
  EXPECT_EQ(pointsOfTheNext(), 150);
  EXPECT_EQ(pointsOfTheNext(), 200);
  Play(5);
  song.PauseGame();
  Frames(600);
  song.CloseCountDown();  // a pause takes nothing of it
  // With the 5 seconds before the pause this makes 9, so the bonus still holds; one more second
  // takes it past ten.
  Play(4);
  EXPECT_EQ(pointsOfTheNext(), 200);
  Play(1);
  EXPECT_EQ(pointsOfTheNext(), 150);
}

}  // namespace
}  // namespace skip
