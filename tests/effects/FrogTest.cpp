/*
 * Plays short songs with the frog pebble and checks what its animators, sounds and limbs do in
 * time with the notes. The fixture adds the frog to the pebble table; Ride loads a chart, puts the
 * frog on and returns the animator of its body, from which tests reach the other parts. Start and
 * Play then move the song forward, while events and pushed touches stand in for the player. The
 * last two tests need no song and check how shaking objects come to rest.
 */
#include <gmock/gmock.h>

#include "effects/camera/CameraShake.h"
#include "effects/places/Searchlight.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"
#include "gameplay/SongFixture.h"
#include "shell/core/EventBus.h"

namespace skip {
namespace {

using testing::Contains;

// The pebbles of the package with the frog among them.
class FrogTest : public SongTest {
 protected:
  FrogTest() {
    package.Write(
        "tables/WeaponData.txt",
        "pebbles\nId\tInfo\tHitSounds\n4001\tPebble4001\t\n4017\tPebble4017\tcroak|crook\n");
    BeginAnew();
  }
  const Animator& Ride(std::vector<ChartNote> notes) {
    Load(std::move(notes));
    // The skin is changed after the song is loaded, and its parts are looked up by path only after
    // two more frames.
    BallCtrl::Instance().ChangeSkin(4017);
    Frames(2);
    return *BallCtrl::Instance().object().Find("skin/rider/leans")->Get<Animator>();
  }
};

TEST_F(FrogTest, HopsLastAsLongAsThePebblesAndOnlyRareLongOnesAreGlided) {
  const Animator& frog =
      Ride({Note(3), Note(3.4f), Note(4.2f), Note(5), Note(5.5f), Note(6.3f), Note(7)});
  EXPECT_TRUE(frog.IsIn("stand"));
  Start();
  struct Hop {
    double from;
    const char* state;
    float speed;
  };
  double now = 0;
  std::string last;
  // The speed fits the length of a hop to the gap before the next note. A short hop of 0.4 runs at
  // 0.4 / 0.8 = 0.5 before a gap of 0.8, a long one of 1.7 at 1.7 / 0.8. The long hop needs a gap
  // above 0.5 and some time since the last one: 4.2 comes too soon after 3.4, while 5.5 does not.
  for (const Hop& hop :
       std::initializer_list<Hop>{{3, "hop", 1},
                                  {3.4, "longHop", 1.7f / 0.8f},
                                  {4.2, "hop", 0.5f},  // so soon after the last one
                                  {5, "hop", 0.8f},    // half a second is not long
                                  {5.5, "longHop", 1.7f / 0.8f}}) {
    // Play takes a span and not a point in time, so the time already played is subtracted. Looking
    // 0.1 after the note finds its hop under way.
    Play(hop.from + 0.1 - now);
    now = hop.from + 0.1;
    SCOPED_TRACE(hop.from);
    const std::string state = frog.IsIn("hopA")      ? "hopA"
                              : frog.IsIn("hopB")    ? "hopB"
                              : frog.IsIn("longHop") ? "longHop"
                                                     : "none";
    // Only the beginning is compared, so both hopA and hopB count as "hop".
    EXPECT_EQ(state.substr(0, std::string(hop.state).size()), hop.state);
    EXPECT_NE(state, last) << "now this way, now the other";
    EXPECT_NEAR(frog.speed, hop.speed, 0.01f);
    last = state;
  }
  EXPECT_THAT(MusicEar::sounds, Contains("croak"));
  EXPECT_THAT(MusicEar::sounds, Contains("crook"));

  // The frog must be the selected pebble to be there after the replay. The first play had its last
  // long hop at 5.5; that must not keep the one at 3.4 from happening again.
  gameState().mAccount->SelectedWeaponId = 4017;
  engine().messages->Send(MessageNames::LevelRePlay, 0);
  GameScene::Instance()->ChooseDifficulty();
  Start();
  Play(3.5);
  EXPECT_TRUE(frog.IsIn("longHop")) << "in every play";
}

TEST_F(FrogTest, AfterAFallItHopsOn) {
  const Animator& frog = Ride({Note(1), Note(2), Note(2.4f), Note(2.8f), Note(3.2f)});
  Start();
  Play(1.2);
  Object& pebble = BallCtrl::Instance().object();
  // Switching the pebble off and on restarts the frog in "stand". By 2.2 the note at 2 has passed,
  // and it must be hopping again.
  pebble.SetActive(false);
  pebble.SetActive(true);
  EXPECT_TRUE(frog.IsIn("stand"));
  Play(1);
  EXPECT_FALSE(frog.IsIn("stand"));
  BallCtrl::Instance().OnDieAction.Tell();
  Frames(2);
  EXPECT_TRUE(frog.IsIn("die"));
}

TEST_F(FrogTest, TheReedChangesHandsAndTheFrogLeansWithTheFingerAsFarAsItsPebbleGoes) {
  const Object& frog = Ride({Note(1), Note(9)}).object();
  const Object& hand = *frog.Find("sway/hands/hand");
  EXPECT_FLOAT_EQ(hand.LocalScale().x, 3);
  gameState().mAccount->PlayerDir = 1;
  EventBus::Publish(EventNames::ChangeGunPosDir);
  EXPECT_FLOAT_EQ(hand.LocalScale().x, -3);

  steers = {};
  Start();
  Play(0.2);
  using Kind = InputEvent::Kind;
  const auto width = static_cast<float>(engine().Width());
  engine().input->Push({Kind::Down, 0, {0, 10}, {}});
  PlayFrame();
  engine().input->Push({Kind::Move, 0, {width / 4, 10}, {}});
  PlayFrame();
  const float quarter = frog.LocalPosition().x;
  EXPECT_NEAR(frog.LocalEuler().y, 5, 0.1f);
  // The finger is now four times as far from where it touched down, but the frog's place only
  // doubles and its lean only triples, from 5 to 15 degrees, so each stops at a limit of its own.
  engine().input->Push({Kind::Move, 0, {width, 10}, {}});
  PlayFrame();
  EXPECT_NEAR(frog.LocalPosition().x, 2 * quarter, 1e-4f);
  EXPECT_NEAR(frog.LocalEuler().y, 15, 0.1f);
  EventBus::Publish(EventNames::restoration);
  EXPECT_FLOAT_EQ(frog.LocalPosition().x, 0);
}

TEST_F(FrogTest, ItLooksOverToAnAnimalUntilTheSongBegins) {
  const Object& frog = Ride({Note(1), Note(9)}).object();
  Object& fox = Object::Create("fox");
  fox.SetPosition({-12, 0, 40});
  EventBus::Publish(EventNames::RefDogPos, &fox);
  EXPECT_NEAR(frog.LocalEuler().y, 50, 2);  // its back is towards the road ahead
  Start();
  // Angles are read from 0 to 360, so 355 stands for -5 degrees.
  EXPECT_NEAR(frog.LocalEuler().y, 355, 0.1f);
}

TEST_F(FrogTest, TheWordsOfALandingStandOverIt) {
  Object& eye = Object::Create("camera");
  eye.Add<Camera>().marked = true;
  eye.SetPosition({0, 8, -9});
  Object& screen = Object::Create("screen");
  screen.Add<Canvas>();
  const auto words = [&screen]() -> const Rect& {
    Object& words = Object::Create("words", &screen);
    const Rect& place = words.EnsureRect();
    words.Add<RefPrefectText>();
    return place;
  };
  const Rect& before = words();  // it is put on
  Ride({Note(1, 100), Note(2, 100), Note(3, 400), Note(5, 400)});
  // One text existed before the frog was put on, this one comes after. Both orders must lead to
  // the same place.
  const Rect& after = words();
  Start();
  Play(1.95);
  EXPECT_LT(BallCtrl::Instance().object().Position().x, -2);
  EXPECT_LT(before.AnchoredPosition().x, -20);
  EXPECT_LT(after.AnchoredPosition().x, -20);
  Play(1);
  EXPECT_GT(BallCtrl::Instance().object().Position().x, 2);
  EXPECT_GT(before.AnchoredPosition().x, 20);
  BallCtrl::Instance().ChangeSkin(4001);
  // A pebble without the frog lets the words go back to the middle, though the pebble itself is
  // still off to the side.
  EXPECT_EQ(before.AnchoredPosition().x, 0);
}

TEST_F(FrogTest, OnTheRoadOfGemsEachTapIsAShot) {
  const Object& frog = Ride({Note(1), Note(9)}).object();
  const Animator& tongue = *frog.Find("sway/mouth")->Get<Animator>();
  gameState().Gamestate = GamePhase::INGLOD;
  steers = {};
  Start();
  Play(0.5);
  EXPECT_FALSE(tongue.IsIn("hit"));
  engine().input->Push({InputEvent::Kind::Down, 0, {10, 10}, {}});
  PlayFrame();
  PlayFrame();
  EXPECT_TRUE(tongue.IsIn("hit"));
  EXPECT_FALSE(frog.Find("sway/hands/hand/reed")->ActiveSelf());
}

TEST_F(FrogTest, AShakenCameraComesToRestWhereItStood) {
  Object& camera = Object::Create("camera");
  camera.SetLocalPosition({1, 8, -9});
  camera.Add<CameraShake>();
  Frames(1);
  EventBus::Publish(EventNames::Shake, 1);
  Frames(3);
  EXPECT_NE(camera.LocalPosition().y, 8);
  // The camera is away from its place when this shake begins. Taking the present position as the
  // place of rest would leave it displaced for good.
  EventBus::Publish(EventNames::Shake, 1);  // again before it is over
  Frames(20);
  EXPECT_EQ(camera.LocalPosition(), Vec3(1, 8, -9));
}

TEST_F(FrogTest, WhatShakesAlongGoesAnyWayByItsOwnMeasure) {
  Object& net = Object::Create("net");
  auto& shake = net.Add<FollowCameraShake>();
  shake.shakeTimeValue = 1;
  shake.shakeAmount = 3;
  Frames(1);
  EventBus::Publish(EventNames::Shake, 0);
  Frames(40);  // the camera's own shake would be over
  const Vec3 first = net.LocalPosition();
  EXPECT_NE(first.x, 0);
  EXPECT_LE(glm::length(first), 3);
  Frames(1);
  // Two equal directions have a dot product of 1, so the difference shows that the direction
  // changes from one frame to the next and not just the distance.
  EXPECT_GT(std::abs(glm::dot(glm::normalize(first), glm::normalize(net.LocalPosition())) - 1),
            1e-3f);
  Frames(30);
  EXPECT_EQ(net.LocalPosition(), Vec3(0));
}

}  // namespace
}  // namespace skip
