#pragma once

#include <any>
#include <map>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/core/Listeners.h"

namespace skip {

// Something to tell: its name, among whom it is heard, and, as its type, what it carries.
template <class... Values>
struct Message {
  std::string_view name, filter = {};
};

template <class... Values>
using Question = Message<bool&, Values...>;

// A method of somebody; two of the same are equal. Who needs no values takes none.
template <class Owner, class C, class... Wanted>
struct Bound {
  Ref<Owner> owner;
  void (C::*method)(Wanted...);
  bool operator==(const Bound&) const = default;
  template <class... Values>
  void operator()(Values&&... values) const {
    Owner* living = owner.Get();
    if (!living) return;
    if constexpr (sizeof...(Wanted) == 0)
      (living->*method)();
    else
      (living->*method)(values...);
  }
};
template <class Owner, class C, class... Wanted>
Bound(Owner*, void (C::*)(Wanted...)) -> Bound<Owner, C, Wanted...>;

// Carries messages between screens, song and services. A message is delivered
// inside the send, to each listener in the order they came; what holds for
// `Listeners` holds here.
//
//   constexpr Message<int, int> Lives{"Lives", "Level"};
//   messages.Listen(Lives, *this, &LivesDisplay::Show);
//   messages.Send(Lives, 2, 3);
class Messages {
 public:
  // Heard as long as the owner lives. Whoever needs none of the values takes none.
  template <class... Values, class Handler>
  void Listen(const Message<Values...>& message, Mortal& owner, Handler handler) {
    if constexpr (std::is_invocable_v<Handler, const Values&...>)
      Of(message).Add(owner, std::move(handler));
    else
      Of(message).Add(owner, [handler = std::move(handler)](const Values&...) { handler(); });
  }
  template <class... Values, class Owner, class C, class... Wanted>
  void Listen(const Message<Values...>& message, Owner& owner, void (C::*method)(Wanted...)) {
    Of(message).Add(owner, Bound{&owner, method});
  }
  // Takes off the last of this owner's methods that listens so; none is fine, too.
  template <class... Values, class Owner, class C, class... Wanted>
  void Forget(const Message<Values...>& message, Owner& owner, void (C::*method)(Wanted...)) {
    Of(message).RemoveLast(Bound{&owner, method});
  }
  // A question is put to one after another until somebody says yes and takes over.
  template <class... Values, class Handler>
  void Answer(const Question<Values...>& question, Mortal& owner, Handler handler) {
    Listen(question, owner, [handler = std::move(handler)](bool& taken, const Values&... values) {
      if (!taken) taken = handler(values...);
    });
  }
  template <class... Values>
  bool Ask(const Question<Values...>& question, const std::type_identity_t<Values>&... values) {
    bool taken = false;
    Send(question, taken, values...);
    return taken;
  }
  template <class... Values>
  void Send(const Message<Values...>& message, const std::type_identity_t<Values>&... values) {
    Of(message).Tell(values...);
  }

 private:
  template <class... Values>
  Listeners<const Values&...>& Of(const Message<Values...>& message) {
    std::any& channel = channels[{message.name, message.filter}];
    if (!channel.has_value()) channel.emplace<Listeners<const Values&...>>();
    return std::any_cast<Listeners<const Values&...>&>(channel);
  }
  std::map<std::pair<std::string_view, std::string_view>, std::any> channels;
};

}  // namespace skip
