#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace skip {

// "song.perfect > 10", "song = null", "windows has PauseWnd", "controls lacks
// start": a place in the state, a comparison, a value. Gives the reason when it
// does not hold, else nothing.
std::string Unmet(const std::vector<std::string>& expectation, const nlohmann::json& state);

}  // namespace skip
