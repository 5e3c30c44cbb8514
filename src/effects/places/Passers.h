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

// Crosses the picture from home to the right, first after 30 seconds, then every 45.
class PeriodicFlyBy : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;

 private:
  Vec3 home{0};
  float countdown = 30;
  bool moving = false;
};

}  // namespace skip
