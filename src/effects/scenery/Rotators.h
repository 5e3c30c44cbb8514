#pragma once

#include "gameplay/SongEffects.h"

namespace skip {

// Turns a model like a pebble that skips: by so many degrees, sixty times a second.
class Rotator : public BodySpin {
 public:
  float x = 0, y = 0, z = 0;
  bool Cancel = true;     // it may turn
  bool Playing = false;   // only while a song plays
  bool TryAndBG = false;  // only while its preview is heard

  void ShopRun();                  // on show it always turns
  void SetOrignVector() override;  // upright, for a ride
  void RecoverOrignVector() override;

  void OnEnabled() override;
  void OnDisabled() override { CancelCalls(); }

 private:
  void Rotate();
  bool MayTurn() const;
  void StandUpright();
  Vec3 OrignVector{0};
};

}  // namespace skip
