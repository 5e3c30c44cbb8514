/*
 * Checks delivery on the event bus by letting listeners note what they hear as floats and
 * comparing the lists. Typed events and numbered logic events are subscribed, published and
 * unsubscribed through EventBus; EventSubscriber also ties a subscription to the life of another
 * object.
 */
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
  // An id of 1 is noted as 1 without values and as 101 with them, which tells the two publishes
  // apart.
  void OnLogic(LogicEventId id, const EventValues* values) {
    heard.push_back(static_cast<float>(id) + (values ? 100 : 0));
  }
  std::vector<float> heard;
};

class EventBusTest : public testing::Test {
 protected:
  // Declared before the listeners, so it is destroyed after them.
  Engine engine{EngineSetup{}};
  Listener listener, second;
};

TEST_F(EventBusTest, CallsHandlersInOrderOnceForEachSubscription) {
  EventBus::Subscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Subscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Publish(kLanding, 3);  // a whole number reaches a float handler
  // One of two equal subscriptions goes, so 3 is heard twice and 4.5 once. The third removal below
  // finds nothing and does no harm.
  EventBus::DeSubscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Publish(kLanding, 4.5f);
  EventBus::DeSubscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::DeSubscribe(kLanding, listener, &Listener::OnFloat);
  EventBus::Publish(kLanding, 6);
  EXPECT_THAT(listener.heard, ElementsAre(3, 3, 4.5f));
}

TEST_F(EventBusTest, KeepsGroupsApart) {
  EventBus::Subscribe(kLanding, listener, &Listener::OnFloat);
  // The same name without a group, and then with another one: neither reaches the subscription in
  // "song".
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

TEST_F(EventBusTest, EndsWithAnObjectAlthoughTheReceiverLivesOn) {
  auto object = std::make_unique<Listener>();
  for (int i = 0; i < 2; ++i)
    EventSubscriber::Subscribe(*object, kLanding, second, &Listener::OnFloat);
  // Takes away one of the two subscriptions. The other hears 1 and ends when object is destroyed,
  // so 2 isn't heard.
  EventBus::DeSubscribe(kLanding, second, &Listener::OnFloat);
  EventBus::Publish(kLanding, 1);
  object.reset();
  EventBus::Publish(kLanding, 2);
  EXPECT_THAT(second.heard, ElementsAre(1));
}

TEST_F(EventBusTest, HandsListsOfNumberedEventsOnAsTheyAre) {
  EventBus::AddSubScribe(LogicEventId::TestEvent, listener, &Listener::OnLogic);
  const EventValues values{1};
  EventBus::Publish(LogicEventId::TestEvent, nullptr);
  EventBus::Publish(LogicEventId::TestEvent, &values);
  // Ids nobody has subscribed to, 4000 among them, are published without effect.
  for (const int other : {2, 3, 4000}) EventBus::Publish(LogicEventId(other), &values);
  EventBus::RemoveSubScribe(LogicEventId::TestEvent, listener, &Listener::OnLogic);
  EventBus::Publish(LogicEventId::TestEvent, &values);
  EXPECT_THAT(listener.heard, ElementsAre(1, 101));
}

}  // namespace
}  // namespace skip
