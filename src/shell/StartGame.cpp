#include "shell/StartGame.h"

#include "engine/core/Engine.h"
#include "engine/core/World.h"

namespace skip {

void StartGame(Engine& engine) { engine.world->Load("Title"); }

}  // namespace skip
