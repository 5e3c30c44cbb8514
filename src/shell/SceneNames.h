#pragma once

#include <string_view>

namespace skip {

// The scenes that are loaded by name. The scenery of a song is a scene, too:
// its name is the number that the song's row gives.
namespace SceneNames {
inline constexpr const char* Splash = "splash";
inline constexpr const char* Home = "home";
inline constexpr const char* Song = "song";
}  // namespace SceneNames

}  // namespace skip
