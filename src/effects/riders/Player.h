#pragma once

#include "effects/riders/AnimationStateController.h"
#include "effects/riders/UnitInfo.h"

namespace skip {

class RunnerFollower;

// A companion that swims behind the pebble and drums what the player plays. It
// takes strokes and held notes for the left paw, the right one and both.
class Player : public Component {
 public:
  float behind = 6, waitsBehind = 3;  // the pebble, in the song and before it

  // --- where it swims
  void PlayRun();
  void ToPebble();  // at once

  // --- what it does
  void SetInitAnimationState();  // waits, with its earphones on and its name over it
  void StartRunAnimation();
  void OnMessage(Side side);  // one stroke
  void InContinuousState(Side side);
  void OverPlayerLongPress(Side side);
  UnitInfo& Info() const { return *info; }
  void SetAnimationState(CharacterState state) { animationStateCtrl->SetState(state); }
  bool isBossing = false;  // strokes are meant for a carp that swims along

  void OnCreated() override;
  void OnLateStep() override;
  void OnDestroyed() override;

 private:
  Ref<AnimationStateController> animationStateCtrl;
  Ref<UnitInfo> info;
  Ref<RunnerFollower> follower;
  bool runs = false;
};

}  // namespace skip
