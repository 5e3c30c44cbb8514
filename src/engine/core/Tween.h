#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace skip {

class Clock;
class Object;

enum class Ease {
  Default,
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutSine,
  OutBack,
  OutElastic
};
float Eased(Ease ease, float t);

struct TweenState;

// A value on its way. It reads its start when it begins (after its delay),
// writes the exact end value last, and ends by itself when its target dies.
//
//   Animate(*panel, panel->alpha, 1.0f, 0.3f).Delay(0.1f).OnComplete([=] { … });
class Tween {
 public:
  Tween& Delay(float seconds);
  Tween& In(Ease ease);
  Tween& Loop(int times = 0, bool backAndForth = false);  // 0: endless
  Tween& Relative();  // the end value is added to the start value
  Tween& OnComplete(std::function<void()> action);
  // Runs when it ends in any way but completion, its target's death included.
  Tween& OnKill(std::function<void()> action);

  bool Running() const;
  void Kill();      // the value stays where it is, OnComplete does not run

 private:
  friend class Tweens;
  friend class TweenGroup;
  std::weak_ptr<TweenState> state;
};

// All tweens that run. They take a step between the components' frames and their late steps.
class Tweens {
 public:
  explicit Tweens(const Clock& clock) : clock(clock) {}

  // `get` is read when the tween begins, `set` at each step; both only while the target lives.
  template <class T>
  Tween Start(Mortal& target, std::function<T()> get, std::function<void(const T&)> set, T to,
              float seconds);
  void KillAll(const Mortal& target);
  void KillAllBelow(const Object& root);  // of the object, all below it and their components
  void Step();
  int Count() const { return static_cast<int>(running.size()); }

 private:
  friend class Tween;
  Tween Add(Mortal& target, float seconds, std::function<void(bool relative)> begin,
            std::function<void(float)> apply);
  void Advance(TweenState& tween);

  const Clock& clock;
  std::vector<std::shared_ptr<TweenState>> running;
};

// The usual moves. A length of 0 stands at its end when the call returns.
Tween MoveTo(Object& object, const Vec3& localPosition, float seconds);
Tween MoveYTo(Object& object, float localY, float seconds);
Tween MoveZTo(Object& object, float localZ, float seconds);
Tween ScaleTo(Object& object, const Vec3& scale, float seconds);
Tween ScaleTo(Object& object, float scale, float seconds);
// Any number that lives in `target`, such as a volume or an alpha.
Tween Animate(Mortal& target, float& value, float to, float seconds);
Tween Animate(Mortal& target, std::function<float()> get, std::function<void(float)> set, float to,
              float seconds);
Tween Animate(Mortal& target, std::function<Color()> get, std::function<void(const Color&)> set,
              Color to, float seconds);

// Several tweens, pauses and calls on one time line, killed as a whole.
class TweenGroup {
 public:
  explicit TweenGroup(Mortal& owner);
  TweenGroup& Append(Tween tween);            // after all so far
  TweenGroup& Join(Tween tween);              // together with the last one
  TweenGroup& Insert(float at, Tween tween);  // seconds from the group's start
  TweenGroup& Pause(float seconds);
  TweenGroup& Call(std::function<void()> action);
  TweenGroup& OnComplete(std::function<void()> action);
  bool Running() const;
  void Kill();

 private:
  std::shared_ptr<struct TweenGroupState> group;
};

}  // namespace skip
