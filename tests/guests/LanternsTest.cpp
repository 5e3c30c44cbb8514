/*
 * Checks the lanterns, which bring a fallen pebble back to a stone it has passed. The tests steer
 * the probe to land, then to miss, and compare the song's time, the score, stars and gems with
 * what they were at the lantern. A lantern serves once; after that the revive window opens until
 * another one is reached. The later tests add pebbles and a second way to revive, to see that
 * lanterns get along with both.
 */
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "gameplay/SongFixture.h"

namespace skip {
namespace {

TEST_F(SongTest, ALitLanternBringsThePebbleBackOnceWithWhatItHadByThen) {
  engine().templates->guests = {"lanterns"};
  std::vector<ChartNote> notes;
  for (int i = 0; i < 40; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i), i % 2 * 300));
  notes[2].NodeType = NodeType::CheckPoint;
  notes[4].IsHit = StoneKind::GemBar;
  notes[6].NodeType = NodeType::Star;
  notes[17].NodeType = NodeType::CheckPoint;
  Object::Create("eye").Add<Camera>().marked = true;  // whose picture is never drawn here
  GameScene& song = Load(notes);
  const auto& road = song.mRoadGame->listObstasclePos;
  EXPECT_TRUE(engine().world->Find("CheckPoint"));
  song.ChooseDifficulty();  // by a button of the start screen, which lays the road anew
  Frames(1);
  EXPECT_TRUE(engine().world->Find("CheckPoint"));
  int starsShown = 0;
  engine().messages->Listen(MessageNames::LevelStarActive, song,
                            [&] { starsShown = PlayStats::Instance().StarCount; });
  Start();
  Play(3.25);
  // Taken at 3.25 seconds, between the stone at 3, where the lantern is, and the next at 3.5. The
  // star at 4 comes later, so the fall has to take it away again.
  const int score = PlayStats::Instance().Score, gems = PlayStats::Instance().DiamondGainCount;
  Play(1.25);
  EXPECT_EQ(PlayStats::Instance().StarCount, 1);

  // Misses until the ball is dead, then waits for one of two ends: a lantern has brought it back
  // or the revive window is open. Clearing judged lets the caller count the landings from zero.
  const auto fall = [&] {
    steers = DriveProbe::Steering::Miss;
    while (!BallCtrl::Instance().isDie()) PlayFrame();
    while (BallCtrl::Instance().isDie() && !ScreenStandIn<ReviveWnd>::Get().open) PlayFrame();
    steers = DriveProbe::Steering::Land;
    judged.clear();
  };
  fall();
  EXPECT_FALSE(ScreenStandIn<ReviveWnd>::Get().open);
  EXPECT_EQ(song.mPassedTime, road[4].beginTime);
  EXPECT_EQ(BallCtrl::Instance().object().Position().z, road[4].position.z);
  EXPECT_EQ(PlayStats::Instance().Score, score);
  EXPECT_EQ(PlayStats::Instance().StarCount, 0);
  EXPECT_EQ(starsShown, 0);
  // Forgets earlier starts of the music, so that the first entry is the one after the return.
  MusicEar::starts.clear();
  // The twelve landings are road[5] to road[16]. That stops just short of the second lantern on
  // road[17], so the next fall finds the first one used and no other lit.
  for (std::size_t heard = 0; heard < 12;) {
    PlayFrame();
    if (judged.size() == heard) continue;
    EXPECT_NEAR(song.mPassedTime, road[5 + heard++].beginTime, 0.01);
  }
  EXPECT_EQ(judged, std::vector(12, Landing::Perfect));
  EXPECT_NEAR(MusicEar::starts.at(0).second, road[4].beginTime, 0.05);
  EXPECT_EQ(PlayStats::Instance().StarCount, 1);
  EXPECT_EQ(PlayStats::Instance().DiamondGainCount, gems);
  EXPECT_FALSE(engine().world->Find("LastFall")) << "it has faded away";

  fall();
  EXPECT_TRUE(ScreenStandIn<ReviveWnd>::Get().open) << "it has gone out";
  ScreenStandIn<ReviveWnd>::Get().open = false;
  engine().messages->Send(MessageNames::LevelRevive);
  // Goes on from about 9 seconds and passes the second lantern at 9.5, which the following fall
  // then uses.
  Play(5);
  fall();
  EXPECT_EQ(song.mPassedTime, road[17].beginTime) << "the pebble had been put beside another one";
}

TEST_F(SongTest, PebblesAndLanternsShareAStoneAndLieThereAgainAfterAFall) {
  package.Write("tables/WeaponData.txt",
                "pebbles\nId\tInfo\tWeight\n4001\tPebble4001\t10\n4003\tPebble4003\t1\n");
  BeginAnew({"finds", "lanterns"});
  gameState().ShowSettlementWndCount = 1;
  std::vector<ChartNote> notes;
  for (int i = 0; i < 40; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i)));
  notes[4].IsHit = notes[14].IsHit = StoneKind::Wide;
  Object::Create("eye").Add<Camera>().marked = true;
  GameScene& song = Load(notes);
  const NotePoint& stone = song.mRoadGame->listObstasclePos[14];
  Start();
  // The first round plays 6 seconds. The second falls, returns to the lantern and plays on. Both
  // must stop between 4 and 7 seconds, past the lantern at 3 and before the shared stone at 8, so
  // that its load is still untouched.
  for (const bool hasFallen : {false, true}) {
    if (hasFallen) steers = DriveProbe::Steering::Miss;
    Play(hasFallen ? 2 : 6);
    steers = DriveProbe::Steering::Land;
    if (hasFallen) Play(6);
    EXPECT_GT(song.mPassedTime, 4);
    EXPECT_LT(song.mPassedTime, 7);
    // Asserted rather than expected, since the next lines go through the pointer.
    ASSERT_TRUE(stone.mObject) << hasFallen;
    EXPECT_TRUE(stone.mObject->object().Find("CheckPoint")) << hasFallen;
    EXPECT_TRUE(stone.mObject->object().Find("Pebble4003")) << hasFallen;
  }
}

TEST_F(SongTest, ALitLanternComesBeforeAnyOfferToGoOn) {
  BeginAnew({"shortRevive", "lanterns"});
  std::vector<ChartNote> notes;
  for (int i = 0; i < 40; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i)));
  notes[4].IsHit = StoneKind::Wide;
  Object::Create("eye").Add<Camera>().marked = true;
  GameScene& song = Load(notes);
  Start();
  Play(5);
  steers = DriveProbe::Steering::Miss;
  Play(3);
  // Note 4 lies at 1 + 4 * 0.5 = 3 seconds. The fall came after 5, so a time of 3 shows that the
  // lantern took the pebble back.
  EXPECT_EQ(song.mPassedTime, 3);
}

}  // namespace
}  // namespace skip
