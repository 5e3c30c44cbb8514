#pragma once

#include <string_view>

namespace skip {

// Texts on which two or more places must agree. Keys of saved values that have
// a property of their own stand beside that property.

namespace SceneNames {
inline constexpr std::string_view Start = "Start";
inline constexpr std::string_view Home = "Home";
inline constexpr std::string_view Song = "Song";  // loads an environment, such as "2024", on top
inline constexpr std::string_view Launcher = "Launcher";
}  // namespace SceneNames

namespace SharedTexts {
// Charts: what a note can carry, and where charts lie.
inline constexpr std::string_view StarItem = "Star";
inline constexpr std::string_view DiamondItem = "Diamond";
inline constexpr std::string_view CheckPointItem = "CheckPoint";
inline constexpr std::string_view ChartExtension = ".txt";
inline constexpr std::string_view HardChartSuffix = "_Hard";
inline constexpr std::string_view PlayerChartFolder = "own-songs";  // in the player's folder
inline constexpr std::string_view PlayerSongCover = "playerSongCover";

// Ranks of pebbles, from rare to common. Frames and badges have children of these names.
inline constexpr std::string_view RankS = "S", RankA = "A", RankB = "B";
// With the id behind it this is the key of a pebble's name.
inline constexpr std::string_view WeaponNamePrefix = "pebble_nickname_";

// Children of the pebbles' models.
inline constexpr std::string_view BallBody = "Body";
inline constexpr std::string_view BallTrail = "Trail";
inline constexpr std::string_view BallNormalTrail = "NormalTrail";
inline constexpr std::string_view BallComboTrail = "ComboTrail";
inline constexpr std::string_view BallChargeRing = "ChargeRing";
inline constexpr std::string_view BallRider = "rider";  // an animal on it; most have none
}  // namespace SharedTexts

// Keys of saved values that several places read for themselves.
namespace SavedKeys {
inline constexpr std::string_view FirstOpenDate = "FirstOpenDate";  // written once
inline constexpr std::string_view OpenDate = "OpenDate";  // goes back to 2000 on the second day
inline constexpr std::string_view Remote = "Remote.";     // before the name of a remote setting

// --- kept by the record store
inline constexpr std::string_view UserType = "Record.UserType";  // the group by advert revenue
inline constexpr std::string_view AdPlayerRevenue = "Record.AdPlayerRevenue";      // by day
inline constexpr std::string_view Total_Ads_Revenue = "Record.Total_Ads_Revenue";  // of all days
inline constexpr std::string_view TJ_Index = "Record.TJ_Index";  // the next revenue milestone
}  // namespace SavedKeys

}  // namespace skip
