#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"

namespace skip {

// For the log: "window/button: Button".
std::string Describe(const Mortal* mortal);

// Who wants to hear of one thing that happens, such as the click of a button.
// Handlers are called in the order they came and end with their owner. Each may
// add and remove others, or destroy what tells them. An error ends only the
// handler it comes from.
template <class... Args>
class Listeners {
 public:
  using Handler = std::function<void(Args...)>;

  void Add(Mortal& owner, Handler handler) {
    entries.push_back(std::make_shared<Entry>(Entry{&owner, std::move(handler), false}));
  }
  void Remove(const Mortal& owner) {
    for (const auto& entry : entries)
      if (entry->owner == &owner) entry->removed = true;
    Tidy();
  }
  template <class Known>
  void RemoveLast(const Known& handler) {
    const auto last = std::find_if(entries.rbegin(), entries.rend(), [&](const auto& entry) {
      const Known* known = entry->handler.template target<Known>();
      return entry->Hears() && known && *known == handler;
    });
    if (last == entries.rend()) return;
    (*last)->removed = true;
    Tidy();
  }
  void Clear() {
    for (const auto& entry : entries) entry->removed = true;
    Tidy();
  }
  bool Empty() const {
    return std::none_of(entries.begin(), entries.end(),
                        [](const auto& entry) { return entry->Hears(); });
  }

  // Those who come during the call hear the next one.
  void Tell(Args... args) {
    ++telling;
    for (std::size_t i = 0, count = entries.size(); i < count; ++i) {
      const std::shared_ptr<Entry> entry = entries[i];
      if (!entry->Hears()) continue;
      try {
        entry->handler(args...);
      } catch (...) {
        Log::Caught("a listener of " + Describe(entry->owner.Get()));
      }
    }
    --telling;
    Tidy();
  }

 private:
  struct Entry {
    Ref<const Mortal> owner;
    Handler handler;
    bool removed;
    bool Hears() const { return !removed && owner; }
  };
  void Tidy() {
    if (!telling) std::erase_if(entries, [](const auto& entry) { return !entry->Hears(); });
  }
  std::vector<std::shared_ptr<Entry>> entries;
  int telling = 0;
};

}  // namespace skip
