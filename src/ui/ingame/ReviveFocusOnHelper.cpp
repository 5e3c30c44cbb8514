/*
 * Lets a countdown wait until the game has focus again and half a second longer; with focus
 * already there it returns at once.
 */
#include "ui/ingame/ReviveFocusOnHelper.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"

namespace skip {

static const Registered<ReviveFocusOnHelper> registered{"ReviveFocusOnHelper"};

Sequence ReviveFocusOnHelper::TryFocusOn() {
  if (engine().Focused()) co_return;
  co_await Until{[] { return engine().Focused(); }};
  co_await Seconds{0.5f};
}

}  // namespace skip
