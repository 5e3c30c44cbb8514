#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// Shakes what it sits on for a moment, the camera of a song or a thing at home
// that wants to be seen. At rest it does nothing. Others may lead it meanwhile: what
// is added here is taken off again before their next step.
class CameraShake : public Component {
 public:
  enum Way { Random = 0, Up = 1, Left = 2, Forward = 3 };  // any other: along shakeVector3
  int ShakeType = Up;
  Vec3 shakeVector3{0};
  float shakeTimeValue = 0, shakeAmount = 0, decreaseFactor = 15;

  void Shake(int strength);  // 1: a tap, else a blow

  void OnCreated() override;
  void OnFrame() override { TakeOff(); }
  void OnLateStep() override;

 protected:
  virtual void Tune(int strength);  // as the developers' screws say

 private:
  Vec3 Offset() const;
  void TakeOff();
  void Rest();
  int way = Up;  // of the present shake
  float remainingTime = 0;
  Vec3 offset{0};  // in this frame
};

// Shakes along with the camera: any way, and always by its own measure.
class FollowCameraShake : public CameraShake {
 public:
  FollowCameraShake() { ShakeType = Random; }

 protected:
  void Tune(int) override {}
};

}  // namespace skip
