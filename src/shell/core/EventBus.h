#pragma once

#include <any>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Engine.h"
#include "shell/EventNames.h"

namespace skip {

using EventValues = std::vector<std::any>;

// Announces what happens in a song or at home to whoever cares: the engine's
// messages, under the names of this game's events.
//
//   EventBus::Subscribe(EventNames::JumpTime, *this, &Rider::OnJump);
//   EventBus::Publish(EventNames::JumpTime, 0.4f);
//
// The same method may subscribe twice and is then called twice.
class EventBus {
 public:
  template <class... Values, class Receiver, class Method>
  static void Subscribe(const Event<Values...>& event, Receiver& receiver, Method method) {
    engine().messages->Listen(event, receiver, method);
  }
  // Takes off the last subscription of this method; none is fine, too.
  template <class... Values, class Receiver, class Method>
  static void DeSubscribe(const Event<Values...>& event, Receiver& receiver, Method method) {
    engine().messages->Forget(event, receiver, method);
  }
  // With a value that is none, nobody is called.
  template <class... Values>
  static void Publish(const Event<Values...>& event,
                      const std::type_identity_t<Values>&... values) {
    if (!(IsNone(values) || ...)) engine().messages->Send(event, values...);
  }

  // Events by number: the handler gets the id and the list as they are, or no list.
  template <class Receiver, class Method>
  static void AddSubScribe(LogicEventId id, Receiver& receiver, Method method) {
    Subscribe(ById(id), receiver, method);
  }
  template <class Receiver, class Method>
  static void RemoveSubScribe(LogicEventId id, Receiver& receiver, Method method) {
    DeSubscribe(ById(id), receiver, method);
  }
  static void Publish(LogicEventId id, const EventValues* values) {
    engine().messages->Send(ById(id), id, values);
  }

 private:
  friend class EventSubscriber;
  template <class T>
  static bool IsNone(const T& value) {
    if constexpr (requires { value == nullptr; } && !std::is_same_v<T, std::string>)
      return value == nullptr;
    else
      return false;
  }
  static Event<LogicEventId, const EventValues*> ById(LogicEventId id) {
    static std::set<std::string> names;  // which messages only refer to
    return {*names.insert(std::to_string(static_cast<int>(id))).first, "by number"};
  }
};

// For receivers that outlive the thing they listen for: the subscription ends
// with an object of the scene as well as with the receiver.
class EventSubscriber {
 public:
  template <class... Values, class Receiver, class C, class... Wanted>
  static void Subscribe(Mortal& object, const Event<Values...>& event, Receiver& receiver,
                        void (C::*method)(Wanted...)) {
    engine().messages->Listen(event, object, Bound{&receiver, method});
  }
  template <class Receiver, class Method>
  static void Subscribe(Mortal& object, LogicEventId id, Receiver& receiver, Method method) {
    Subscribe(object, EventBus::ById(id), receiver, method);
  }
};

}  // namespace skip
