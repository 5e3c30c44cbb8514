/*
 * Moves a parent back by whole steps when LevelGoBack reports where the pebble stands.
 */
#include "effects/road/StepBack.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Object.h"
#include "shell/MessageNames.h"

namespace skip {

void StepBackWithPebble(Component& end, const Vec3& step) {
  const float length = glm::length(step);
  if (length <= 0) return;
  engine().messages->Listen(MessageNames::LevelGoBack, end, [&end, step, length](float pebble) {
    // With the end at 130, the pebble at 10 and a length of 50, floor(2.4) gives 2 steps.
    const float steps = std::floor((end.object().Position().z - pebble) / length);
    if (steps > 0 && end.object().Parent()) end.object().Parent()->Translate(-steps * step);
  });
}

}  // namespace skip
