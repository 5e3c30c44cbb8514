#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

// What only the game knows and a script that plays it wants to. The game's
// rooms derive from this; every probe that lives is asked.
class DriveProbe {
 public:
  DriveProbe();
  virtual ~DriveProbe();
  DriveProbe(const DriveProbe&) = delete;

  // Adds this room's part to what a person could know now: "windows", "song", "account".
  virtual void Describe(nlohmann::json&) const {}

  enum class Steering { Land, Miss };
  // Where the finger has to be in this frame (pixels, origin bottom left) so
  // that the pebble lands on the middle of the next stone, or beside it. None
  // when there is nothing to steer.
  virtual std::optional<Vec2> SteerTo(Steering) { return {}; }

  // Writes a saved value in the form in which the game reads it. False: it is not this room's.
  virtual bool SetSaved(const std::string& /*name*/, const std::string& /*value*/) { return false; }

  // Carries out a command that the driver does not know. False: nor does this room.
  virtual bool Do(const std::string& /*line*/) { return false; }

  static const std::vector<DriveProbe*>& All();
};

}  // namespace skip
