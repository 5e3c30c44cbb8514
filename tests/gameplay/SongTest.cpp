/*
 * Plays 240 notes in frames of uneven length and checks that the passed time seen at each new
 * perfect lies close to its note's start.
 */
#include "SongFixture.h"

namespace skip {
namespace {

TEST_F(SongTest, EveryStoneIsMetOnItsNote) {
  std::vector<ChartNote> notes;
  for (int i = 0; i < 240; ++i) notes.push_back(Note(1.5f + 0.37f * i, 128 * (i * 3 % 5)));
  GameScene& song = Load(notes);
  std::vector<double> landings;
  int last = 0;
  Start();
  for (int i = 0; i < 60 * 95; ++i) {
    PlayFrame(i % 7 == 0 ? 0.021 : 0.0165);
    const int perfect = PlayStats::Instance().PrefectCount;
    if (perfect > last) landings.push_back(song.mPassedTime);
    last = perfect;
  }
  ASSERT_EQ(landings.size(), notes.size());
  // 0.0106 s is just over half the longest frame of 0.021 s.
  for (std::size_t i = 0; i < notes.size(); ++i)
    EXPECT_NEAR(landings[i], notes[i].StartTime, 0.0106);
}

}  // namespace
}  // namespace skip
