#pragma once

#include <cstdint>

#include "shell/util/DateTime.h"

namespace skip {

// What stops the player's hands for a moment, and how servers tell the time.
namespace Global {
// Buttons and lists of all screens; the finger that steers the pebble is not among them.
void SetTouchEventEnable(bool active);
// The busy window with everything held back, and both away again.
void ShowLoadingStart();
void ShowLoadingEnd();

// A moment that a server has counted, in milliseconds since 1970, on the player's clock; of
// the time zone whole hours count.
DateTime JSLongToDataTime(std::int64_t longTime);
}  // namespace Global

}  // namespace skip
