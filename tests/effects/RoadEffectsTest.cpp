#include <gmock/gmock.h>

#include "analysis/Cadencer.h"
#include "analysis/TestMusic.h"
#include "effects/beat/BeatLines.h"
#include "effects/beat/HeardBeat.h"
#include "effects/hits/HitEffectPool.h"
#include "effects/road/HoldVisuals.h"
#include "effects/road/Pickups.h"
#include "effects/road/SinkOnStart.h"
#include "engine/core/Pool.h"
#include "gameplay/SongFixture.h"
#include "shell/core/EventBus.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class BeatTest : public SongTest {
 protected:
  // The lines that lie on the water, by their place; bars are marked.
  std::map<float, bool> LinesFor(float bpm, float firstBeat) {
    gameState().playSong->BPM = bpm;
    gameState().playSong->FirstBPM = firstBeat;
    auto& lines = Object::Create("beat").Add<BPMLineCreat>();
    lines.BPMLine = Prototype::Read(R"({"name": "bar", "at": [0, -0.5, 0], "BPMLine": {}})", "bar");
    lines.LRLine = Prototype::Read(R"({"name": "line", "at": [0, -0.5, 0]})", "line");
    std::vector<ChartNote> notes;
    for (int i = 0; i < 60; ++i) notes.push_back(Note(firstBeat + 0.5f * static_cast<float>(i)));
    Load(notes);
    Frames(30);
    return Lying(lines.object());
  }
  static std::map<float, bool> Lying(const Object& lines) {
    std::map<float, bool> found;
    for (const Object* line : lines.Children()) {
      EXPECT_EQ(line->LocalPosition().y, -0.5f) << "not on the water";
      found[line->LocalPosition().z] = line->Name() == "bar";
    }
    return found;
  }
};

TEST_F(BeatTest, EveryEighthLineIsABarAndTheyLieWhereTheBeatIs) {
  const auto lines = LinesFor(120, 1);
  ASSERT_GE(lines.size(), 10u);
  int number = 0;
  for (const auto& [depth, bar] : lines) {
    EXPECT_NEAR(depth, 17 + 8.5f * static_cast<float>(number), 1e-3f);
    EXPECT_EQ(bar, number % 8 == 0) << number;
    ++number;
  }
}

TEST_F(BeatTest, ARoadThatIsLaidAnewHasItsLinesOnce) {
  const std::size_t once = LinesFor(120, 1).size();
  GameScene::Instance()->ChooseDifficulty();
  Frames(30);
  EXPECT_EQ(engine().world->Find("beat")->ChildCount(), once);
}

TEST_F(BeatTest, ASongWithoutABeatHasNoLines) { EXPECT_THAT(LinesFor(0, 1), IsEmpty()); }

TEST_F(BeatTest, LinesKeepAheadOfTheSongAndStopBeforeItsEnd) {
  LinesFor(120, 1);
  const Object& lines = *engine().world->Find("beat");
  Start();
  Play(12);
  EXPECT_NEAR(Lying(lines).rbegin()->first, 17 * 19, 17) << "seven seconds ahead";
  EXPECT_GE(Lying(lines).begin()->first, 17 * 10.9f) << "a second behind they are taken up";
  Play(15);
  EXPECT_LE(Lying(lines).rbegin()->first, 17 * (30.5f + 3.5f));
}

TEST_F(BeatTest, InAPlayersOwnSongTheyLieWhereNotesFallOnTheBeat) {
  LinesFor(0, 1);  // no table knows it
  Object& beat = *engine().world->Find("beat");
  beat.Add<EventProvider>().targetOffset = 210;
  beat.Add<HeardBeat>();
  auto& cadencer = Object::Create("ear").Add<Cadencer>();
  cadencer.NewSong(TestMusic());
  while (!cadencer.SongLoaded()) Frames(1);
  const auto lying = [&](float second) {
    cadencer.Follow(second);
    return Lying(beat);
  };
  const auto lines = lying(0.1f);
  EXPECT_GT(lines.size(), 8u) << "seven seconds ahead";
  for (const auto& [depth, bar] : lines)
    EXPECT_NEAR(std::remainder(depth / 17 - 0.01f, 0.3f), 0, 0.01f) << depth;
  EXPECT_GT(lying(2).size(), lines.size());
  GameScene& song = *GameScene::Instance();
  song.ChooseDifficulty();
  EXPECT_TRUE(Lying(beat).empty()) << "the road is laid anew";
  EXPECT_EQ(lying(0.1f), lines);

  lying(30);
  song.AddLap({Note(1), Note(20)}, 1, 3);
  Start();
  song.mPassedTime = 34;
  Frames(1);
  const auto again = lying(static_cast<float>(song.MusicTime()));
  EXPECT_GT(again.size(), 8u);
  for (const auto& [depth, bar] : again)
    EXPECT_NEAR(std::remainder(depth / 17 - song.MusicBegin() - 0.01f, 0.3f), 0, 0.01f) << depth;
  EXPECT_NEAR(song.MusicBegin(), 33.5f, 0.01f) << "at once, as it has no beat to wait for";
}

TEST_F(SongTest, AHeldStoneIsFollowedByLightAndClosedByARing) {
  Load({Note(1, 256, StoneKind::LongHead, 3), Note(2, 256, StoneKind::LongBody),
        Note(3, 256, StoneKind::LongTail), Note(4)});
  Start();
  Play(1.1);
  const auto* trail = engine().world->FindComponent<LongKuaiTouchMove>();
  ASSERT_TRUE(trail);
  const Object& head = trail->object().Child(1);
  const float before = head.Position().z;
  Play(0.5);
  EXPECT_NEAR(head.Position().z - before, 17 * 0.5f, 0.05f) << "as fast as the pebble";
  Play(2);
  EXPECT_FALSE(engine().world->FindComponent<LongKuaiTouchMove>())
      << "it ends before the next stone";
}

TEST_F(SongTest, AChargeRingClosesAsLongAsTheSongPlays) {
  GameScene& song = Load({Note(5)});
  Start();
  Object& holder = Object::Create("ring");
  Object& circle = Object::Create("circle", &holder);
  auto& ring = holder.Add<XuLi>();
  ring.YuanHuan = &circle;
  holder.SetActive(false);
  ring.ShowXuLi(0.5f);
  EXPECT_EQ(circle.LocalScale().x, 2);
  Frames(15);
  EXPECT_NEAR(circle.LocalScale().x, 1.25f, 0.06f);
  song.PauseGame();
  Frames(60);
  EXPECT_TRUE(holder.ActiveSelf());
  song.CloseCountDown();
  Frames(18);
  EXPECT_FALSE(holder.ActiveSelf());
  EXPECT_EQ(circle.LocalScale().x, 0.5f);
}

TEST_F(SongTest, AGemCountsOnceHoweverItIsTaken) {
  const struct {
    const char* name;
    bool find;
    std::vector<int> tests;
    int gems;
  } cases[] = {
      {"on a stone", false, {}, 1}, {"a find", true, {}, 5}, {"switched off", true, {3}, 0}};
  for (const auto& one : cases) {
    PlayStats::Instance().ResetData();
    gameState().FPSlist = one.tests;
    Object& gem = Object::Create("gem");
    gem.Add<Trigger>().HitToDistory = one.find;
    gem.Add<Collider>();
    Object& pebble = Object::Create("pebble");
    pebble.Add<Collider>();
    Frames(10);
    EXPECT_EQ(PlayStats::Instance().DiamondGainCount, one.gems) << one.name;
    pebble.Destroy();
  }
}

TEST_F(SongTest, LanternsComeUpWithTheSong) {
  Object& near = Object::Create("near");
  near.SetPosition({3, 0.5f, 10});
  near.Add<SinkOnStart>();
  Load({Note(1), Note(9)});
  EXPECT_EQ(near.Position(), Vec3(3, -5, 10));
  Start();
  Play(2);
  EXPECT_EQ(near.Position(), Vec3(3, 0.5f, 10));
  EventBus::Publish(EventNames::restoration);
  EXPECT_EQ(near.Position().y, -5) << "they wait for the next one";
}

TEST_F(EngineTest, EffectsWithoutATemplateAreNone) {
  package.Write("templates/song/effects/SE_death.json", R"({"name": "SE_death"})");
  Restart();
  HitEffectPool effects;
  effects.Init();
  Object* splash = effects.PlayEffect(HitEffectType::SE_death, nullptr, {1, 2, 3});
  ASSERT_TRUE(splash);
  EXPECT_EQ(splash->Position(), Vec3(1, 2, 3));
  EXPECT_EQ(effects.PlayEffect(HitEffectType::ChangeSkin, nullptr, Vec3(0)), nullptr);
  engine().pool->Recycle(splash);
  EXPECT_EQ(effects.PlayEffect(HitEffectType::SE_death, nullptr, Vec3(0)), splash) << "used again";
}

}  // namespace
}  // namespace skip
