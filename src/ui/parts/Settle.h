#pragma once

#include "engine/core/Math.h"

namespace skip {

class Object;

// A part of a screen comes to its place: it fades in on the way from so many
// units off, and goes a little too far.
void Settle(Object& part, const Vec2& from, float delay = 0);

}  // namespace skip
