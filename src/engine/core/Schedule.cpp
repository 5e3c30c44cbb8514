/*
 * Drives coroutine sequences and timed calls by a Clock. Start runs a sequence at once up to its
 * first wait, and the await_transform overloads note in its SequenceRun what it waits for. Step
 * gathers what may go on, sorts it, then resumes or fires it; StepDrawn serves those that wait for
 * the end of drawing. Ended entries stay in their lists until the end of Step sweeps them out, so
 * code running in a step may stop or cancel others.
 */
#include "engine/core/Schedule.h"

#include <algorithm>
#include <array>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"

namespace skip {

// A started sequence and what it waits for.
struct SequenceRun {
  enum class Wait { Frame, Drawn, Time, Condition, Other };

  Schedule* schedule;
  Ref<Component> host;
  Sequence sequence;
  std::coroutine_handle<> current;  // the innermost part
  std::uint64_t age;
  Wait wait = Wait::Frame;
  double due = 0;
  std::function<bool()> condition;
  std::weak_ptr<SequenceRun> awaited;
  std::int64_t resumedIn = -1;  // the frame of its last step
  Schedule::WhenHidden hidden;
  bool stepping = false;
  bool ended = false;

  // A coroutine frame must not be destroyed while its own code runs, so a sequence that stops
  // itself is only marked; Resume calls End again once control is back.
  void End() {
    ended = true;
    if (stepping) return;  // it runs on to its next wait, then it is dropped
    condition = nullptr;
    sequence = Sequence();
  }
};

struct DelayedCall {
  Ref<Mortal> owner;
  std::function<void()> action;
  Schedule::Times times;  // its count: runs to come
  double due;
  std::uint64_t age;
  std::int64_t madeIn;
  bool ended = false;
};

struct Schedule::Due {
  double late;  // seconds
  std::uint64_t age;
  SequenceRun* run;
  DelayedCall* call;
  // An entry 0.5 s late goes before one 0.1 s late. Sequences that don't wait for a time count as
  // 0 late, so they follow the overdue ones, oldest first.
  bool operator<(const Due& other) const {
    return late != other.late ? late > other.late : age < other.age;
  }
};

bool SequenceHandle::Running() const {
  const auto it = run.lock();
  return it && !it->ended;
}
void SequenceHandle::Stop() {
  if (const auto it = run.lock()) it->End();
}

bool DelayHandle::Pending() const {
  const auto it = call.lock();
  return it && !it->ended;
}
void DelayHandle::Cancel() {
  if (const auto it = call.lock()) it->ended = true;
}

Schedule::Schedule(const Clock& clock) : clock(clock) {}
// Defined here because destroying the vector of Due needs the complete type.
Schedule::~Schedule() = default;

SequenceHandle Schedule::Start(Component& host, Sequence sequence, WhenHidden hidden) {
  if (hidden == WhenHidden::Ends && !host.object().IsActive()) {
    Log::Error(host.TypeName() + " of '" + host.object().Name() +
               "' is hidden and cannot start a sequence");
    return {};
  }
  host.ranSequence = true;
  auto run = std::make_shared<SequenceRun>();
  run->schedule = this;
  run->host = &host;
  run->sequence = std::move(sequence);
  run->age = nextAge++;
  run->hidden = hidden;
  run->current = run->sequence.handle;
  // Must be set before the first Resume, since the waits write through this pointer.
  run->sequence.handle.promise().run = run.get();
  runs.push_back(run);
  Resume(*run);
  SequenceHandle handle;
  handle.run = run;
  return handle;
}

void Schedule::Resume(SequenceRun& run) {
  // Keeps Step from taking the run twice in a frame: started in frame 10 and waiting for the next
  // one, it goes on in 11.
  run.resumedIn = clock.FrameNumber();
  run.stepping = true;
  run.current.resume();
  run.stepping = false;
  const Sequence::Handle root = run.sequence.handle;
  // Only the root tells whether the whole sequence is over. An error in a part climbs to it
  // through AwaitPart::await_resume unless a part on the way catches it.
  if (root.done()) {
    if (root.promise().error) {
      try {
        std::rethrow_exception(root.promise().error);
      } catch (...) {
        const Component* host = run.host.Get();
        Log::Caught("a sequence of " + (host ? host->TypeName() : "somebody gone"));
      }
    }
    run.ended = true;
  }
  if (run.ended) run.End();
}

void Schedule::StopAll(const Component& host) {
  if (!host.ranSequence) return;
  for (std::size_t i = 0; i < runs.size(); ++i)
    if (!runs[i]->ended && runs[i]->host == &host) runs[i]->End();
}

void Schedule::HostHidden(const Component& host) {
  if (!host.ranSequence) return;
  for (std::size_t i = 0; i < runs.size(); ++i)
    if (runs[i]->hidden == WhenHidden::Ends && !runs[i]->ended && runs[i]->host == &host)
      runs[i]->End();
}

DelayHandle Schedule::Every(Mortal& owner, float delay, float period, std::function<void()> action,
                            int count) {
  const int runs = count <= 0 ? -1 : count;
  if (delay > 0)
    return Call(owner, {.delay = delay, .period = period, .count = runs}, std::move(action));
  // Without a delay the first run happens right here and the rest are scheduled: a count of 3
  // leaves 2, a count of 1 leaves none and an empty handle, and -1 becomes -2, still endless. The
  // action is copied, not moved, because it's needed below.
  DelayHandle handle = Call(owner, {.delay = period, .period = period, .count = runs - 1}, action);
  Guarded("a repeating timer", action);
  return handle;
}

DelayHandle Schedule::Call(Mortal& owner, const Times& times, std::function<void()> action) {
  if (times.count == 0) return {};
  calls.push_back(std::make_shared<DelayedCall>(
      DelayedCall{&owner, std::move(action), times, clock.Now() + std::max(times.delay, 0.0f),
                  nextAge++, clock.FrameNumber()}));
  return {calls.back()};
}

bool Schedule::HasCalls(const Mortal& owner) const {
  return std::any_of(calls.begin(), calls.end(),
                     [&](const auto& call) { return !call->ended && call->owner == &owner; });
}

void Schedule::CancelCalls(const Mortal& owner) {
  for (const auto& call : calls)
    if (call->owner == &owner) call->ended = true;
}

void Schedule::Fire(DelayedCall& call) {
  Times& times = call.times;
  while (!call.ended && call.owner && call.due <= clock.Now()) {
    if (times.count > 0 && --times.count == 0) call.ended = true;
    call.due += times.period;
    if (call.action) Guarded("a delayed call", call.action);
    // Without a period due never moves on, so an endless call would loop here for ever; this way
    // it runs once a frame.
    if (times.period <= 0) break;
  }
}

bool Schedule::IsReady(const SequenceRun& run) const {
  if (run.ended || run.resumedIn == clock.FrameNumber()) return false;
  // The due time isn't pushed back meanwhile, so a wait that ran out while the host was hidden is
  // ready once the host is active again.
  if (run.hidden == WhenHidden::Waits && run.host && !run.host->object().IsActive()) return false;
  switch (run.wait) {
    case SequenceRun::Wait::Time:
      return run.due <= clock.Now();
    case SequenceRun::Wait::Drawn:
      return false;
    default:
      return true;
  }
}

void Schedule::Step() {
  due.clear();
  for (const auto& run : runs)
    if (IsReady(*run))
      due.push_back({run->wait == SequenceRun::Wait::Time ? clock.Now() - run->due : 0, run->age,
                     run.get(), nullptr});
  for (const auto& call : calls)
    if (const double late = clock.Now() - call->due;
        late >= 0 && !call->ended && call->madeIn != clock.FrameNumber())
      due.push_back({late, call->age, nullptr, call.get()});
  std::sort(due.begin(), due.end());

  bool othersEnded = false;
  const auto step = [&](SequenceRun& run) {
    // Asked again because an entry run earlier in this step may have ended this one or hidden its
    // host.
    if (!IsReady(run)) return;
    if (run.wait == SequenceRun::Wait::Other) {
      const auto awaited = run.awaited.lock();
      // A run that no longer exists counts as ended, so its waiter goes on.
      if (awaited && !awaited->ended) return;
    }
    if (run.wait == SequenceRun::Wait::Condition) {
      bool holds = false;
      if (!Guarded("a sequence's condition", [&] { holds = run.condition(); })) return run.End();
      if (!holds) return;
    }
    Resume(run);
    othersEnded |= run.ended;
  };
  for (std::size_t i = 0; i < due.size(); ++i) {
    if (due[i].call)
      Fire(*due[i].call);
    else
      step(*due[i].run);
  }
  // Whoever waited for a sequence that has just ended goes on in the same frame.
  while (othersEnded) {
    // Cleared before each pass, so the loop stops after one in which nothing ended. If C waits for
    // B and B for A, the end of A can free B in one pass and C in the next.
    othersEnded = false;
    for (std::size_t i = 0; i < due.size(); ++i)
      if (due[i].run && due[i].run->wait == SequenceRun::Wait::Other) step(*due[i].run);
  }
  // After this the pointers in due may dangle; the next Step clears them before use.
  std::erase_if(runs, [](const auto& run) { return run->ended && !run->stepping; });
  std::erase_if(calls, [](const auto& call) { return call->ended || !call->owner; });
}

void Schedule::StepDrawn() {
  for (std::size_t i = 0; i < runs.size(); ++i) {
    // Holds its own share, because the resumed code may start sequences and so move the vector's
    // storage.
    const std::shared_ptr<SequenceRun> run = runs[i];
    if (!run->ended && run->wait == SequenceRun::Wait::Drawn) Resume(*run);
  }
}

// --- the waits

AwaitWait Sequence::promise_type::await_transform(NextFrame) {
  run->wait = SequenceRun::Wait::Frame;
  return {};
}

AwaitWait Sequence::promise_type::await_transform(EndOfFrame) {
  run->wait = SequenceRun::Wait::Drawn;
  return {};
}

AwaitWait Sequence::promise_type::await_transform(Seconds wait) {
  run->wait = SequenceRun::Wait::Time;
  // Counted from now, not from the previous due time: a sequence resumed at 5.3 for a wait due at
  // 5.0 ends a further second at 6.3. Repeating calls keep their beat instead.
  run->due = run->schedule->clock.Now() + wait.seconds;
  return {};
}

AwaitWait Sequence::promise_type::await_transform(Until wait) {
  // Asked once inside the sequence itself, so an error thrown here lands in its own code; later
  // checks are made by Step.
  if (wait.condition()) return {true};
  run->wait = SequenceRun::Wait::Condition;
  run->condition = std::move(wait.condition);
  return {};
}

void AwaitRun::await_suspend(std::coroutine_handle<>) const noexcept {
  run->wait = SequenceRun::Wait::Other;
  run->awaited = awaited.run;
}

// The part shares the run, so its waits are noted in the same place and the next Resume enters it
// directly. Returning its handle starts it at once, within the current step.
std::coroutine_handle<> AwaitPart::await_suspend(Sequence::Handle waiting) noexcept {
  part.handle.promise().run = run;
  part.handle.promise().waiting = waiting;
  run->current = part.handle;
  return part.handle;
}

void AwaitPart::await_resume() const {
  if (part.handle && part.handle.promise().error)
    std::rethrow_exception(part.handle.promise().error);
}

std::coroutine_handle<> Sequence::promise_type::Ending::await_suspend(Handle ended) const noexcept {
  const promise_type& promise = ended.promise();
  // A root has nobody waiting, so control falls back to Resume. A finished part hands over to its
  // waiter in the same step.
  if (!promise.waiting) return std::noop_coroutine();
  promise.run->current = promise.waiting;
  return promise.waiting;
}

// --- memory: frames of sequences come and go all the time, so they are kept by size

namespace {
// Sizes are rounded up to whole grains: 100 bytes go on shelf 2 as a block of 128. From 1985 bytes
// on, the shelf number reaches 32 and the block comes straight from the heap.
constexpr std::size_t kGrain = 64, kSizes = 32;
std::array<std::vector<void*>, kSizes>& Shelves() {
  static auto* shelves = new std::array<std::vector<void*>, kSizes>;
  return *shelves;
}
}  // namespace

void* Sequence::promise_type::operator new(std::size_t size) {
  const std::size_t shelf = (size + kGrain - 1) / kGrain;
  if (shelf >= kSizes) return ::operator new(size);
  std::vector<void*>& free = Shelves()[shelf];
  // Takes the full shelf size, not the size asked for, so that the block later fits any frame of
  // this shelf.
  if (free.empty()) return ::operator new(shelf* kGrain);
  void* memory = free.back();
  free.pop_back();
  return memory;
}

void Sequence::promise_type::operator delete(void* memory, std::size_t size) {
  // Must round exactly as operator new does, or a block would land on a shelf for larger frames.
  // Shelved blocks are kept for reuse, not returned to the heap.
  const std::size_t shelf = (size + kGrain - 1) / kGrain;
  if (shelf >= kSizes)
    ::operator delete(memory);
  else
    Shelves()[shelf].push_back(memory);
}

}  // namespace skip
