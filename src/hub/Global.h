#pragma once

namespace skip {

// What stops the player's hands for a moment.
namespace Global {
// Buttons and lists of all screens; the finger that steers the pebble is not among them.
void SetTouchEventEnable(bool active);
// The busy window with everything held back, and both away again.
void ShowLoadingStart();
void ShowLoadingEnd();
}  // namespace Global

}  // namespace skip
