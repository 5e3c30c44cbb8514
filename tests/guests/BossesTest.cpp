/*
 * Plays short charts with the guest "bosses" and checks what a second finger changes: taps on a
 * carp, touches on stones at the side, bombs, and the pulses felt. The guest and the number of
 * lives are set before Load. Play then brings the song to a chosen moment, a finger event is
 * pushed, and at least one more frame has to run before score, lives or judged landings show its
 * effect.
 */
#include "engine/core/World.h"
#include "engine/host/TestDevice.h"
#include "gameplay/SongFixture.h"
#include "guests/bosses/Bosses.h"
#include "guests/bosses/Carp.h"

namespace skip {
namespace {

TEST_F(SongTest, ACarpBesideALongStoneIsWorthItsTapsAndCostsALifeWithoutAny) {
  engine().templates->guests = {"bosses"};
  gameState().playSong->HP = 3;
  GameScene& song =
      Load({Note(1), Note(2, 256, StoneKind::LongHead, 3), Note(3, 256, StoneKind::LongTail),
            Note(14, 256, StoneKind::LongHead, 15), Note(15, 256, StoneKind::LongTail), Note(19)});
  Start();
  Play(2.2);
  const int before = PlayStats::Instance().Score;
  for (int tap = 0; tap < 4; ++tap) {
    for (const auto kind : {InputEvent::Kind::Down, InputEvent::Kind::Up}) {
      engine().input->Push({kind, 5, {10, 10}, {}});
      PlayFrame();
    }
  }
  Play(0.2);
  const Carp* carp = engine().world->FindComponent<Carp>();
  ASSERT_TRUE(carp);
  EXPECT_FLOAT_EQ(carp->object().LocalScale().x, 2.4f);
  EXPECT_LT(std::abs(carp->object().Position().z - BallCtrl::Instance().object().Position().z), 5);
  Play(1.0);
  EXPECT_FALSE(engine().world->FindComponent<Carp>());
  // The 150 is the landing on the tail at 3, and the four taps add 10 each.
  EXPECT_EQ(PlayStats::Instance().Score - before, 150 + 4 * 10);
  EXPECT_EQ(PlayStats::Instance().lifeNum, 3);
  Play(11.8);
  // By now the song is past 15, where the second long stone ended without a tap; that took one of
  // the 3 lives and the combo.
  EXPECT_EQ(PlayStats::Instance().lifeNum, 2);
  EXPECT_EQ(PlayStats::Instance().PerfectCombo(), 0);
  EXPECT_TRUE(song.IsPlaying());
}

TEST_F(SongTest, TapsOnTheCarpOfTheLastStoneCount) {
  engine().templates->guests = {"bosses"};
  Load({Note(1), Note(2, 256, StoneKind::LongHead, 3), Note(3, 256, StoneKind::LongTail)});
  Start();
  Play(2.2);
  engine().input->Push({InputEvent::Kind::Down, 5, {10, 10}, {}});
  Play(1.5);
  // Three landings of 150 and one tap of 10, which counts on Down alone, as no Up is sent.
  EXPECT_EQ(PlayStats::Instance().Score, 3 * 150 + 10);
}

TEST_F(SongTest, WhoHasTappedNoCarpYetLosesNothingByOne) {
  engine().templates->guests = {"bosses"};
  const GameScene& song =
      Load({Note(1), Note(2, 256, StoneKind::LongHead, 5), Note(5, 256, StoneKind::LongTail),
            Note(16, 256, StoneKind::LongHead, 17), Note(17, 256, StoneKind::LongTail), Note(21)});
  Start();
  Play(2.2);
  for (int again = 0; again < 2; ++again) {  // the finger that steers slips off and comes back
    engine().input->Push({InputEvent::Kind::Down, 5, {10, 10}, {}});
    Play(0.6);
    engine().input->Push({InputEvent::Kind::Up, 5, {10, 10}, {}});
    PlayFrame();
  }
  // Two presses of 0.6 s during the first long stone don't make the untouched second one, at 16 to
  // 17, end the song. The check comes at about 18.9, before the last note at 21.
  Play(15.5);
  EXPECT_TRUE(song.IsPlaying());
}

TEST_F(SongTest, ABombLiesOnItsStoneAndGoesOffWhenItsSideIsTouched) {
  engine().templates->guests = {"bosses"};
  ChartNote bomb = Note(2, 1);
  bomb.NodeType = NodeType::Diamond;
  GameScene& song = Load({Note(1), bomb, Note(3), Note(4)});
  steers.reset();
  Start();
  Play(0.5);
  const Object* shown = engine().world->Find("Bomb");
  ASSERT_TRUE(shown);
  EXPECT_FLOAT_EQ(shown->Position().z,
                  GameScene::Instance()->mRoadGame->listObstasclePos[1].position.z);
  song.PauseGame();
  // The song stands still for these 240 frames, and the bomb must neither go off nor vanish
  // meanwhile.
  Frames(240);
  engine().messages->Send(MessageNames::LevelResume);
  song.CloseCountDown();
  EXPECT_TRUE(shown->IsActive()) << "it waits with the song";
  steers = DriveProbe::Steering::Land;
  // Brings the song to about 1.95, just before the bomb's stone at 2, so that the death below can
  // only come from the touch.
  Play(1.45);
  EXPECT_FALSE(BallCtrl::Instance().isDie());
  engine().input->Push({InputEvent::Kind::Down, 5, {10, 10}, {}});
  PlayFrame();
  EXPECT_TRUE(BallCtrl::Instance().isDie());
  Play(1.6);
  EXPECT_FALSE(shown->IsActive()) << "it has burst";
  Play(0.4);
  engine().messages->Send(MessageNames::LevelRevive);
  judged.clear();
  while (judged.empty()) PlayFrame();
  EXPECT_NEAR(GameScene::Instance()->mPassedTime, 3, 0.01) << "the broken hop does not go on";
}

TEST_F(SongTest, AStoneIsAlsoPlayedByATouchOnItsSideAndAHeldOneEarnsItsLength) {
  engine().templates->guests = {"bosses"};
  Bosses::TestBomb() = false;
  constexpr int kLeft = 150, kRight = 350;
  GameScene& song =
      Load({Note(1), Note(2, kLeft), Note(3, kRight), Note(4, kLeft),
            Note(5, kLeft, StoneKind::LongHead, 6), Note(6, kLeft, StoneKind::LongTail), Note(8)});
  Start();
  const auto touch = [&](double second, InputEvent::Kind kind) {
    while (song.mPassedTime < second) PlayFrame();
    // Cleared just before the event, so that judged holds what this one frame brought.
    judged.clear();
    engine().input->Push({kind, 5, {10, 10}, {}});
    PlayFrame();
  };
  using Kind = InputEvent::Kind;
  // A press 0.07 s early is Perfect on the left stone at 2 but nothing on the right one at 3. For
  // the stone at 4, 0.2 s early is nothing and 0.12 s early is Good.
  const struct {
    double second;
    std::vector<Landing> judged;
  } presses[] = {{1.93, {Landing::Perfect}}, {2.93, {}}, {3.8, {}}, {3.88, {Landing::Good}}};
  for (const auto& press : presses) {
    touch(press.second, Kind::Down);
    EXPECT_EQ(judged, press.judged) << press.second;
    touch(press.second + 0.02, Kind::Up);
  }
  touch(4.97, Kind::Down);
  while (song.mPassedTime < 5.85) PlayFrame();
  // Read just before the finger lifts, so the eight portions of LongPress_Score are what the
  // release itself pays.
  const int before = PlayStats::Instance().Score;
  touch(5.85, Kind::Up);
  EXPECT_EQ(PlayStats::Instance().Score - before, 8 * GameTuning::LongPress_Score);
  EXPECT_EQ(judged, std::vector<Landing>()) << "it was let go too early";
}

TEST_F(SongTest, NoStoneOfAnOwnSongOrAMirroredRoadIsForAFinger) {
  for (const bool own : {true, false}) {
    BeginAnew({"bosses"});
    gameState().playSong->SelfPlayAudio = own ? 1 : 0;
    gameState().playSong->IsHard() = own ? SongMode::Normal : SongMode::Hard;
    const int edge = own ? 1 : 499;
    const GameScene& song = Load({Note(1), Note(2, edge), Note(3, edge), Note(7)});
    Start();
    Play(5);
    EXPECT_TRUE(song.IsPlaying()) << own;
  }
}

TEST_F(SongTest, ANoteForAFingerThatNobodyTouchesCostsALife) {
  engine().templates->guests = {"bosses"};
  gameState().playSong->HP = 3;
  GameScene& song = Load({Note(1), Note(2, 1), Note(2.1f, 1), Note(3), Note(4, 1), Note(7)});
  Start();
  while (song.mPassedTime < 2) PlayFrame();  // one touch is enough for two that are close
  engine().input->Push({InputEvent::Kind::Down, 5, {10, 10}, {}});
  Play(1);
  EXPECT_EQ(PlayStats::Instance().lifeNum, 3);
  Play(2);
  EXPECT_EQ(PlayStats::Instance().lifeNum, 2);
}

TEST_F(SongTest, ASecondFingerIsFeltStronglyAndTapsOfACarpOnlyNowAndThen) {
  engine().templates->guests = {"bosses"};
  auto* device = new TestDevice;
  // The engine now owns the device; the raw pointer is good as long as the engine keeps it.
  engine().device.reset(device);
  Bosses& bosses = *Load({Note(1)}).object().Get<Bosses>();
  const struct {
    int frames;  // since the last one
    bool isDouble, isBossHit;
    std::vector<int> felt;
  } touches[] = {{20, true, false, {}},   {3, true, false, {45}}, {20, true, false, {}},
                 {3, false, false, {15}}, {20, true, false, {}},  {20, false, false, {15}},
                 {20, false, true, {15}}, {6, false, true, {}},   {7, false, true, {15}}};
  // A first double is silent. A second double 3 frames later gives 45, while a single touch gives
  // 15 whether it follows after 3 or 20 frames. A boss hit 6 frames after a felt one is dropped,
  // and the next, 7 frames on, is felt again.
  for (const auto& [frames, isDouble, isBossHit, felt] : touches) {
    Frames(frames);
    device->pulses.clear();
    bosses.Vibrate(isDouble, isBossHit);
    EXPECT_EQ(device->pulses, felt);
  }
}

}  // namespace
}  // namespace skip
