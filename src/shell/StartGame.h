#pragma once

namespace skip {

class Engine;

// Shows the first scene. Every host begins the game with this call.
void StartGame(Engine& engine);

}  // namespace skip
