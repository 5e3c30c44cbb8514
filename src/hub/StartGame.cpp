#include "hub/StartGame.h"

#include <iterator>
#include <sstream>
#include <stdexcept>

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/World.h"
#include "engine/files/Files.h"
#include "shell/FixedKeys.h"
#include "shell/GameSettings.h"

namespace skip {

void StartGame(Engine& engine) {
  const std::string start(SceneNames::Start);
  // Nothing of the game is there that could say so itself; the host does.
  if (!engine.package->Exists("scenes/" + start))
    throw std::runtime_error("its pictures and songs are missing. Please install it again.");
  std::istringstream features(gameSettings().Text(SettingNames::Features));
  engine.templates->guests.assign(std::istream_iterator<std::string>(features), {});
  engine.world->Load(start);
}

}  // namespace skip
