#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/core/Ref.h"

namespace skip {

// Waits that a sequence can take.
struct NextFrame {};
struct EndOfFrame {};  // after this frame has been drawn
struct Seconds {       // scaled by the time scale; 0 means the next frame
  float seconds;
};
struct Until {  // asked at once, then once a frame
  // g++ 12 destroys twice what a lambda inside a co_await has captured. Pointers,
  // numbers and references to the sequence's own variables do not mind.
  template <class Condition>
  explicit Until(Condition&& condition) : condition(std::forward<Condition>(condition)) {
    static_assert(
        std::is_lvalue_reference_v<Condition> || std::is_trivially_destructible_v<Condition>,
        "capture by reference what owns something");
  }
  std::function<bool()> condition;
};

class SequenceHandle;
struct SequenceRun;

// Game code that takes time: a coroutine that runs on the main thread, one
// step a frame at most.
//
//   Sequence Intro::Play() {
//     title->SetActive(true);
//     co_await Seconds{0.6f};
//     co_await FadeOut();            // part of this sequence
//     co_await Run(CountDown());     // a sequence of its own; stopping this one leaves it running
//   }
//
// Arguments go by value, objects as a Ref, and a lambda is never a coroutine: the rest
// would be gone after the first wait. The compiler sees to it.
class [[nodiscard]] Sequence {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Sequence() = default;
  explicit Sequence(Handle handle) : handle(handle) {}
  Sequence(Sequence&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Sequence& operator=(Sequence&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
  }
  ~Sequence() {
    if (handle) handle.destroy();
  }
  explicit operator bool() const { return static_cast<bool>(handle); }

 private:
  friend class Schedule;
  friend struct SequenceRun;
  friend struct AwaitPart;
  Handle handle;
};

// Names a started sequence: to stop it, to ask whether it still runs, or to
// wait for it. Harmless when it has ended long ago.
class SequenceHandle {
 public:
  bool Running() const;
  void Stop();

 private:
  friend class Schedule;
  friend struct AwaitRun;
  std::weak_ptr<SequenceRun> run;
};

// --- how it works: what the compiler needs to see

// What a sequence may be given. Of a method the first is the object that it belongs to.
template <class T>
inline constexpr bool kOutlivesWaits =
    !std::is_reference_v<T> && !std::is_same_v<T, std::string_view>;
template <class... Given>
inline constexpr bool kAllOutliveWaits = (kOutlivesWaits<Given> && ...);
template <class Owner, class... Given>
inline constexpr bool kAllOutliveWaits<Owner&, Given...> =
    std::is_convertible_v<Owner*, const Mortal*>&& kAllOutliveWaits<Given...>;

struct AwaitWait {
  bool ready = false;
  bool await_ready() const noexcept { return ready; }
  void await_suspend(std::coroutine_handle<>) const noexcept {}
  void await_resume() const noexcept {}
};

struct AwaitPart {
  Sequence part;
  SequenceRun* run;
  bool await_ready() const noexcept { return !part.handle; }
  std::coroutine_handle<> await_suspend(Sequence::Handle waiting) noexcept;
  void await_resume() const;
};

struct AwaitRun {
  SequenceHandle awaited;
  SequenceRun* run;
  bool await_ready() const noexcept { return !awaited.Running(); }
  void await_suspend(std::coroutine_handle<>) const noexcept;
  void await_resume() const noexcept {}
};

struct Sequence::promise_type {
  SequenceRun* run = nullptr;
  Handle waiting;  // the sequence this one is a part of
  std::exception_ptr error;

  static void* operator new(std::size_t size);
  static void operator delete(void* memory, std::size_t size);

  Sequence get_return_object() { return Sequence(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() const noexcept { return {}; }
  struct Ending {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle ended) const noexcept;
    void await_resume() const noexcept {}
  };
  Ending final_suspend() const noexcept { return {}; }
  void return_void() const noexcept {}
  void unhandled_exception() { error = std::current_exception(); }

  AwaitWait await_transform(NextFrame);
  AwaitWait await_transform(EndOfFrame);
  AwaitWait await_transform(Seconds wait);
  AwaitWait await_transform(Until wait);
  AwaitPart await_transform(Sequence part) { return {std::move(part), run}; }
  AwaitRun await_transform(SequenceHandle awaited) { return {std::move(awaited), run}; }
};

}  // namespace skip

template <class... Given>
struct std::coroutine_traits<skip::Sequence, Given...> {
  static_assert(skip::kAllOutliveWaits<Given...>,
                "a sequence takes its arguments by value, an object as a Ref and a text as a "
                "std::string: what a reference names may be gone after a wait");
  using promise_type = skip::Sequence::promise_type;
};
