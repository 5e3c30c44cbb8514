/*
 * Blends each drag into offx, which then shifts the pebble sideways within its range; DragFor
 * solves the same sum backwards for a wanted step.
 */
#include "gameplay/ball/RotateController.h"

#include "engine/core/Registered.h"
#include "gameplay/song/RunTuning.h"

namespace skip {

static const Registered<RotateController> registered{"RotateController",
                                                     {Field("range", &RotateController::range)}};

namespace {
constexpr float kKept = 0.7f, kTaken = 0.3f;  // of the motion so far, of the new drag
}

void RotateController::Move(float drag) {
  offx = offx * kKept + drag * kTaken;
  const float x = object().LocalPosition().x;
  // Only a step further outwards is refused, so a pebble beyond the edge can still be led back.
  if (offx > 0 ? x > range : x < -range) return;
  object().Translate({offx * RunTuning::Instance().PlayerSpeed(), 0, 0}, true);
}

float RotateController::DragFor(float way) const {
  return (way / RunTuning::Instance().PlayerSpeed() - offx * kKept) / kTaken;
}

}  // namespace skip
