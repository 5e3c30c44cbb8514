#pragma once

#include "engine/core/Component.h"
#include "engine/render/Animator.h"

namespace skip {

// A short effect from the pool: of a landing, a find, a fall. It goes back by
// itself once it is over: when its animation has played, or, without one, when
// the last spark has gone.
class PlayHitEffect : public Component {
 public:
  Ref<Object> Prefect;  // shown for a perfect landing only
  void PlayAnim();
  void ResetState();

  void OnCreated() override;
  void OnFrame() override;

 private:
  Ref<Animator> animator;
};

}  // namespace skip
