#include "engine/core/Engine.h"
#include "hub/Popups.h"

namespace skip::GameFlow {
namespace {

constexpr double kQuiet = 45;  // seconds; no song is shorter

struct LastPopUp {
  double time = -kQuiet;
};

}  // namespace

bool LetOnePopUp(const std::function<bool()>& offer) {
  double& last = engine().Own<LastPopUp>().time;
  const double now = engine().clock.Now();
  if (now - last < kQuiet || !offer()) return false;
  last = now;
  return true;
}

}  // namespace skip::GameFlow
