#pragma once

#include <string>
#include <vector>

namespace skip {

// Reads all tables of the package. The game goes on without most of them; the
// names of those that it cannot do without and that have no row come back, for
// the start-up to tell the player.
std::vector<std::string> CreateAllConfigTables();

}  // namespace skip
