#include "hub/StartGame.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/core/World.h"
#include "engine/files/Files.h"
#include "shell/FixedKeys.h"
#include "shell/GameSettings.h"

namespace skip {

void StartGame(Engine& engine) {
  std::istringstream features(gameSettings().Text(SettingNames::Features));
  std::vector<std::string>& guests = engine.templates->guests;
  for (std::string guest; features >> guest;) {
    if (!engine.package->HasFolder("templates/guests/" + guest))
      Log::Warning("settings.json: there is no feature " + guest);
    else if (std::ranges::find(guests, guest) == guests.end())  // one named twice comes once
      guests.push_back(guest);
  }
  const SceneLoad load = engine.world->Load(std::string(SceneNames::Start));
  engine.world->EndFrame();  // now
  // Nothing of the game is there that could say so itself; the host does.
  if (load.Failed())
    throw std::runtime_error(
        "some of its pictures and songs are missing. Please install it again.");
}

}  // namespace skip
