/*
 * Pins down when the hooks of a component are called, and in which order, while objects are made,
 * hidden, reparented and destroyed, even from within hooks. Each Witness writes its hooks into one
 * shared list, so the order across objects shows too, and its callback lets a test act inside a
 * hook. Created and enabled come inside the call that causes them; started and frame wait for a
 * frame. The last two tests check how pause and focus reach components.
 */
#include <gmock/gmock.h>

#include "engine/EngineFixture.h"
#include "engine/core/World.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Shared by all witnesses and longer-lived than a single test, hence cleared by the fixture.
std::vector<std::string> heard;

// Notes every hook it hears, with the name of its object.
class Witness : public Component {
 public:
  std::function<void(const std::string& hook)> also;
  void Note(const std::string& hook) {
    heard.push_back(object().Name() + " " + hook);
    // The hook is noted before the callback acts, so whatever the callback sets off stands after
    // it in the list.
    if (also) also(hook);
  }
  void OnCreated() override { Note("created"); }
  void OnEnabled() override { Note("enabled"); }
  void OnStarted() override { Note("started"); }
  void OnFrame() override { Note("frame"); }
  void OnDisabled() override { Note("disabled"); }
  void OnDestroyed() override { Note("destroyed"); }
};
const Registered<Witness> registeredWitness{"Witness"};

class FirstInLine : public Witness {};
// The -1 is the priority: frames of this type come before those of an ordinary Witness, even one
// made earlier.
const Registered<FirstInLine, Witness> registeredFirst{"FirstInLine", {}, -1};

class Sleeper : public Component {
 public:
  int pauses = 0;
  bool looks = true;
  // Adds 1 for a pause and 0 for its end, so only pauses are counted.
  void OnPause(bool paused) override { pauses += paused; }
  void OnFocus(bool focused) override { looks = focused; }
};
const Registered<Sleeper> registeredSleeper{"Sleeper"};

class LifeTest : public EngineTest {
 protected:
  LifeTest() { heard.clear(); }
  // Hands the list over and leaves it empty, so each check sees only what came since the last one.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

TEST_F(LifeTest, HooksComeInOrderAndStepsStopWithTheObject) {
  Object& object = Object::Create("a");
  object.Add<Witness>();
  EXPECT_THAT(Heard(), ElementsAre("a created", "a enabled"));
  Frames(1);
  EXPECT_THAT(Heard(), ElementsAre("a started", "a frame"));
  object.SetActive(false);
  Frames(1);
  EXPECT_THAT(Heard(), ElementsAre("a disabled"));
  object.SetActive(true);
  Frames(1);
  // Started does not come again: it belongs to the first frame only, while enabled comes with each
  // return.
  EXPECT_THAT(Heard(), ElementsAre("a enabled", "a frame"));
  object.Destroy();
  Frames(1);
  EXPECT_THAT(Heard(), ElementsAre("a disabled", "a destroyed"));
}

TEST_F(LifeTest, StartedWaitsForTheFirstFrameInWhichItCanBeSeen) {
  Object& object = Object::Create("hud");
  object.SetActive(false);
  object.Add<Witness>();
  // Below an inactive object even created is put off until the object first becomes active.
  EXPECT_THAT(Heard(), IsEmpty());
  object.SetActive(true);
  // On and off again between two frames: the component is created and enabled but never started,
  // because no frame found it active.
  object.SetActive(false);
  Frames(2);
  EXPECT_THAT(Heard(), ElementsAre("hud created", "hud enabled", "hud disabled"));
  object.SetActive(true);
  Frames(1);
  EXPECT_THAT(Heard(), ElementsAre("hud enabled", "hud started", "hud frame"));
}

TEST_F(LifeTest, DestroyActsInsideTheCall) {
  Object& old = Object::Create("ball");
  const Ref<Witness> ball = &old.Add<Witness>();
  Object& child = Object::Create("trail", &old);
  const Ref<Object> trail = &child;
  Frames(1);
  heard.clear();
  old.Destroy();
  EXPECT_FALSE(ball);
  EXPECT_FALSE(trail);
  EXPECT_EQ(engine().world->Find("ball"), nullptr);
  // Using an emptied reference throws instead of reaching into an object that is gone.
  EXPECT_THROW(ball->Note("never"), DeadReference);
  EXPECT_THAT(Heard(), ElementsAre("ball disabled", "ball destroyed"));
}

TEST_F(LifeTest, AStepMayDestroyOthersAndItself) {
  Object& first = Object::Create("first");
  Object& second = Object::Create("second");
  Witness& killer = first.Add<Witness>();
  second.Add<Witness>();
  killer.also = [&](const std::string& hook) {
    // The callback also hears the disabled and destroyed that it causes itself, and must not act
    // on those.
    if (hook != "frame") return;
    second.Destroy();
    first.Destroy();
  };
  Frames(1);
  // Second has already started in this frame but gets no frame hook, as it is destroyed before its
  // turn.
  EXPECT_THAT(Heard(),
              ElementsAre("first created", "first enabled", "second created", "second enabled",
                          "first started", "second started", "first frame", "second disabled",
                          "second destroyed", "first disabled", "first destroyed"));
  Frames(2);
  EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(LifeTest, WhoLeavesAndComesBackWithinAHookStepsOnceAFrame) {
  Object& object = Object::Create("a");
  bool restless = true;
  object.Add<Witness>().also = [&](const std::string& hook) {
    // The flag is lowered before acting, since SetActive(true) calls enabled again and would
    // otherwise recurse without end. In the first round the callback is set after Add, so started
    // sets it off; in the second it is enabled.
    if ((hook != "started" && hook != "enabled") || !std::exchange(restless, false)) return;
    object.SetActive(false);
    object.SetActive(true);
  };
  Frames(1);
  EXPECT_THAT(Heard(), testing::Contains("a frame").Times(1));
  // Armed again while the object is active, so the leaving and returning now happens inside the
  // enabled hook.
  restless = true;
  object.SetActive(false);
  object.SetActive(true);
  Frames(1);
  EXPECT_THAT(Heard(), testing::Contains("a frame").Times(1));
}

TEST_F(LifeTest, WhoIsBeingDestroyedMayTryToGetAway) {
  Object& object = Object::Create("a");
  Object& shore = Object::Create("shore");
  Witness& witness = object.Add<Witness>();
  witness.also = [&](const std::string& hook) {
    // The attempt comes in the middle of the destruction. It must neither save the object nor make
    // a hook come twice.
    if (hook != "disabled") return;
    object.SetParent(&shore);
    witness.Destroy();
  };
  heard.clear();
  object.Destroy();
  EXPECT_THAT(Heard(), ElementsAre("a disabled", "a destroyed"));
  EXPECT_EQ(shore.ChildCount(), 0);
}

TEST_F(LifeTest, WhoIsTakenAwayInTimeLivesOn) {
  Object& boat = Object::Create("boat");
  Object& first = Object::Create("first", &boat);
  Object& second = Object::Create("second", &boat);
  first.Add<Witness>().also = [&](const std::string& hook) {
    // The children of the boat go one after another, so second can still be moved out while first
    // is being destroyed.
    if (hook == "destroyed") second.SetParent(nullptr);
  };
  const Ref<Object> saved = &second;
  boat.Destroy();
  EXPECT_TRUE(saved && saved->IsActive());
}

TEST_F(LifeTest, PriorityComesBeforeAge) {
  Object::Create("older").Add<Witness>();
  Object::Create("younger").Add<FirstInLine>();
  Frames(1);
  // The first frame also brought the started hooks; only the order of plain frames is of interest.
  heard.clear();
  Frames(1);
  EXPECT_THAT(Heard(), ElementsAre("younger frame", "older frame"));
}

TEST_F(LifeTest, AnErrorEndsOneCallOnly) {
  Object::Create("broken").Add<Witness>().also = [](const std::string& hook) {
    if (hook == "frame") throw std::runtime_error("test: this error is expected");
  };
  Object::Create("sound").Add<Witness>();
  // The broken one is older and throws first, in both frames. The other must still get both of its
  // own.
  Frames(2);
  EXPECT_THAT(Heard(), testing::Contains("sound frame").Times(2));
}

TEST_F(LifeTest, WhatWakesInAFrameStepsFromTheNextOneOn) {
  Object::Create("maker").Add<Witness>().also = [](const std::string& hook) {
    // The search keeps the second frame from making another one.
    if (hook == "frame" && !engine().world->Find("made")) Object::Create("made").Add<Witness>();
  };
  Frames(1);
  EXPECT_THAT(Heard(), testing::Not(testing::Contains("made started")));
  Frames(1);
  EXPECT_THAT(Heard(), testing::IsSupersetOf({"made started", "made frame"}));
}

TEST_F(LifeTest, PlacesFollowTheirParents) {
  Object& parent = Object::Create("parent");
  Object& child = Object::Create("child", &parent);
  child.SetLocalPosition({1, 0, 0});
  parent.SetLocalEuler({0, 90, 0});
  parent.SetLocalPosition({0, 0, 5});
  // A quarter turn about y takes (1, 0, 0) to (0, 0, -1), and the parent's 5 makes it 4.
  EXPECT_NEAR(child.Position().z, 4, 1e-5);
  child.SetParent(nullptr, Keep::World);
  EXPECT_NEAR(child.Position().z, 4, 1e-5);
  EXPECT_NEAR(child.Euler().y, 90, 1e-3);
  // Keep::Local takes the numbers as they stand. Without a parent they were the world place, so z
  // = 4 is now meant within the parent.
  child.SetParent(&parent, Keep::Local);
  EXPECT_NEAR(child.LocalPosition().z, 4, 1e-5);
}

TEST(SleepTest, AMachineThatSleptComesBackToAPause) {
  Engine game({});
  Sleeper& sleeper = Object::Create("sleeper").Add<Sleeper>();
  const WallTime evening = game.clock.Utc();
  game.Frame(1.0 / 60, evening + std::chrono::seconds(1));
  EXPECT_EQ(sleeper.pauses, 0);
  // The frame claims to have lasted eight hours. That becomes one pause for the components, and
  // the game's clock does not take the time over.
  game.Frame(8 * 3600, evening + std::chrono::hours(8));
  EXPECT_EQ(sleeper.pauses, 1);
  EXPECT_LT(game.clock.Now(), 1) << "nothing has leapt on";
  // Who puts it aside for a day has told it of the pause already.
  game.SetPaused(true);
  game.SetPaused(false);
  game.Frame(1.0 / 60, std::chrono::system_clock::now());
  EXPECT_EQ(sleeper.pauses, 2);
}

TEST(SleepTest, ThePlayerLooksAtAWindowInFrontWithNothingOverIt) {
  Engine game({});
  const Sleeper& sleeper = Object::Create("sleeper").Add<Sleeper>();
  game.SetCovered(true);
  game.SetFocused(false);
  game.SetFocused(true);
  // Focus has come back but the window is still covered; both conditions must hold.
  EXPECT_FALSE(sleeper.looks);
  game.SetFocused(false);
  game.SetCovered(false);
  EXPECT_FALSE(sleeper.looks);
  game.SetFocused(true);
  EXPECT_TRUE(sleeper.looks);
}

}  // namespace
}  // namespace skip
