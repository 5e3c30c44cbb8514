/*
 * Leaves the changeable tuning numbers in the engine's ownership, reached by type.
 */
#include "shell/GameTuning.h"

#include "engine/core/Engine.h"

namespace skip {

GameTuning& gameTuning() { return engine().Own<GameTuning>(); }

}  // namespace skip
