#pragma once

namespace skip {

class Engine;

// Shows the first scene. Every host begins the game with this call. Fails where there is no
// content.
void StartGame(Engine& engine);

}  // namespace skip
