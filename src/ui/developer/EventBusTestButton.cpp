/*
 * Tries the event bus from end to end with one component as both sender and receiver. OnStarted
 * subscribes three handlers, a click publishes to them and then takes the subscriptions back, and
 * each handler writes to the log. Nothing here subscribes again after that, so the first click is
 * the one that counts.
 */
#include "ui/developer/EventBusTestButton.h"

#include "engine/core/Registered.h"
#include "shell/core/GameLog.h"

namespace skip {

static const Registered<EventBusTestButton> registered{"EventBusTestButton"};

void EventBusTestButton::OnStarted() {
  EventBus::AddSubScribe(LogicEventId::TestEvent, *this, &EventBusTestButton::OnNumber);
  EventSubscriber::Subscribe(object(), EventNames::GROUP_test2, *this, &EventBusTestButton::OnText);
  EventBus::Subscribe(EventNames::GROUP_GUIDE, *this, &EventBusTestButton::OnName);
}

void EventBusTestButton::OnClick(const PointerEvent&) {
  // No values go along; OnNumber ignores that argument, so null does no harm there.
  EventBus::Publish(LogicEventId::TestEvent, nullptr);
  EventBus::RemoveSubScribe(LogicEventId::TestEvent, *this, &EventBusTestButton::OnNumber);
  EventBus::Publish(EventNames::GROUP_GUIDE);
  EventBus::Publish(EventNames::GROUP_test2, "hello");
  EventBus::DeSubscribe(EventNames::GROUP_test2, *this, &EventBusTestButton::OnText);
  EventBus::DeSubscribe(EventNames::GROUP_GUIDE, *this, &EventBusTestButton::OnName);
}

void EventBusTestButton::OnNumber(LogicEventId, const EventValues*) {
  GameLog::Error("Event by number");
}
void EventBusTestButton::OnName() { GameLog::Error("Event by name"); }
void EventBusTestButton::OnText(const std::string& text) {
  GameLog::Error("Event by name: {0}", text);
}

}  // namespace skip
