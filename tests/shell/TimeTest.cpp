#include <gmock/gmock.h>

#include "shell/TestGame.h"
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

TEST_F(TimeTest, TellsOfANewDayOnce) {
  struct Window : Mortal, DailyRefreshListener {
    void OnDailyRefresh() override { ++days; }
    int days = 0;
  } window;
  TimeEventManager::Instance().AddDailyRefreshEvent(&window);
  game.SetTime(MakeDate(2024, 3, 15, 23, 59, 59));
  EXPECT_EQ(window.days, 0);
  game.SetTime(MakeDate(2024, 3, 16));
  game.SetTime(MakeDate(2024, 3, 17));
  EXPECT_EQ(window.days, 1);
}

TEST_F(TimeTest, ADispatcherRunsItsActionAfterSoManyFrames) {
  EXPECT_FALSE(UpdateDispatcher::Attach(nullptr));
  Object& object = Object::Create("window");
  UpdateDispatcher& dispatcher = *UpdateDispatcher::Attach(&object);
  EXPECT_EQ(UpdateDispatcher::Attach(&object), &dispatcher);
  Frames(1);
  for (const int name : {1, 2}) dispatcher.DoOnNextFrame([&, name] { heard.push_back(name); }, 1);
  Frames(1);
  EXPECT_TRUE(heard.empty());
  Frames(3);
  EXPECT_THAT(heard, ElementsAre(2));
}

struct Road : ComponentSingleton<Road, SingletonLife::Scene> {
  void Init() override { ++inits; }
  static inline int inits = 0;
};
struct Music : ComponentSingleton<Music> {};
const Registered<Road> road{"TestRoad"};
const Registered<Music> music{"TestMusic"};

TEST(ComponentSingletonTest, ThereIsOneOfAKind) {
  TestGame game(Packaged{{"scenes/next.json", R"({"objects": []})"}});
  engine().world->Load("next");
  game.Frame();
  Road::inits = 0;
  Road& first = Road::Instance();
  Object& other = Object::Create("another road");
  other.Add<Road>();
  EXPECT_EQ(&Road::Instance(), &first);
  EXPECT_FALSE(other.Get<Road>());  // it has removed itself, and the first one stays

  Music::Instance();
  engine().world->Load("next");
  game.Frame();
  EXPECT_TRUE(Music::Find());
  EXPECT_FALSE(Road::Find());  // it ended with its song
  Road::Instance();
  EXPECT_EQ(Road::inits, 1);
}

}  // namespace
}  // namespace skip
