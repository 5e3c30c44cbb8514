#include <gmock/gmock.h>

#include <memory>

#include "engine/core/Engine.h"
#include "shell/core/EventBus.h"

namespace skip {
namespace {

using testing::ElementsAre;

constexpr Event<float> kLanding{"landing", "song"};
constexpr Event<std::string, int> kText{"text"};
constexpr Event<Ref<Mortal>, int> kObject{"object"};

struct Listener : Mortal {
  void OnFloat(float value) { heard.push_back(value); }
  void OnText(const std::string& text, int) { heard.push_back(static_cast<float>(text.size())); }
  void OnObject(Ref<Mortal>, int value) { heard.push_back(static_cast<float>(value)); }
  void OnEndOther(float) { EventBus::DeSubscribe(kLanding, *other, &Listener::OnFloat); }
  void OnEndOtherForGood(float) { doomed.reset(); }
  void OnFail(float) { throw std::runtime_error("a handler broke"); }
  void OnLogic(LogicEventId id, const EventValues* values) {
    heard.push_back(static_cast<float>(id) + (values ? 100 : 0));
  }
  std::vector<float> heard;
  Listener* other = nullptr;
  std::unique_ptr<Listener> doomed;
};

class EventBusTest : public testing::Test {
 protected:
  Engine engine{EngineSetup{}};
  Listener listener, second;
};

TEST_F(EventBusTest, CallsHandlersInOrderOnceForEachSubscription) {
  EventBus::Subscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Subscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Publish(kLanding, 3);  // a whole number reaches a float handler
  EventBus::DeSubscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Publish(kLanding, 4.5f);
  EventBus::DeSubscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::DeSubscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Publish(kLanding, 6);
  EXPECT_THAT(listener.heard, ElementsAre(3, 3, 4.5f));
}

TEST_F(EventBusTest, KeepsGroupsApart) {
  EventBus::Subscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Publish(Event<float>{"landing"}, 1);
  EventBus::Publish(Event<float>{"landing", "home"}, 1);
  EXPECT_TRUE(listener.heard.empty());
}

TEST_F(EventBusTest, CallsNobodyWithAValueThatIsNone) {
  EventBus::Subscribe(kObject, listener, &Listener::OnObject);
  EventBus::Publish(kObject, nullptr, 1);
  EXPECT_TRUE(listener.heard.empty());
  EventBus::Subscribe(kText, listener, &Listener::OnText);
  EventBus::Publish(kText, "four", 1);
  EXPECT_THAT(listener.heard, ElementsAre(4));
}

TEST_F(EventBusTest, ChangesMadeByAHandlerCountFromTheNextTime) {
  listener.other = &second;
  EventBus::Subscribe(kLanding, listener, &Listener::OnEndOther);
  EventBus::Subscribe(kLanding, second, &Listener::OnFloat);
  EventBus::Publish(kLanding, 1);
  EventBus::Publish(kLanding, 2);
  EXPECT_THAT(second.heard, ElementsAre(1));
}

TEST_F(EventBusTest, NeverCallsTheDead) {
  listener.doomed = std::make_unique<Listener>();
  EventBus::Subscribe(kLanding, listener, &Listener::OnEndOtherForGood);
  EventBus::Subscribe(kLanding, *listener.doomed, &Listener::OnFail);
  EXPECT_NO_THROW(EventBus::Publish(kLanding, 1));

  // Tied to an object: the subscription ends with it although the receiver lives on.
  auto object = std::make_unique<Listener>();
  EventSubscriber::Subscribe(*object, Event<float>{"tied"}, second, &Listener::OnFloat);
  EventBus::Publish(Event<float>{"tied"}, 1);
  object.reset();
  EventBus::Publish(Event<float>{"tied"}, 2);
  EXPECT_THAT(second.heard, ElementsAre(1));
}

TEST_F(EventBusTest, AnErrorEndsTheDeliveryAndReachesThePublisher) {
  EventBus::Subscribe(kLanding, listener, &Listener::OnFail);
  EventBus::Subscribe(kLanding, second, &Listener::OnFloat);
  EXPECT_THROW(EventBus::Publish(kLanding, 1), std::runtime_error);
  EXPECT_TRUE(second.heard.empty());
}

TEST_F(EventBusTest, HandsListsOfNumberedEventsOnAsTheyAre) {
  EventBus::AddSubScribe(LogicEventId::TestEvent, listener, &Listener::OnLogic);
  const EventValues values{1};
  EventBus::Publish(LogicEventId::TestEvent, nullptr);
  EventBus::Publish(LogicEventId::TestEvent, &values);
  EventBus::Publish(LogicEventId::ShowBonus, &values);
  EventBus::RemoveSubScribe(LogicEventId::TestEvent, listener, &Listener::OnLogic);
  EventBus::Publish(LogicEventId::TestEvent, &values);
  EXPECT_THAT(listener.heard, ElementsAre(1, 101));
}

TEST(EventBusLifeTest, ANewEngineStartsWithoutListeners) {
  Listener listener;
  {
    Engine first{EngineSetup{}};
    EventBus::Subscribe(kLanding, listener, &Listener::OnFloat);
  }
  Engine second{EngineSetup{}};
  EventBus::Publish(kLanding, 1);
  EXPECT_TRUE(listener.heard.empty());
}

}  // namespace
}  // namespace skip
