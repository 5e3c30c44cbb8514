#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Component.h"

namespace skip {

class Clock;
struct DelayedCall;

// Names a delayed call or a repeating timer. Cancelling an ended one is harmless.
struct DelayHandle {
  std::weak_ptr<DelayedCall> call;
  bool Pending() const;
  void Cancel();
};

// Everything that happens later: sequences, delayed calls, repeating timers.
// Once a frame it runs what is due, by due time, then by age. Each entry has
// an owner and is dropped when the owner is destroyed.
class Schedule {
 public:
  explicit Schedule(const Clock& clock);
  ~Schedule();

  // What becomes of a sequence when its host's object is switched off, or is off when it begins.
  enum class WhenHidden { Ends, Waits };
  SequenceHandle Start(Component& host, Sequence sequence, WhenHidden hidden = WhenHidden::Ends);
  void StopAll(const Component& host);
  void HostHidden(const Component& host);

  // When a call runs: never in the frame that asks for it. Runs that a long frame has
  // missed follow in that frame.
  struct Times {
    float delay = 0, period = 0;
    int count = 1;  // below 0: for ever
  };
  DelayHandle Call(Mortal& owner, const Times& times, std::function<void()> action);
  DelayHandle In(Mortal& owner, float seconds, std::function<void()> action) {
    return Call(owner, {.delay = seconds}, std::move(action));
  }
  DelayHandle Every(Mortal& owner, float delay, float period, std::function<void()> action,
                    int count);
  bool HasCalls(const Mortal& owner) const;
  void CancelCalls(const Mortal& owner);

  void Step();       // in the frame, after the frame steps
  void StepDrawn();  // after drawing
  int Count() const { return static_cast<int>(runs.size() + calls.size()); }

 private:
  friend struct Sequence::promise_type;
  struct Due;
  void Resume(SequenceRun& run);
  bool IsReady(const SequenceRun& run) const;
  void Fire(DelayedCall& call);

  const Clock& clock;
  std::vector<std::shared_ptr<SequenceRun>> runs;
  std::vector<std::shared_ptr<DelayedCall>> calls;
  std::vector<Due> due;
  std::uint64_t nextAge = 1;
};

}  // namespace skip
