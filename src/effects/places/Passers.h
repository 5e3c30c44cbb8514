#pragma once

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/render/Animator.h"

namespace skip {

// Shows its first child, which plays its animation once: when the scene begins,
// and then every 45 seconds. A fish leaps.
class PeriodicAnimShow : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;

 private:
  void Show(bool shown);
  Ref<Animator> animator;
  float countdown = 45;
  bool playing = true;
};

// Flies by, from where it was authored until it is out of sight: once after a while, and
// then every 45 seconds.
class Flyer : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;

 protected:
  struct Course {
    float first;       // seconds until it comes
    Vec3 step, rests;  // a frame; meanwhile
    int axis;          // along which it is gone beyond so far
    float farthest;
  };
  explicit Flyer(const Course& course) : course(course), countdown(course.first) {}

 private:
  const Course course;
  Vec3 home{0};
  float countdown;
  bool flying = false;
};

class PeriodicFlyBy : public Flyer {  // to the right
 public:
  PeriodicFlyBy();
};
class PeriodicFlyer : public Flyer {  // and up: a bird, a lantern
 public:
  PeriodicFlyer();
};

}  // namespace skip
