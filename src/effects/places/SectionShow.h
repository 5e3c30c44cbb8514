#pragma once

#include "engine/core/Component.h"
#include "engine/render/Animator.h"

namespace skip {

// What a place does at each new section of a song: at the canal the ferry sets
// off once more, on its festive night the fireworks begin anew.
class SectionShow : public Component {
 public:
  Ref<Animator> sceneAnimator;  // its state "cross"
  Ref<Object> sceneProp;

  void PlayAnim(float Speed);
  void OnCreated() override;
};

}  // namespace skip
