#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/core/Tween.h"

namespace skip {

// Lets the eye of a song glide aside and back. The road leads the camera; what
// is added here is taken off again before the road's next step, so the two never
// add up.
class CameraMotion : public Component {
 public:
  struct Move {
    Vec3 to;
    float seconds, back;  // of the way there and of the way back; 0: it stays
  };
  static constexpr Move kRest{{0, 0, 0}, 0.2f, 0};
  static constexpr Move kLeftSide{{-1, -1, 0}, 0.5f, 0}, kRightSide{{1, -1, 0}, 0.5f, 0};
  static constexpr Move kTwoSides{{0, -1, 0}, 0.5f, 0};
  static constexpr Move kClick{{0, 0.75f, -1.5f}, 0.1f, 0.05f};

  // Two glides run side by side; a new one goes on from where its last one was.
  void MoveCamera(const Move& move) { currentCameraOffset.Go(*this, move); }
  void MoveCamera2(const Move& move) { shakeOffset.Go(*this, move); }
  void ResetCameraOffset(float seconds = kRest.seconds) { MoveCamera({kRest.to, seconds, 0}); }

  void OnCreated() override;
  void OnFrame() override { TakeOff(); }
  void OnLateStep() override;

 private:
  struct Glide {
    Vec3 offset{0};
    Tween tween;
    void Go(CameraMotion& owner, const Move& move);
  };
  void TakeOff();
  void restoration();

  Glide currentCameraOffset, shakeOffset;
  Vec3 added{0};  // to the camera, in this frame
};

}  // namespace skip
