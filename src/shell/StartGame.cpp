#include "shell/StartGame.h"

#include <stdexcept>

#include "engine/core/Engine.h"
#include "engine/core/World.h"
#include "engine/files/Files.h"
#include "shell/FixedKeys.h"

namespace skip {

void StartGame(Engine& engine) {
  const std::string start(SceneNames::Start);
  // Nothing of the game is there that could say so itself; the host does.
  if (!engine.package->Exists("scenes/" + start))
    throw std::runtime_error("its pictures and songs are missing. Please install it again.");
  engine.world->Load(start);
}

}  // namespace skip
