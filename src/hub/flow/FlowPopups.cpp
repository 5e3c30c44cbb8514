/*
 * Keeps a quiet time between offers, measured from one stored moment.
 */
#include "engine/core/Engine.h"
#include "hub/Popups.h"

namespace skip::GameFlow {
namespace {

constexpr double kQuiet = 45;  // seconds; no song is shorter

struct LastPopUp {
  // Lets the first offer pass even at clock 0: 0 + 45 is not below 45.
  double time = -kQuiet;
};

}  // namespace

bool LetOnePopUp(const std::function<bool()>& offer) {
  if (engine().clock.Now() - engine().Own<LastPopUp>().time < kQuiet || !offer()) return false;
  HasPoppedUp();
  return true;
}

void HasPoppedUp() { engine().Own<LastPopUp>().time = engine().clock.Now(); }

}  // namespace skip::GameFlow
