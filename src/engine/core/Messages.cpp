/*
 * Delivers messages to their listeners through one channel for each message, made when it is first
 * listened to or sent. Handlers run at once inside Send, in the order they were added. A listener
 * that ends is only marked, or known by its dead owner, and the outermost Send of its message
 * removes it afterwards.
 */
#include "engine/core/Messages.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace skip {

struct MessageListener {
  Ref<Mortal> owner;
  Messages::Handler handler;
  bool ended = false;
};

struct Messages::Channel {
  Message message;
  // Shared with the Subscription, so that either side may let go first.
  std::vector<std::shared_ptr<MessageListener>> listeners;
  int delivering = 0;
};

std::string MessageData::Describe() const {
  struct Describer {
    std::string operator()(std::monostate) const { return "nothing"; }
    std::string operator()(bool v) const { return v ? "true" : "false"; }
    std::string operator()(int v) const { return std::to_string(v); }
    std::string operator()(float v) const { return std::to_string(v); }
    std::string operator()(const std::string& v) const { return "\"" + v + "\""; }
    std::string operator()(const Ref<Component>&) const { return "a component"; }
  };
  return std::visit(Describer{}, value);
}

void Subscription::End() {
  // The entry and its handler stay in the channel until a Send of that message has finished.
  if (listener) listener->ended = true;
  listener.reset();
}

Subscription& Subscription::operator=(Subscription&& other) noexcept {
  // Without this test, assigning a subscription to itself would end it.
  if (this != &other) {
    End();
    listener = std::move(other.listener);
  }
  return *this;
}

Messages::Messages() = default;
Messages::~Messages() = default;

Messages::Channel& Messages::ChannelOf(Message message) {
  for (std::size_t i = 0; i < channels.size(); ++i)
    if (channels[i]->message == message) return *channels[i];
  // Held by pointer, so that a Channel& in a running Send stays valid when a handler brings in a
  // new message and the list grows.
  channels.push_back(std::make_unique<Channel>());
  channels.back()->message = message;
  // Added together with the channel: Send finds a message's counts by the index of its channel.
  counts.push_back({message});
  return *channels.back();
}

std::shared_ptr<MessageListener> Messages::Add(Message message, Mortal& owner, Handler handler) {
  auto listener = std::make_shared<MessageListener>();
  listener->owner = &owner;
  listener->handler = std::move(handler);
  ChannelOf(message).listeners.push_back(listener);
  return listener;
}

Subscription Messages::Listen(Message message, Mortal& owner, Handler handler) {
  Subscription subscription;
  subscription.listener = Add(message, owner, std::move(handler));
  return subscription;
}

void Messages::ListenWhileAlive(Message message, Mortal& owner, Handler handler) {
  // Without a Subscription to end it, the listener lasts until its owner is gone.
  Add(message, owner, std::move(handler));
}

void Messages::Send(Message message, MessageData data, Ref<Mortal> sender) {
  Channel& channel = ChannelOf(message);
  const std::size_t number =
      static_cast<std::size_t>(std::find_if(channels.begin(), channels.end(),
                                            [&](const auto& c) { return c.get() == &channel; }) -
                               channels.begin());
  ++counts[number].sent;

  const Delivery delivery{sender, message, data};
  ++channel.delivering;
  // Those who come while it is delivered wait for the next send.
  for (std::size_t i = 0, end = channel.listeners.size(); i < end; ++i) {
    // This copy keeps the handler alive while it runs, and the index still works if the list grows
    // meanwhile.
    const std::shared_ptr<MessageListener> listener = channel.listeners[i];
    if (listener->ended || !listener->owner) continue;
    ++counts[number].heard;
    // Guarded also makes sure that an error in a handler cannot skip the decrement of delivering
    // below.
    Guarded("a listener to " + std::string(message.type), [&] { listener->handler(delivery); });
  }
  // A handler may send the same message again; the inner Send must not erase entries, or the outer
  // loop's indexes would be wrong.
  if (--channel.delivering == 0)
    std::erase_if(channel.listeners, [](const auto& l) { return l->ended || !l->owner; });
}

}  // namespace skip
