/*
 * Gives the pebble 4001 a list of buffs and checks what they do to landings, score, lives, gems,
 * lamps and camera. PlayWith writes the tables, begins anew, forces the outcome of the landings
 * through LevelJudging and starts the song; the test then plays on and reads PlayStats or judged.
 * Since the outcome is forced, a difference between what was measured and what was judged is the
 * work of a buff. Two tests do without a song and ask Buff::HelpsIn or move CameraMotion directly.
 */
#include <gtest/gtest.h>

#include "effects/camera/CameraShake.h"
#include "effects/camera/ChaseCamera.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "gameplay/SongFixture.h"
#include "guests/buffs/BeatLamps.h"
#include "guests/buffs/Buff.h"
#include "guests/buffs/CameraMotion.h"
#include "shell/EventNames.h"
#include "shell/GameTuning.h"
#include "shell/core/EventBus.h"

namespace skip {
namespace {

class BuffsTest : public SongTest {
 protected:
  // A song of eight stones with these buffs, in which every landing is measured as `measured`.
  void PlayWith(const std::string& buffs, Landing measured, std::vector<ChartNote> notes = {}) {
    package.Write("tables/WeaponData.txt",
                  "pebbles\nId\tInfo\tBuffList\n4001\tPebble4001\t" + buffs + "\n");
    package.Write(
        "tables/BuffData.txt",
        "buffs\nId\tMaxLevel\tLevelValue\tTriggerType\tEffectType\tLifeType\tEffectData\t"
        "LifeCount\n25\t5\t25,30\t0\t999\t0\t25\t0\n6001\t5\t2,3\t8\t999\t0\t0\t0\n"
        "6003\t5\t10,15\t8\t999\t0\t0\t0\n6005\t5\t0\t7\t999\t1\t0\t5\n"
        "6200\t5\t0\t0\t0\t0\t1500\t0\n6103\t5\t0\t7\t999\t0\t0\t0\n6107\t5\t0\t6\t999\t1\t0\t2\n"
        "6111\t5\t0\t101\t999\t0\t0\t0\n6112\t5\t0\t2\t999\t0\t0\t0\n"
        "6104\t5\t0\t1\t999\t0\t0\t0\n6105\t5\t0\t8\t999\t0\t1500\t0\n");
    // The tables are written first, so that the new beginning finds them. judged is emptied
    // because a test may play several songs in a row.
    BeginAnew({"buffs", "fever"});
    judged.clear();
    if (notes.empty())
      for (int i = 0; i < 8; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i)));
    // The landing is passed by reference and overwritten here. measured is captured by value, as
    // the listener is still called after PlayWith has returned.
    engine().messages->Listen(
        MessageNames::LevelJudging, ear,
        [measured](const NotePoint&, Landing& landing) { landing = measured; });
    Load(notes);
    Start();
  }
  struct : Mortal {
  } ear;
};

TEST_F(BuffsTest, FiveGoodLandingsCountAsPerfect) {
  PlayWith("25,6005", Landing::Good);
  Play(5);
  // The LifeCount of 5 in the row of 6005 is used up by the first five stones, so the other three
  // stay Good.
  EXPECT_EQ(judged, (std::vector<Landing>{Landing::Perfect, Landing::Perfect, Landing::Perfect,
                                          Landing::Perfect, Landing::Perfect, Landing::Good,
                                          Landing::Good, Landing::Good}));
}

TEST_F(BuffsTest, PerfectLandingsAreWorthHalfAsMuchAgain) {
  PlayWith("6200", Landing::Perfect);
  while (judged.empty()) PlayFrame();
  // 150 for a perfect, times 1.5 from the EffectData of 1500.
  EXPECT_EQ(PlayStats::Instance().Score, 225);
}

TEST_F(BuffsTest, WhatAResultListsAddsUpToItsScore) {
  std::vector<ChartNote> notes;
  for (int i = 0; i < 20; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i)));
  notes[17].NodeType = NodeType::Star;  // by then all counts twice
  notes[18].IsHit = StoneKind::GemBar;
  for (const char* buffs : {"6200", "25,6104", "25,6112", "25,6005,6112", "25,6105"})
    for (const Landing measured : {Landing::Perfect, Landing::Good}) {
      PlayWith(buffs, measured, notes);
      Play(12);
      const PlayStats& run = PlayStats::Instance();
      EXPECT_EQ(run.PrefectCount + run.GoodCount, 20);
      // Perfect and good scores must cover whatever the buffs add; the star's own score is the one
      // part listed apart from them.
      EXPECT_EQ(run.PrefectScoreCount + run.GoodScoreCount + GameTuning::HitStarScore, run.Score)
          << buffs;
    }
}

TEST_F(BuffsTest, AStarIsWorthALandingOfItsOwn) {
  ChartNote star = Note(1.5f);
  star.NodeType = NodeType::Star;
  PlayWith("6112", Landing::Perfect, {Note(1), star, Note(3)});
  Play(1.2);
  EXPECT_EQ(PlayStats::Instance().Score, 150);
  Play(0.5);
  // 150 from the first note, 150 from the star's landing and another 150 on top, besides
  // HitStarScore.
  EXPECT_EQ(PlayStats::Instance().Score, 3 * 150 + GameTuning::HitStarScore);
}

// On every second beat each lamp is lit by chance; a miss puts them out.
TEST_F(BuffsTest, LampsFlashWithTheSong) {
  PlayWith("6111", Landing::Perfect);
  std::vector<SpriteRenderer*> lamps;
  // lamps is captured by reference because it is filled only further down.
  const auto lit = [&] {
    PlayFrame();
    Frames(10);
    return std::ranges::count_if(lamps, [](const auto* lamp) { return lamp->color.a > 0; });
  };
  engine().world->FindComponent<BeatLamps>()->object().Find("lamps")->CollectBelow(lamps);
  EventBus::Publish(EventNames::HitBPMLine, false);
  EXPECT_EQ(lit(), 0);
  EventBus::Publish(EventNames::HitBPMLine, false);
  EXPECT_GT(lit(), 0);
  EventBus::Publish(EventNames::GameOver, 1);
  EXPECT_EQ(lit(), 0);
}

TEST_F(BuffsTest, TwoMissesInFeverAreForgiven) {
  PlayWith("6107", Landing::Death);
  int told = 0;
  engine().messages->Listen(MessageNames::BuffNotMiss, ear, [&told] { ++told; });
  // The fever has to begin before the first landing, as the buff works only within it. Its
  // LifeCount of 2 turns two deaths into Good; the third stands and ends the run after three of
  // eight stones.
  engine().messages->Send(MessageNames::LevelFeverPop);
  Play(5);
  EXPECT_EQ(told, 2);
  EXPECT_EQ(judged, (std::vector<Landing>{Landing::Good, Landing::Good, Landing::Death}));
  EXPECT_TRUE(BallCtrl::Instance().isDie());
}

TEST_F(BuffsTest, LivesComeWithARevive) {
  PlayWith("25,6001", Landing::Perfect);
  for (const auto& [level, lives] : {std::pair(1, 3), {2, 4}}) {
    Saved<int>("Buff.25_Level", 1) = level;
    Start();
    for (int again = 0; again < 2; ++again) {  // not more each time
      engine().messages->Send(MessageNames::LevelRevive);
      // Level 1 gives 3 lives and level 2 gives 4, one more than the LevelValue 2,3 of buff 6001.
      // The level is the one saved for buff 25, and a second revive sets the same number again.
      EXPECT_EQ(PlayStats::Instance().lifeNum, lives) << level;
    }
  }
}

TEST_F(BuffsTest, LivesArePromisedWhereOneCanLoseThem) {
  // 6108 helps with more than one life or with the bosses about, but not with a single life and no
  // guest.
  const struct {
    int buff, lives;
    std::vector<std::string> guests;
    bool helps;
  } cases[] = {{6108, 1, {}, false},
               {6108, 3, {}, true},
               {6108, 1, {"bosses"}, true},
               {6101, 1, {"bosses"}, false},  // it spares dangers that do not lie there
               {6003, 1, {}, true}};
  for (const auto& [buff, lives, guests, helps] : cases) {
    engine().templates->guests = guests;
    gameState().playSong->HP = lives;
    EXPECT_EQ(Buff::HelpsIn(*gameState().playSong, buff), helps) << buff;
  }
}

TEST_F(BuffsTest, MoreGemsAsLongAsTheSongIsOpen) {
  PlayWith("25,6003", Landing::Perfect);
  for (int again = 0; again < 2; ++again) Start();  // not more each time
  // The first LevelValue of 6003 is 10, a tenth more, and starting again doesn't multiply it
  // twice. Once the scene is gone the factor goes too, and 1.25 stays.
  EXPECT_FLOAT_EQ(gameTuning().AddGoldGetRate, 1.25f * 1.1f);
  GameScene::Instance()->object().Destroy();
  Frames(1);
  EXPECT_FLOAT_EQ(gameTuning().AddGoldGetRate, 1.25f);
}

TEST_F(BuffsTest, TheCameraGoesAlongWithAHeldNote) {
  PlayWith("25,6103", Landing::Perfect,
           {Note(1, 150, StoneKind::LongHead), Note(3, 150, StoneKind::LongTail), Note(5)});
  Object& eye = Object::Create("camera");
  eye.Add<Camera>().marked = true;
  engine().messages->Send(MessageNames::LevelFeverPop);
  while (judged.empty()) PlayFrame();
  Play(0.1);
  EXPECT_LT(eye.Position().z, -1) << "in a fever each landing kicks";
  Play(1);
  // About 2.1 s into the song the note from 1 to 3 is still held, so the camera stays lowered by
  // 1; two seconds later it is back.
  EXPECT_FLOAT_EQ(eye.Position().y, -1);
  Play(2);
  EXPECT_FLOAT_EQ(eye.Position().y, 0);
}

TEST_F(EngineTest, TheCameraGlidesAsideAndComesBack) {
  Object& eye = Object::Create("camera");
  eye.Add<Camera>().marked = true;
  const Vec3 start{0, 8.4f, -9.6f};
  eye.SetPosition(start);
  eye.Add<CameraShake>();
  CameraMotion& motion = Object::Create("motion").Add<CameraMotion>();
  motion.MoveCamera(CameraMotion::kLeftSide);
  Frames(60);
  EXPECT_EQ(eye.Position(), start + Vec3(-1, -1, 0));
  EventBus::Publish(EventNames::restoration);  // in the middle of a held note
  // No frame has passed since the event, so the camera must be back at once and not glide.
  EXPECT_EQ(eye.Position(), start);
  motion.MoveCamera(CameraMotion::kTwoSides);
  motion.MoveCamera2(CameraMotion::kClick);
  Frames(20);
  EventBus::Publish(EventNames::Shake, 0);  // a life is lost meanwhile
  Frames(5);
  EXPECT_NE(eye.Position().y, start.y - 1);
  motion.MoveCamera(CameraMotion::kRest);
  Frames(60);
  // Two motions and a shake overlapped, and still nothing of them may remain in the position.
  EXPECT_LT(glm::distance(eye.Position(), start), 1e-5f);
  auto& chase = eye.Add<ChaseCamera>();
  chase.MoveTo = &Object::Create("chased");
  chase.ChaseTime = 0;
  motion.MoveCamera(CameraMotion::kLeftSide);
  Frames(60);
  // With a ChaseTime of 0 the camera sits on its target at the origin, and the offset of the
  // motion is added to that.
  EXPECT_EQ(eye.Position(), Vec3(-1, -1, 0)) << "also where it goes after something";
}

}  // namespace
}  // namespace skip
