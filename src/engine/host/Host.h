#pragma once

#include <memory>
#include <string>

#include "engine/core/Engine.h"

namespace skip {

// What makes the game run: it brings the surroundings (a window or a picture in
// memory, real or virtual time), starts the game in them and gives it frames.
// The game cannot tell one host from another.
class Host {
 public:
  using StartGame = void (*)(Engine&);  // shows the first scene
  virtual ~Host() = default;

  // Where the built content lies: beside the program.
  static std::string PackageFolder();
  // The player's own folder: $XDG_DATA_HOME/skipstone.
  static std::string PlayerFolder();

 protected:
  std::unique_ptr<Engine> game;
};

}  // namespace skip
