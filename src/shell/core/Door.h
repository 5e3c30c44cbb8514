#pragma once

#include <memory>
#include <utility>

#include "engine/core/Engine.h"

namespace skip {

// A door to a room above this one. What is asked for stands here below, as a
// class whose own answers are those of an empty room; the room above puts
// somebody behind the door with one line:
//
//   static const Behind<Screens, GameScreens> door;   // in ui/
//   Door<Screens>::Open().ShowToast("…");             // anywhere
template <class Asked>
class Door {
 public:
  using Maker = std::unique_ptr<Asked> (*)();

  // One for each run of the game, made when it is first asked.
  static Asked& Open() { return *engine().Own<Room>().host; }
  // Holds for games that start after it. Returns who was there before.
  static Maker Put(Maker maker) { return std::exchange(made, maker); }

 private:
  struct Room {
    std::unique_ptr<Asked> host = made ? made() : std::make_unique<Asked>();
  };
  static inline constinit Maker made = nullptr;
};

template <class Asked, class Host>
struct Behind {
  Behind() {
    Door<Asked>::Put([]() -> std::unique_ptr<Asked> { return std::make_unique<Host>(); });
  }
};

}  // namespace skip
