#pragma once

#include <algorithm>
#include <any>
#include <functional>
#include <map>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Engine.h"
#include "shell/EventNames.h"

namespace skip {

using EventValues = std::vector<std::any>;

// Announces what happens in a song or at home to whoever cares. All handlers
// run inside Publish, in the order in which they subscribed:
//
//   EventBus::Subscribe(EventNames::JumpTime, *this, &Rider::OnJump);
//   EventBus::Publish(EventNames::JumpTime, 0.4f);
//
// The same method may subscribe twice and is then called twice. Changes made
// while an event runs count from the next one, but nobody who is gone is called.
// An error in a handler ends the delivery and reaches the publisher, so publish last.
class EventBus {
 public:
  template <class... Values, class Receiver, class C, class... Args>
  static void Subscribe(const Event<Values...>& event, Receiver& receiver,
                        void (C::*method)(Args...)) {
    Add(event, receiver, receiver, method);
  }
  // Takes off the last subscription of this method; none is fine, too.
  template <class... Values, class Receiver, class C, class... Args>
  static void DeSubscribe(const Event<Values...>& event, Receiver& receiver,
                          void (C::*method)(Args...)) {
    auto& handlers = Of(event);
    const auto last = std::find_if(handlers.rbegin(), handlers.rend(), [&](const auto& handler) {
      return handler.id == Id(receiver, method);
    });
    if (last != handlers.rend()) handlers.erase(std::next(last).base());
  }
  // With a value that is none, nobody is called.
  template <class... Values>
  static void Publish(const Event<Values...>& event,
                      const std::type_identity_t<Values>&... values) {
    if (!(IsNone(values) || ...)) Call(event, values...);
  }

  // Events by number: the handler gets the id and the list as they are, or no list.
  template <class Receiver, class C>
  static void AddSubScribe(LogicEventId id, Receiver& receiver,
                           void (C::*method)(LogicEventId, const EventValues*)) {
    Subscribe(ById(id), receiver, method);
  }
  template <class Receiver, class C>
  static void RemoveSubScribe(LogicEventId id, Receiver& receiver,
                              void (C::*method)(LogicEventId, const EventValues*)) {
    DeSubscribe(ById(id), receiver, method);
  }
  static void Publish(LogicEventId id, const EventValues* values) { Call(ById(id), id, values); }

 private:
  friend class EventSubscriber;
  template <class... Values>
  struct Handler {
    Ref<Mortal> owner, receiver;
    std::string id;
    std::function<void(const Values&...)> call;
  };
  struct Channels {
    std::map<std::pair<std::string_view, std::string_view>, std::any> byEvent;
  };

  // Those who still live.
  template <class... Values>
  static std::vector<Handler<Values...>>& Of(const Event<Values...>& event) {
    std::any& channel = engine().Own<Channels>().byEvent[{event.name, event.group}];
    if (!channel.has_value()) channel.emplace<std::vector<Handler<Values...>>>();
    auto& handlers = std::any_cast<std::vector<Handler<Values...>>&>(channel);
    std::erase_if(handlers, [](const auto& one) { return !one.owner || !one.receiver; });
    return handlers;
  }
  template <class... Values, class Receiver, class C, class... Args>
  static void Add(const Event<Values...>& event, Mortal& owner, Receiver& receiver,
                  void (C::*method)(Args...)) {
    Of(event).push_back({&owner, &receiver, Id(receiver, method),
                         [&receiver, method](auto... values) { (receiver.*method)(values...); }});
  }
  template <class... Values>
  static void Call(const Event<Values...>& event, const std::type_identity_t<Values>&... values) {
    const auto now = Of(event);  // what handlers change counts from the next time
    for (const auto& handler : now)
      if (handler.owner && handler.receiver) handler.call(values...);
  }
  template <class C, class Method>
  static std::string Id(const C& receiver, Method method) {
    const void* target = &receiver;
    std::string id(reinterpret_cast<const char*>(&target), sizeof target);
    return id.append(reinterpret_cast<const char*>(&method), sizeof method);
  }
  template <class T>
  static bool IsNone(const T& value) {
    if constexpr (requires { value == nullptr; } && !std::is_same_v<T, std::string>)
      return value == nullptr;
    else
      return false;
  }
  static Event<LogicEventId, const EventValues*> ById(LogicEventId id) {
    constexpr std::string_view names[] = {"NONE", "TestEvent", "ShowBonus"};
    return {names[static_cast<int>(id)], "by number"};
  }
};

// For receivers that outlive the thing they listen for: the subscription ends
// with an object of the scene as well as with the receiver.
class EventSubscriber {
 public:
  template <class... Values, class Receiver, class C, class... Args>
  static void Subscribe(Mortal& object, const Event<Values...>& event, Receiver& receiver,
                        void (C::*method)(Args...)) {
    EventBus::Add(event, object, receiver, method);
  }
  template <class Receiver, class C>
  static void Subscribe(Mortal& object, LogicEventId id, Receiver& receiver,
                        void (C::*method)(LogicEventId, const EventValues*)) {
    Subscribe(object, EventBus::ById(id), receiver, method);
  }
};

}  // namespace skip
