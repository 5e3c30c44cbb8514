/*
 * Checks the pebbles that lie on stones of the road: when one lies there, on which stone, and
 * whether picking it up counts as a find. Each test writes a pebble table, sets the counts of
 * results and songs that decide the matter, and plays past the stone. The skin that the ball wears
 * then tells whether a pebble was taken up.
 */
#include "gameplay/SongFixture.h"
#include "guests/finds/Finds.h"

namespace skip {
namespace {

TEST_F(SongTest, APebbleThatLiesOnAStoneIsTakenUpAndOnlyANewOneIsAFind) {
  package.Write("tables/WeaponData.txt",
                "pebbles\nId\tInfo\tWeight\n4001\tPebble4001\t10\n4002\tPebble4002\t0\n"
                "4003\tPebble4003\t1\n");
  std::vector<ChartNote> notes;
  for (int i = 0; i < 20; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i)));
  // Note 14 lies at 8 seconds and note 15 at 8.5. With one leaning and the other holding a star,
  // the pebble moves on to note 16, at 9 seconds.
  notes[14].IsHit = StoneKind::Leaning;  // nothing would stay on it
  notes[15].NodeType = NodeType::Star;

  // Without an earlier result no pebble lies there. In the other cases 4003 is put on, but it is a
  // find just in the second, where it is new and the song is the second one.
  const struct {
    int results;  // seen before
    int song;     // so many have been played, with this one
    bool owned;
    int worn, found;
  } cases[] = {{0, 2, false, 4001, 0},
               {1, 2, false, 4003, 4003},
               {1, 2, true, 4003, 0},
               {1, 3, false, 4003, 0}};
  for (const auto& [results, song, owned, worn, found] : cases) {
    BeginAnew({"finds"});
    gameState().ShowSettlementWndCount = results;
    gameState().GamePlayNum = song;
    if (owned) WeaponTable::Instance().GetItem(4003)->SetIsUnlock(1);
    GameScene& run = Load(notes);
    // The two waits below stop at 8.9 and 9.1 seconds, shortly before and after the stone at 9.
    Start();
    while (run.mPassedTime < 8.9) PlayFrame();
    EXPECT_EQ(BallCtrl::Instance().CurrenSkinId, 4001) << "the 17th stone is the first that can";
    while (run.mPassedTime < 9.1) PlayFrame();
    EXPECT_EQ(BallCtrl::Instance().CurrenSkinId, worn);
    EXPECT_EQ(run.object().Get<Finds>()->DiscoverBallId, found);
  }
}

TEST_F(SongTest, InEveryThirdSongTheUnknownPebbleLiesInTheMiddle) {
  package.Write("tables/WeaponData.txt",
                "pebbles\nId\tInfo\tWenHao\n4001\tPebble4001\t0\n4002\tPebble4002\t0\n"
                "4003\tPebble4003\t1\n");
  std::vector<ChartNote> notes;
  for (int i = 0; i < 8; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i)));
  notes[4].IsHit = StoneKind::Leaning;  // the next one carries it, then
  for (const SongMode mode : {SongMode::Normal, SongMode::Cups})
    for (const auto& [song, worn] : {std::pair{4, 4001}, {5, 4003}, {6, 4001}}) {
      BeginAnew({"finds"});
      gameState().ShowSettlementWndCount = 1;
      gameState().GamePlayNum = song;
      gameState().playSong->IsHard() = mode;
      Load(notes).ChooseDifficulty();
      Start();
      // Note 4, in the middle, lies at 3 seconds but leans, so the pebble waits on note 5 at 3.5.
      // The skin is therefore still the old one here and has changed a second later.
      Play(3);
      EXPECT_EQ(BallCtrl::Instance().CurrenSkinId, 4001) << song;
      Play(1);
      EXPECT_EQ(BallCtrl::Instance().CurrenSkinId, worn) << song;
    }
}

TEST_F(SongTest, ASecondLapHasPebblesOfItsOwn) {
  package.Write("tables/WeaponData.txt",
                "pebbles\nId\tInfo\tWeight\n4001\tPebble4001\t0\n4002\tPebble4002\t1\n"
                "4003\tPebble4003\t1\n");
  BeginAnew({"finds"});
  gameState().ShowSettlementWndCount = 1;
  gameState().playSong->IsHard() = SongMode::Cups;
  std::vector<ChartNote> notes;
  // The notes of a lap run from 1 to 9.5 seconds.
  for (int i = 0; i < 18; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i)));
  Load(notes).ChooseDifficulty();
  Start();
  Play(11);
  const int first = BallCtrl::Instance().CurrenSkinId;
  EXPECT_NE(first, 4001);
  Play(8);
  EXPECT_EQ(BallCtrl::Instance().CurrenSkinId, first) << "as far into the lap as in the first";
  Play(4);
  // Both pebbles weigh the same, so either may come first. The sum less the first gives the other:
  // 4002 + 4003 - 4002 = 4003.
  EXPECT_EQ(BallCtrl::Instance().CurrenSkinId, 4002 + 4003 - first);
}

}  // namespace
}  // namespace skip
