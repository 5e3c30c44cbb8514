/*
 * Moves values over time. Start ties a getter, a setter and an end value together and hands them
 * to Add, which puts the shared state in the running list. Step advances what is in that list, and
 * erases what has ended only after its loop. Handles hold weak references, so their calls do
 * nothing once a tween has ended. Groups have no step of their own: they turn places on a time
 * line into the delays of their members.
 */
#include "engine/core/Tween.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"

namespace skip {

struct TweenState {
  Ref<Mortal> target;
  float delay = 0, seconds = 0, elapsed = 0;
  Ease ease = Ease::Default;
  int loops = 1;  // 0: endless
  bool backAndForth = false, relative = false;
  bool begun = false, ended = false;
  std::int64_t madeIn = 0;
  std::function<void(bool relative)> begin;
  std::function<void(float)> apply;  // 0: the start, 1: exactly the end
  std::function<void()> onComplete, onKill;

  // Runs at most one of the two callbacks, and once only. The flag is set first, so a callback
  // that kills this tween again, or asks whether it runs, finds it ended.
  void Finish(bool complete) {
    if (ended) return;
    ended = true;
    const auto last = complete ? std::move(onComplete) : std::move(onKill);
    if (last) Guarded("the end of a movement", last);
  }
};

float Eased(Ease ease, float t) {
  constexpr float overshoot = 1.70158f;
  const float back = 1 - t;
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::InQuad:
      return t * t;
    case Ease::Default:
    case Ease::OutQuad:
      return 1 - back * back;
    case Ease::InOutQuad:
      return t < 0.5f ? 2 * t * t : 1 - 2 * back * back;
    case Ease::InCubic:
      return t * t * t;
    case Ease::OutCubic:
      return 1 - back * back * back;
    case Ease::InOutSine:
      return 0.5f - 0.5f * std::cos(kPi * t);
    case Ease::OutBack:
      // Goes past 1 before it settles: t = 0.5 gives about 1.09, so a setter must cope with values
      // beyond the end.
      return 1 - back * back * ((overshoot + 1) * back - overshoot);
    case Ease::OutElastic:
      // The ends are returned as they are, because the formula alone would give about 1.0005 at t
      // = 1.
      return t <= 0 || t >= 1
                 ? t
                 : std::pow(2.0f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * kPi / 3) + 1;
  }
  return t;
}

// --- the handle

namespace {
// The lock keeps the state alive while the action runs. A handle that is empty, or whose tween has
// ended, is passed over in silence, so chained calls need no check.
template <class Action>
void With(const std::weak_ptr<TweenState>& state, Action action) {
  if (const auto it = state.lock(); it && !it->ended) action(*it);
}
}  // namespace

Tween& Tween::Delay(float seconds) {
  With(state, [&](TweenState& s) {
    s.delay = seconds;
    // One without a length stands at its end already: it goes back and begins later.
    if (s.seconds <= 0 && s.begun && seconds > 0) {
      // Add has already written the end value, so the start value is put back first. Clearing the
      // flag makes Advance read the start anew once the delay is over, and this time with Relative
      // taken into account.
      s.apply(0);
      s.begun = false;
    }
  });
  return *this;
}
Tween& Tween::In(Ease ease) {
  With(state, [&](TweenState& s) { s.ease = ease; });
  return *this;
}
Tween& Tween::Loop(int times, bool backAndForth) {
  With(state, [&](TweenState& s) {
    s.loops = std::max(times, 0);
    s.backAndForth = backAndForth;
  });
  return *this;
}
Tween& Tween::Relative() {
  With(state, [&](TweenState& s) { s.relative = true; });
  return *this;
}
Tween& Tween::OnComplete(std::function<void()> action) {
  With(state, [&](TweenState& s) { s.onComplete = std::move(action); });
  return *this;
}
Tween& Tween::OnKill(std::function<void()> action) {
  With(state, [&](TweenState& s) { s.onKill = std::move(action); });
  return *this;
}
bool Tween::Running() const {
  const auto it = state.lock();
  return it && !it->ended;
}
void Tween::Kill() {
  With(state, [](TweenState& s) { s.Finish(false); });
}

// --- all of them

Tween Tweens::Add(Mortal& target, float seconds, std::function<void(bool)> begin,
                  std::function<void(float)> apply) {
  auto state = std::make_shared<TweenState>();
  state->target = &target;
  state->seconds = seconds;
  state->begin = std::move(begin);
  state->apply = std::move(apply);
  // Remembered so that Advance does not count the time of the frame in which the tween was made.
  state->madeIn = clock.FrameNumber();
  // Takes effect before the caller has the handle. The state still joins the list, so that a
  // callback attached to the handle afterwards runs at a later step.
  if (seconds <= 0) {
    state->begin(false);
    state->apply(1);
    state->begun = true;
  }
  running.push_back(state);
  Tween tween;
  tween.state = state;
  return tween;
}

void Tweens::Advance(TweenState& tween) {
  if (tween.madeIn != clock.FrameNumber()) tween.elapsed += clock.FrameTime();
  // Until the delay is over nothing is read or written, so the start value is the one found at
  // that moment.
  const float passed = tween.elapsed - tween.delay;
  if (passed < 0) return;
  if (!tween.begun) {
    tween.begun = true;
    tween.begin(tween.relative);
  }
  // Without a length there is nothing to divide by, so all rounds of a finite loop count as done
  // and it completes at its first step after the delay.
  const float rounds =
      tween.seconds > 0 ? passed / tween.seconds : static_cast<float>(std::max(tween.loops, 1));
  if (tween.loops > 0 && rounds >= static_cast<float>(tween.loops)) {
    // Written without easing, so the last value is exact. Back and forth, an even number of rounds
    // ends where it started: two rounds go out and return.
    tween.apply(tween.backAndForth && tween.loops % 2 == 0 ? 0.0f : 1.0f);
    tween.Finish(true);
    return;
  }
  // With a length of 2 and 2.5 seconds passed, rounds is 1.25: the second round at t = 0.25. Back
  // and forth that round runs backwards, and easing gets 0.75.
  const float round = std::floor(rounds);
  const float t = rounds - round;
  const bool backwards = tween.backAndForth && static_cast<long long>(round) % 2 == 1;
  tween.apply(Eased(tween.ease, backwards ? 1 - t : t));
}

void Tweens::Step() {
  // The size is read once, so tweens that callbacks add wait for the next step. Adding may move
  // the vector's storage, hence the index and the shared pointer held through each turn.
  for (std::size_t i = 0, end = running.size(); i < end; ++i) {
    const std::shared_ptr<TweenState> tween = running[i];
    if (tween->ended) continue;
    // Must come before Advance, because getters and setters may hold plain references into the
    // target. A tween whose functions throw is ended as well, or it would fail again each frame.
    if (!tween->target)
      tween->Finish(false);
    else if (!Guarded("a movement", [&] { Advance(*tween); }))
      tween->Finish(false);
  }
  std::erase_if(running, [](const auto& tween) { return tween->ended; });
}

void Tweens::KillAll(const Mortal& target) {
  // Only marks tweens as ended; Step erases them, so a kill from within a step shifts no entry.
  // The size is read again each turn, as OnKill may add tweens, and those for the same target are
  // killed too.
  for (std::size_t i = 0; i < running.size(); ++i)
    if (running[i]->target == &target) running[i]->Finish(false);
}

void Tweens::KillAllBelow(const Object& root) {
  for (std::size_t i = 0; i < running.size(); ++i) {
    const Mortal* target = running[i]->target.Get();
    const auto* component = dynamic_cast<const Component*>(target);
    // A component stands for the object it sits on. Targets that are neither, or are dead, give
    // null and are left alone.
    const auto* object = component ? &component->object() : dynamic_cast<const Object*>(target);
    if (object && (object == &root || object->IsBelow(root))) running[i]->Finish(false);
  }
}

namespace {

float Mix(float a, float b, float t) { return a + (b - a) * t; }
Vec2 Mix(const Vec2& a, const Vec2& b, float t) { return a + (b - a) * t; }
Vec3 Mix(const Vec3& a, const Vec3& b, float t) { return a + (b - a) * t; }
Color Mix(const Color& a, const Color& b, float t) {
  return {Mix(a.r, b.r, t), Mix(a.g, b.g, t), Mix(a.b, b.b, t), Mix(a.a, b.a, t)};
}
template <class T>
T Sum(const T& a, const T& b) {
  return a + b;
}
// For colours this wins over the template, as a plain function does when both fit equally well.
Color Sum(const Color& a, const Color& b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }

}  // namespace

template <class T>
Tween Tweens::Start(Mortal& target, std::function<T()> get, std::function<void(const T&)> set, T to,
                    float seconds) {
  struct Track {
    std::function<T()> get;
    std::function<void(const T&)> set;
    T from, to;
  };
  // Shared, because one function writes the start and the end and the other reads them; separate
  // copies would drift apart.
  auto track = std::make_shared<Track>(Track{std::move(get), std::move(set), T{}, to});
  return Add(
      target, seconds,
      [track](bool relative) {
        track->from = track->get();
        // A start of 10 and an end of 3 become an end of 13. Add passes false for a tween without
        // length, so a second begin after Delay still adds the start only once.
        if (relative) track->to = Sum(track->from, track->to);
      },
      [track](float t) { track->set(t == 1 ? track->to : Mix(track->from, track->to, t)); });
}

// The template is defined in this source file, so each type that others use needs its
// instantiation here.
template Tween Tweens::Start(Mortal&, std::function<float()>, std::function<void(const float&)>,
                             float, float);
template Tween Tweens::Start(Mortal&, std::function<Vec2()>, std::function<void(const Vec2&)>, Vec2,
                             float);
template Tween Tweens::Start(Mortal&, std::function<Vec3()>, std::function<void(const Vec3&)>, Vec3,
                             float);
template Tween Tweens::Start(Mortal&, std::function<Color()>, std::function<void(const Color&)>,
                             Color, float);

// --- the usual moves

namespace {
Tween MoveAxis(Object& object, int axis, float to, float seconds) {
  return Animate(
      object, [&object, axis] { return object.LocalPosition()[axis]; },
      [&object, axis](float value) {
        // Reads the whole position at each step and replaces one axis, so that tweens on the other
        // axes can run at the same time.
        Vec3 position = object.LocalPosition();
        position[axis] = value;
        object.SetLocalPosition(position);
      },
      to, seconds);
}
}  // namespace

Tween MoveTo(Object& object, const Vec3& to, float seconds) {
  return engine().tweens->Start<Vec3>(
      object, [&object] { return object.LocalPosition(); },
      [&object](const Vec3& value) { object.SetLocalPosition(value); }, to, seconds);
}
Tween MoveYTo(Object& object, float y, float seconds) { return MoveAxis(object, 1, y, seconds); }
Tween MoveZTo(Object& object, float z, float seconds) { return MoveAxis(object, 2, z, seconds); }

Tween ScaleTo(Object& object, const Vec3& scale, float seconds) {
  return engine().tweens->Start<Vec3>(
      object, [&object] { return object.LocalScale(); },
      [&object](const Vec3& value) { object.SetLocalScale(value); }, scale, seconds);
}
Tween ScaleTo(Object& object, float scale, float seconds) {
  return ScaleTo(object, Vec3(scale), seconds);
}

Tween Animate(Mortal& target, float& value, float to, float seconds) {
  // Both functions keep a reference to the number. Only the target's life guards it, so the number
  // must live at least as long as the target.
  return Animate(
      target, [&value] { return value; }, [&value](float now) { value = now; }, to, seconds);
}
Tween Animate(Mortal& target, std::function<float()> get, std::function<void(float)> set, float to,
              float seconds) {
  return engine().tweens->Start<float>(
      target, std::move(get), [set = std::move(set)](const float& value) { set(value); }, to,
      seconds);
}
Tween Animate(Mortal& target, std::function<Color()> get, std::function<void(const Color&)> set,
              Color to, float seconds) {
  return engine().tweens->Start<Color>(target, std::move(get), std::move(set), to, seconds);
}

// --- groups: each member carries its place on the common time line as its delay

struct TweenGroupState {
  Ref<Mortal> owner;
  std::vector<Tween> members;
  // Both in seconds from the group's start: where Join puts the next member, and where Append
  // does.
  float lastStart = 0, end = 0;
};

TweenGroup::TweenGroup(Mortal& owner) : group(std::make_shared<TweenGroupState>()) {
  group->owner = &owner;
}

TweenGroup& TweenGroup::Insert(float at, Tween tween) {
  With(tween.state, [&](TweenState& state) {
    // Measured before Delay replaces the tween's own delay. At 2, a delay of 0.5 and two rounds of
    // 1 second give a length of 2.5, a new delay of 2.5 and a group end of 4.5. An endless loop
    // counts as one round.
    const float length = state.delay + state.seconds * static_cast<float>(std::max(state.loops, 1));
    tween.Delay(at + state.delay);
    group->lastStart = at;
    group->end = std::max(group->end, at + length);
  });
  group->members.push_back(std::move(tween));
  return *this;
}
TweenGroup& TweenGroup::Append(Tween tween) { return Insert(group->end, std::move(tween)); }
TweenGroup& TweenGroup::Join(Tween tween) { return Insert(group->lastStart, std::move(tween)); }
TweenGroup& TweenGroup::Pause(float seconds) {
  // Leaves lastStart alone, so a Join after a pause still starts with the member before it.
  group->end += seconds;
  return *this;
}

TweenGroup& TweenGroup::Call(std::function<void()> action) {
  // A tween without length that writes nothing; its completion is the call. The owner is its
  // target, so the action is dropped if the owner dies before its time comes.
  Tween call = Animate(
      *group->owner, [] { return 0.0f; }, [](float) {}, 0, 0);
  call.OnComplete(std::move(action));
  return Insert(group->end, std::move(call));
}
// Takes its place at the end as it is now, so members added later do not hold it back.
TweenGroup& TweenGroup::OnComplete(std::function<void()> action) { return Call(std::move(action)); }

bool TweenGroup::Running() const {
  return std::any_of(group->members.begin(), group->members.end(),
                     [](const Tween& t) { return t.Running(); });
}
void TweenGroup::Kill() {
  // Calls are members too, so those still to come do not run.
  for (Tween& member : group->members) member.Kill();
}

}  // namespace skip
