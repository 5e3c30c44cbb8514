#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Component.h"

namespace skip {

// What a message is about, and among whom it is heard. Both must match.
struct Message {
  std::string_view type, filter;
  bool operator==(const Message&) const = default;
};

// What a message carries. Read it with the accessors: another kind than asked
// for reads as none, and the receiver ignores the message.
class MessageData {
 public:
  MessageData() = default;
  MessageData(bool value) : value(value) {}
  MessageData(int value) : value(value) {}
  MessageData(float value) : value(value) {}
  MessageData(std::string text) : value(std::move(text)) {}
  MessageData(const char* text) : value(std::string(text)) {}
  MessageData(Ref<Component> component) : value(component) {}

  template <class T>
  const T* As() const {
    return std::get_if<T>(&value);
  }
  bool Empty() const { return value.index() == 0; }
  // For the log: what it holds.
  std::string Describe() const;

 private:
  std::variant<std::monostate, bool, int, float, std::string, Ref<Component>> value;
};

struct Delivery {
  Ref<Mortal> sender;
  Message message;
  const MessageData& data;
};

struct MessageListener;

// A place among the listeners; it is given up when this goes out of scope.
class Subscription {
 public:
  Subscription() = default;
  Subscription(Subscription&&) noexcept = default;
  Subscription& operator=(Subscription&& other) noexcept;
  ~Subscription() { End(); }
  void End();
  bool Active() const { return listener != nullptr; }

 private:
  friend class Messages;
  std::shared_ptr<MessageListener> listener;
};

// Carries messages between screens, song and services. A message is delivered
// inside the send, to each listener in the order they came; a handler may
// listen, stop listening, close its window or send again meanwhile.
class Messages {
 public:
  using Handler = std::function<void(const Delivery&)>;

  Messages();
  ~Messages();

  // Heard until the subscription ends or the owner dies.
  [[nodiscard]] Subscription Listen(Message message, Mortal& owner, Handler handler);
  // Heard as long as the owner lives.
  void ListenWhileAlive(Message message, Mortal& owner, Handler handler);
  void Send(Message message, MessageData data = {}, Ref<Mortal> sender = {});

  // How often each message was sent and heard, for finding a wire that leads nowhere.
  struct Count {
    Message message;
    int sent = 0, heard = 0;
  };
  const std::vector<Count>& Counts() const { return counts; }

 private:
  struct Channel;
  Channel& ChannelOf(Message message);
  std::shared_ptr<MessageListener> Add(Message message, Mortal& owner, Handler handler);
  std::vector<std::unique_ptr<Channel>> channels;
  std::vector<Count> counts;
};

}  // namespace skip
