#pragma once

#include <array>
#include <string>

#include "engine/core/Component.h"
#include "engine/render/Animator.h"

namespace skip {

class PlayerEffect;

enum class Side { Left, Right, Both };

enum class CharacterState {
  Run,
  LeftHit,
  MidHit,
  RightHit,
  BothHit,
  LeftContinuous,
  RightContinuous,
  BothContinuous,
  LeftHitWhenRightContinuous,
  RightHitWhenLeftContinuous,
  Miss,
  OverIdle,
  Bomb,
  Revive
};

// What a companion is doing. Whoever asks last is heard; a stroke, a miss or a
// scare that nothing has replaced leads on by itself when its animation is over.
// Each state is a row of the table in the source file.
class AnimationStateController : public Component {
 public:
  void SetInitAnimationState();  // waits for the song
  void SetState(CharacterState state);
  CharacterState CurrentState() const { return current; }
  // Whether the paws of that side rest on the drum.
  bool Holds(Side side) const;
  void PauseAnimation() { SetSpeed(0); }
  void ResumeAnimation() { SetSpeed(1); }

  void OnCreated() override;
  void OnFrame() override;

 private:
  void SetSpeed(float speed) {
    if (animator) animator->speed = speed;
  }

  Ref<Animator> animator;  // a model without one only splashes
  Ref<PlayerEffect> effects;
  CharacterState current = CharacterState::Run;
  std::string animation;  // the stroke that was chosen
  int stroke = 0;
  float seconds = 0;  // in this state
  bool begun = true, sprayed = true;
};

}  // namespace skip
