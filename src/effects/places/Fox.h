#pragma once

#include "engine/core/Component.h"
#include "engine/render/Animator.h"

namespace skip {

// The animal that keeps the player company runs, leaps and rests as the run
// goes. What it hears is the name of what it shall do.
class DogAniCor : public Component {
 public:
  Ref<Animator> animator;  // none: the one beside it
  void PlayerAnimator(std::string name);
  void restoration() { PlayerAnimator("again"); }
  void OnCreated() override;

 private:
  bool otherLeap = false, runs = false;
};

// Tells the run where it is.
class RefDogPos : public Component {
 public:
  void Send();
  void OnEnabled() override;
};

}  // namespace skip
