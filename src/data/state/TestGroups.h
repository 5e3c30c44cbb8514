#pragma once

#include <string_view>

namespace skip {

// The test groups for which the game plays differently (OtherChannel). A player gets into
// one by the table ChannelData, a developer by the word "channel"; other names change nothing.
namespace TestGroups {
inline constexpr std::string_view Calm = "calm";  // the finger moves the pebble less
// From the second day on songs that were never played before want a network.
inline constexpr std::string_view Connected = "connected";
inline constexpr std::string_view Cups = "cups";           // well-known songs start as cup runs
inline constexpr std::string_view LastSong = "last song";  // the start leads into it, not home
inline constexpr std::string_view MovingStones = "moving stones";  // in some songs
inline constexpr std::string_view NoProtection = "no protection";  // after a revive
inline constexpr std::string_view Onward = "onward";  // a fall never leads back to the start
inline constexpr std::string_view OtherRoads = "other roads";         // in two songs of the server
inline constexpr std::string_view OtherView = "other view";           // the camera stands elsewhere
inline constexpr std::string_view PebblesInTurn = "pebbles in turn";  // another one for each song
inline constexpr std::string_view SharpEyes = "sharp eyes";           // Perfect is narrower
inline constexpr std::string_view ShortPauses = "short pauses";       // between two adverts
inline constexpr std::string_view SoftPicture = "soft picture";       // in songs, on all machines
inline constexpr std::string_view Thanks = "thanks";  // second chances with a pebble for pauses
inline constexpr std::string_view WaterGarden = "water garden";  // of lily pads, not of stones
}  // namespace TestGroups

}  // namespace skip
