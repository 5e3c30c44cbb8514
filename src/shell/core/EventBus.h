#pragma once

#include <any>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/core/Ref.h"
#include "shell/EventNames.h"

namespace skip {

using EventValues = std::vector<std::any>;

// One method of one receiver, waiting for an event.
class EventHandler {
 public:
  EventHandler(Ref<Mortal> receiver, Ref<Mortal> owner) : receiver(receiver), owner(owner) {}
  virtual ~EventHandler() = default;
  bool Alive() const { return receiver && owner; }
  virtual bool Same(const EventHandler& other) const = 0;
  virtual const std::type_info& Signature() const = 0;
  virtual void Call(const EventValues& values) const = 0;

 protected:
  [[noreturn]] static void Misfit(const std::type_info& signature);
  template <class T>
  static T ValueAs(const std::any& value, const std::type_info& signature) {
    if (const T* same = std::any_cast<T>(&value)) return *same;
    if constexpr (std::is_same_v<T, float>)
      if (const int* whole = std::any_cast<int>(&value)) return static_cast<float>(*whole);
    Misfit(signature);
  }
  Ref<Mortal> receiver, owner;
};

// Announces what happens in a song or at home to whoever cares. All handlers
// run inside Publish, in the order in which they subscribed:
//
//   EventBus::Subscribe(EventNames::JumpTime, *this, &Rider::OnJump);
//   EventBus::Publish(EventNames::JumpTime, 0.4f);
//
// The same method may subscribe twice and is then called twice. Changes made
// while an event runs count from the next one, but nobody who is gone is called.
class EventBus {
 public:
  template <class Receiver, class C, class... Args>
  static void Subscribe(const Event& event, Receiver& receiver, void (C::*method)(Args...)) {
    Add(event, Make(receiver, receiver, method));
  }
  // Takes off the last subscription of this method; none is fine, too.
  template <class Receiver, class C, class... Args>
  static void DeSubscribe(const Event& event, Receiver& receiver, void (C::*method)(Args...)) {
    Remove(event, *Make(receiver, receiver, method));
  }
  // Fails when the values do not fit the handlers (a whole number fits a
  // float). With a value that is none, nobody is called.
  template <class... Values>
  static void Publish(const Event& event, const Values&... values) {
    if ((IsNone(values) || ...)) return;
    Call(event, {Plain(values)...});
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
  static void Publish(LogicEventId id, const EventValues* values) { Call(ById(id), {id, values}); }

 private:
  friend class EventSubscriber;

  template <class C, class... Args>
  class Method : public EventHandler {
   public:
    Method(Ref<Mortal> owner, C& target, void (C::*method)(Args...))
        : EventHandler(&target, owner), target(&target), method(method) {}
    bool Same(const EventHandler& other) const override {
      const auto* same = dynamic_cast<const Method*>(&other);
      return same && same->target == target && same->method == method;
    }
    const std::type_info& Signature() const override { return typeid(void(std::decay_t<Args>...)); }
    void Call(const EventValues& values) const override {
      if (values.size() != sizeof...(Args)) Misfit(Signature());
      [&]<std::size_t... At>(std::index_sequence<At...>) {
        (target->*method)(ValueAs<std::decay_t<Args>>(values[At], Signature())...);
      }
      (std::index_sequence_for<Args...>{});
    }

   private:
    C* target;
    void (C::*method)(Args...);
  };

  template <class Receiver, class C, class... Args>
  static std::shared_ptr<const EventHandler> Make(Mortal& owner, Receiver& receiver,
                                                  void (C::*method)(Args...)) {
    return std::make_shared<Method<C, Args...>>(&owner, receiver, method);
  }

  template <class T>
  static bool IsNone(const T& value) {
    if constexpr (std::is_null_pointer_v<T>)
      return true;
    else if constexpr (
        std::is_pointer_v<T> || requires { value.Get() == nullptr; } ||
        requires { value.use_count(); })
      return !value;
    else
      return false;
  }
  template <class T>
  static std::any Plain(const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
      return std::string(std::string_view(value));
    else if constexpr (std::is_same_v<T, double>)
      return static_cast<float>(value);
    else
      return value;
  }
  static Event ById(LogicEventId id);

  static void Add(const Event& event, std::shared_ptr<const EventHandler> handler);
  static void Remove(const Event& event, const EventHandler& handler);
  static void Call(const Event& event, const EventValues& values);
};

// For receivers that outlive the thing they listen for: the subscription ends
// with an object of the scene as well as with the receiver.
class EventSubscriber {
 public:
  template <class Receiver, class C, class... Args>
  static void Subscribe(Mortal& object, const Event& event, Receiver& receiver,
                        void (C::*method)(Args...)) {
    EventBus::Add(event, EventBus::Make(object, receiver, method));
  }
  template <class Receiver, class C>
  static void Subscribe(Mortal& object, LogicEventId id, Receiver& receiver,
                        void (C::*method)(LogicEventId, const EventValues*)) {
    Subscribe(object, EventBus::ById(id), receiver, method);
  }
};

}  // namespace skip
