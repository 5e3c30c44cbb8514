#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// Scenery that repeats steps ahead whenever the pebble comes to its end. If a way back
// leads the pebble into the middle of the song, it steps back as often as it has to, or
// nothing would stand there. `step`: as its parent went ahead.
void StepBackWithPebble(Component& end, const Vec3& step);

}  // namespace skip
