#pragma once

#include <deque>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

#include "engine/core/Random.h"

namespace skip {

class Engine;

// Somebody who plays with the game rather than playing it: touches, drags,
// keys, pauses and new window sizes from a seed. What it does are commands for
// the driver, so that whatever it finds can be played again by hand.
class Wanderer {
 public:
  Wanderer(Engine& game, std::uint64_t seed);

  // What to do next, given what can be seen and touched now.
  std::string Next(const nlohmann::json& state);

  // A screen that leaves nothing to touch, or memory that only grows. Empty while all is well.
  std::string Fault();
  std::string LastLines() const;

  // Where it has been: seconds in all and at a stretch for each screen, and memory.
  nlohmann::json Report() const;

 private:
  std::string TouchSomething(const nlohmann::json& controls);
  std::string Place();
  void LookAround(const nlohmann::json& state);

  struct Visit {
    double all = 0, longest = 0;
  };

  Engine& game;
  Random random;
  std::deque<std::string> lines;  // the last ones
  bool hidden = false;
  std::string screen;
  std::map<std::string, Visit> visits;
  double lastLook, arrived, lastTouchable, nextWeighing;
  std::vector<double> megabytes;  // one a minute
};

}  // namespace skip
