/*
 * Plays short songs and watches the rider that goes with the pebble: the states it passes through,
 * where it stands, the colours of its splashes and the rope of lanterns around it. The fixture
 * writes a table of pebbles and begins the game anew; a test then loads notes, starts the song and
 * lets it play. Watch turns a stretch of play into the list of states seen. The rider is looked up
 * in the world or through UnitManager, and is there only with a pebble that has one.
 */
#include "effects/colors/ColorController.h"
#include "effects/riders/AnimationStateController.h"
#include "effects/riders/Player.h"
#include "effects/riders/PlayerEffect.h"
#include "effects/riders/RunnerFollower.h"
#include "effects/riders/UnitManager.h"
#include "engine/core/World.h"
#include "engine/render/MeshRenderer.h"
#include "gameplay/SongFixture.h"
#include "shell/EventNames.h"
#include "shell/core/EventBus.h"

namespace skip {
namespace {

class OtterTest : public SongTest {
 protected:
  OtterTest() {
    package.Write("tables/WeaponData.txt",
                  "pebbles\nId\tInfo\n4001\tPebble4016\n4002\tPebble4001\n");
    // The table is written first, so that the game begun here can find it.
    BeginAnew();
  }
  // All that it does in so many seconds, one after the other.
  std::vector<CharacterState> Watch(double seconds) {
    const auto& otter = *engine().world->FindComponent<AnimationStateController>();
    // The list opens with the present state, so a single entry means that nothing changed.
    std::vector<CharacterState> seen{otter.CurrentState()};
    for (int i = 0; i < seconds * 60; ++i) {
      PlayFrame();
      // Only changes are noted, one look a frame: two equal states in a row become one entry.
      if (otter.CurrentState() != seen.back()) seen.push_back(otter.CurrentState());
    }
    return seen;
  }
};

using enum CharacterState;
// Inside a fixture the bare name Run finds testing::Test::Run before the enumerator, so this state
// needs a name of its own.
constexpr CharacterState kRun = CharacterState::Run;

TEST_F(OtterTest, DrumsWhatIsPlayed) {
  constexpr int kLeft = 150, kRight = 350;
  Load({Note(1, kLeft), Note(2, kRight), Note(3, 256, StoneKind::Wide),
        Note(4, kLeft, StoneKind::LongHead), Note(5, kLeft, StoneKind::LongBody),
        Note(6, kLeft, StoneKind::LongTail), Note(7, kRight)});
  Start();
  // The watch ends between the notes at 6 and 7 seconds. The body at 5 seconds is struck with the
  // right hand while the left holds on, and the state then falls back to the hold.
  EXPECT_EQ(Watch(6.5),
            (std::vector{kRun, LeftHit, kRun, RightHit, kRun, BothHit, kRun, LeftContinuous,
                         RightHitWhenLeftContinuous, LeftContinuous, kRun}));
  // The last note, at 7 seconds, is now let go by, which leads through Miss to the idle state at
  // the end.
  steers = DriveProbe::Steering::Miss;
  EXPECT_EQ(Watch(2.5), (std::vector{kRun, Miss, OverIdle}));

  // Once more from the start: it waits behind the pebble.
  EventBus::Publish(EventNames::restoration);
  engine().messages->Send(MessageNames::LevelRePlay, 0);
  EXPECT_EQ(Watch(0.1), std::vector{kRun});
  const Vec3 otter = engine().world->FindComponent<Player>()->object().Position();
  EXPECT_FLOAT_EQ(otter.z, BallCtrl::Instance().object().Position().z - 3);
}

TEST_F(OtterTest, DrumsAsBeforeOnceACarpHasGoneUntapped) {
  BeginAnew({"bosses"});
  constexpr int kLeft = 150, kRight = 350;
  Load({Note(1), Note(2, 256, StoneKind::LongHead, 3), Note(3, 256, StoneKind::LongTail),
        Note(5, kLeft), Note(6, kRight), Note(8)});
  Start();
  // Between the head at 2 seconds and the tail at 3, so the fight is still on.
  Play(2.5);
  EXPECT_TRUE(engine().world->FindComponent<Player>()->isBossing);
  Play(2);
  // This runs from 4.5 to 7 seconds and takes in the notes at 5 and 6. Each must give a plain
  // stroke, with nothing left over from the fight.
  EXPECT_EQ(Watch(2.5), (std::vector{kRun, LeftHit, kRun, RightHit, kRun}));
}

TEST_F(OtterTest, SplashesInTheColoursOfTheMoodFromItsFirstStrokeOn) {
  package.Write("colors/lake.txt", "moods\nBeat\t-\t4\t0000FF\n");
  Object::Create("ColorControllerObject").Add<ColorController>().Init("lake");
  Load({Note(1)});
  // No change of mood is sent and the song is not started: the colours must already be there when
  // the rider has been made.
  const Object& effects = engine().world->FindComponent<PlayerEffect>()->object();
  const Color blue{0, 0, 1, 1};
  EXPECT_EQ(effects.Find("beat2")->Get<ParticleSystem>()->color.low, blue);
  EXPECT_EQ(effects.Find("panel0/perfect")->Get<ParticleSystem>()->colorOverLife.colors[0].color,
            blue);
}

TEST_F(OtterTest, RestsWithTheSongUntilItHasCountedDown) {
  GameScene& song =
      Load({Note(1, 150, StoneKind::LongHead, 3), Note(3, 150, StoneKind::LongTail), Note(4)});
  Start();
  // In the middle of the hold from 1 to 3 seconds, so the animation is moving when the pause
  // comes.
  Play(1.5);
  const auto& drummer = *engine().world->FindComponent<AnimationStateController>();
  const Animator& animator = *drummer.object().Get<Animator>();
  song.PauseGame();
  Frames(1);
  const float stroke = animator.NormalizedTime();
  engine().messages->Send(MessageNames::LevelResume);
  // At 60 frames a second this is 2.5 seconds after the resume and still within the countdown; one
  // second more must be past it.
  Frames(150);
  EXPECT_EQ(animator.NormalizedTime(), stroke);
  Frames(60);
  EXPECT_GT(animator.NormalizedTime(), stroke);
}

TEST_F(OtterTest, ComesAndGoesWithItsPebble) {
  Load({Note(1), Note(2)});
  Player* otter = UnitManager::Instance().Player();
  ASSERT_TRUE(otter);
  const auto& effects = *otter->object().GetBelow<PlayerEffect>();
  EXPECT_TRUE(otter->object().Find("label")->IsActive());
  EXPECT_FALSE(effects.object().Find("wake")->IsActive());
  Start();
  EXPECT_FALSE(otter->object().Find("label")->IsActive());
  EXPECT_TRUE(effects.object().Find("wake")->IsActive());
  EXPECT_TRUE(otter->object().Find("model/drummer/drum")->GetBelow<MeshRenderer>())
      << "a pebble like its own";
  // The same buff is added twice, and showing it must work all the same.
  for (int again = 0; again < 2; ++again) otter->Info().AddBuffEffect("fever");
  otter->Info().ShowBuffEffect("fever", true);
  EXPECT_TRUE(otter->object().Find("fever")->IsActive());
  // This pebble has no rider in the table's terms, so the old one must be gone at once and
  // UnitManager must give nothing.
  BallCtrl::Instance().ChangeSkin(4002);
  EXPECT_FALSE(UnitManager::Instance().Player());

  BallCtrl::Instance().ChangeSkin(4001);  // found on the way
  Play(1.5);
  // The rider that joins in the middle of the song has missed the start, and its ring must be
  // showing nevertheless. The alpha is read from the overrides of the drawable, not from its
  // material.
  const Object& joined = UnitManager::Instance().Player()->object();
  Drawable& ring = *joined.GetBelow<PlayerEffect>()->object().Find("panel0/ring")->Get<Drawable>();
  EXPECT_GT(std::get<Vec4>(*ring.Overrides().Find("color")).a, 0.4f);
}

TEST_F(OtterTest, DrumsWithoutAnySplashes) {
  Load({Note(1)});
  const Object& rider = Prototype::Read(R"({ "PlayerEffect": {}, "children": [
      { "name": "panel0", "use": "song/riders/Panel" },
      { "name": "panel1", "use": "song/riders/Panel" } ] })",
                                        "rider")
                            ->Instantiate();
  auto& effects = *rider.Get<PlayerEffect>();
  // There is nothing to compare: each call only has to return although the rider has two panels
  // and no splashes.
  effects.Hold(Side::Both, true);
  effects.Hold(Side::Both, false);
  effects.Answer(Side::Both, true, Vec3(0));
  effects.ShowBladeEffect(3);
  effects.ShowMissEffect(true);
}

TEST_F(OtterTest, ARopeOfLanternsGoesAheadOfItAndIsTakenUpBehind) {
  std::vector<ChartNote> notes;
  for (int i = 1; i < 24; ++i) notes.push_back(Note(static_cast<float>(i)));
  Load(notes);
  Start();
  Play(12);
  std::vector<float> pieces;
  for (const RoadUnit* unit : engine().world->FindComponents<RoadUnit>())
    pieces.push_back(unit->object().Position().z);
  // The world need not give the pieces in road order, and the gaps below are taken between
  // neighbours.
  std::ranges::sort(pieces);
  const float otter = engine().world->FindComponent<Player>()->object().Position().z;
  ASSERT_FALSE(pieces.empty());
  for (std::size_t i = 1; i < pieces.size(); ++i) EXPECT_EQ(pieces[i] - pieces[i - 1], 15);
  // The rope reaches from 50 behind the rider to 300 ahead. As it moves on in pieces of 15, either
  // end may be off by up to one piece.
  EXPECT_NEAR(pieces.front(), otter - 50, 15);
  EXPECT_NEAR(pieces.back(), otter + 300, 15);
}

}  // namespace
}  // namespace skip
