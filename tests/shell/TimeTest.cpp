/*
 * Checks what runs after a delay: clocks, timed events, new days, actions counted in frames, and
 * components of which there is one. The fixture runs frames of a tenth of a second, and callbacks
 * add their number to a shared list, so the list shows both what ran and in which order. Expected
 * results follow from whole frames: a delay of 0.25 is over in the third.
 */
#include <gmock/gmock.h>

#include "shell/TestGame.h"
#include "shell/core/ClockManager.h"
#include "shell/core/TimeEventManager.h"
#include "shell/core/UpdateDispatcher.h"

namespace skip {
namespace {

using testing::ElementsAre;

class TimeTest : public testing::Test {
 protected:
  // Runs so many frames of a tenth of a second.
  void Frames(int count) {
    for (int i = 0; i < count; ++i) game.Frame(0.1);
  }
  TestGame game;
  struct Owner : Mortal {
  } owner;
  std::vector<int> heard;
};

// The first clock rings in frames 3 and 6 and is done. The second needs four frames a round and
// rings six times in 25 frames: what goes beyond 0.35 is not carried over, or 2.5 seconds would
// make seven.
TEST_F(TimeTest, ClocksRunTheirRounds) {
  ClockManager& clocks = ClockManager::Instance();
  clocks.CreateClock(owner, 0.25f, 2, [&] { heard.push_back(1); });
  clocks.CreateClock(owner, 0.35f, -1, [&] { heard.push_back(2); });
  Frames(5);
  EXPECT_THAT(heard, ElementsAre(1, 2));
  Frames(20);
  EXPECT_THAT(heard, ElementsAre(1, 2, 1, 2, 2, 2, 2, 2));
  clocks.ClearAllClock();
  Frames(10);
  EXPECT_EQ(heard.size(), 8u);
}

// A second AttackMusic clock of the same length is refused within one frame. Clearing the clocks
// or going on to the next frame lifts that.
TEST_F(TimeTest, OneAttackOfALengthInAFrame) {
  const auto attack = [&] {
    return ClockManager::IsContain(ClockManager::Instance().CreateClock(
        owner, 1, 1, [] {}, false, ClockEventType::AttackMusic));
  };
  EXPECT_TRUE(attack());
  EXPECT_FALSE(attack());
  ClockManager::Instance().ClearAllClock();
  EXPECT_TRUE(attack());
  Frames(1);
  EXPECT_TRUE(attack());
}

// Event 1 first runs at 0.3. It is due again at 0.65, yet the long frame to 1.2 runs it just once,
// and the last run is then due at 1.55, in the frame to 1.6. Event 3 has no interval and runs in
// each frame until it is removed.
TEST_F(TimeTest, TimedEventsCountFromTheFrameTheyRanIn) {
  const auto add = [&](int name, float delay, int times, float interval) {
    return TimeEventManager::AddTimeEvent(
        owner, {delay, [this, name] { heard.push_back(name); }, times, interval});
  };
  add(1, 0.25f, 3, 0.35f);
  add(2, 0, 0, 1);  // never
  const DelayHandle often = add(3, 0.05f, -1, 0);
  Frames(2);
  TimeEventManager::RemoveTimeEvent(often);
  Frames(1);
  game.Frame(0.9);  // what it has missed does not follow
  EXPECT_THAT(heard, ElementsAre(3, 3, 1, 1));
  heard.clear();
  Frames(5);
  EXPECT_THAT(heard, ElementsAre(1));

  // Where the game's time stands still, real seconds go on.
  engine().clock.SetTimeScale(0);
  // Event 4 goes by the game's time and is never heard here; the true at the end of CreateClock
  // makes clock 5 go by real seconds.
  add(4, 0.1f, 1, 0);
  ClockManager::Instance().CreateClock(
      owner, 0.1f, 1, [&] { heard.push_back(5); }, true);
  Frames(20);
  EXPECT_THAT(heard, ElementsAre(1, 5));
}

TEST_F(TimeTest, TellsOfANewDayOnce) {
  struct Window : Mortal, DailyRefreshListener {
    void OnDailyRefresh() override { ++days; }
    int days = 0;
  } window;
  Window gone;
  TimeEventManager::Instance().AddDailyRefreshEvent(&window);
  TimeEventManager::Instance().AddDailyRefreshEvent(&gone);
  TimeEventManager::Instance().RemoveDailyRefreshEvent(&gone);
  game.SetTime(MakeDate(2024, 3, 15, 23, 59, 59));
  EXPECT_EQ(window.days, 0);
  game.SetTime(MakeDate(2024, 3, 16));
  game.SetTime(MakeDate(2024, 3, 17));
  // Two midnights have passed but one is told: being added once serves for one new day.
  EXPECT_EQ(window.days, 1);
  EXPECT_EQ(gone.days, 0);
}

TEST_F(TimeTest, ANewDayBeginsByTheClocksAsTheyAreNow) {
  game.SetTime(MakeDate(2024, 3, 15, 23, 30));
  // Set on the device itself, since the offset of TestGame counts only from its next start. 23:30
  // plus one hour plus 60 seconds is 0:31 of the next day.
  static_cast<TestDevice&>(*engine().device).localOffset = std::chrono::hours(1);
  game.Frame(60);
  EXPECT_EQ(Now(), MakeDate(2024, 3, 16, 0, 31));
}

TEST_F(TimeTest, ADispatcherRunsItsActionAfterSoManyFrames) {
  EXPECT_FALSE(UpdateDispatcher::Attach(nullptr));
  Object& object = Object::Create("window");
  UpdateDispatcher& dispatcher = *UpdateDispatcher::Attach(&object);
  EXPECT_EQ(UpdateDispatcher::Attach(&object), &dispatcher);
  Frames(1);
  // The second call takes the place of the first, so 1 is never heard. With a count of 1 the
  // action is left out of the coming frame and runs in the one after.
  for (const int name : {1, 2}) dispatcher.DoOnNextFrame([&, name] { heard.push_back(name); }, 1);
  Frames(1);
  EXPECT_TRUE(heard.empty());
  Frames(3);
  EXPECT_THAT(heard, ElementsAre(2));

  dispatcher.DoOnNextFrame([&] { heard = {}; }, 0);
  Frames(2);
  EXPECT_THAT(heard, ElementsAre(2)) << "after none it never runs";

  object.SetActive(false);
  dispatcher.DoOnNextFrame([&] { heard = {}; }, 1);
  Frames(3);
  object.SetActive(true);
  Frames(1);
  EXPECT_THAT(heard, ElementsAre(2)) << "it counts the frames of a shown object";
  Frames(1);
  EXPECT_TRUE(heard.empty());

  // Both delays go off, but each runs the action that was given last.
  dispatcher.DoInvoke([&] { heard.push_back(3); }, 0.1f);
  dispatcher.DoInvoke([&] { heard.push_back(4); }, 0.2f);
  Frames(5);
  EXPECT_THAT(heard, ElementsAre(4, 4));
}

TEST_F(TimeTest, AMonoEventTellsWhenItsObjectIsCreatedAndWhenItStarts) {
  Object& object = Object::Create("screen");
  // Hidden first, so that the handlers are in place before the object counts as created. onCreated
  // then comes within SetActive, onStarted in a later frame.
  object.SetActive(false);
  MonoEvent& event = object.Add<MonoEvent>();
  event.onCreated = [&] { heard.push_back(1); };
  event.onStarted = [&] { heard.push_back(2); };
  Frames(2);
  EXPECT_TRUE(heard.empty());
  object.SetActive(true);
  EXPECT_THAT(heard, ElementsAre(1));
  Frames(2);
  EXPECT_THAT(heard, ElementsAre(1, 2));
}

// Lives as long as its scene, while Music, with the default life, outlasts a change of scene. The
// counters are static because they are read across several instances.
struct Road : ComponentSingleton<Road, SingletonLife::Scene> {
  void Init() override { ++inits; }
  void OnInstance() override { ++instances; }
  static inline int inits = 0, instances = 0;
};
struct Music : ComponentSingleton<Music> {};
const Registered<Road> road{"TestRoad"};
const Registered<Music> music{"TestMusic"};

TEST(ComponentSingletonTest, ThereIsOneOfAKind) {
  TestGame game(Packaged{{"scenes/next.json", R"({"objects": []})"}});
  engine().world->Load("next");
  game.Frame();
  Road::inits = Road::instances = 0;
  Road& first = Road::Instance();
  Object& other = Object::Create("another road");
  other.Add<Road>();
  EXPECT_EQ(&Road::Instance(), &first);
  EXPECT_FALSE(other.Get<Road>());  // it has removed itself, and the first one stays
  EXPECT_EQ(Road::instances, 1);

  Music::Instance();
  engine().world->Load("next");
  game.Frame();
  EXPECT_TRUE(Music::Find());
  EXPECT_FALSE(Road::Find());  // it ended with its song
  Road::Instance();
  // One for each Road that stayed; the doubled one that removed itself was not counted.
  EXPECT_EQ(Road::instances, 2);
  EXPECT_EQ(Road::inits, 1);
}

}  // namespace
}  // namespace skip
