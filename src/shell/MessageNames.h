#pragma once

#include "engine/core/Messages.h"

namespace skip {

// Among whom a message is heard.
namespace MessageFilters {
inline constexpr std::string_view GLOBAL = "Global";
inline constexpr std::string_view UI = "UI";
inline constexpr std::string_view LEVEL = "Level";  // the song that runs
}  // namespace MessageFilters

// Every message of the game, each with the one filter it travels under. Senders
// and listeners name the constant and nothing else, so they cannot miss each other.
//
//   engine().messages->Send(MessageNames::LevelReduceHp, "2/3");
namespace MessageNames {
using namespace MessageFilters;

// --- the song: what the screens ask of it
inline constexpr Message LevelStart{"LevelStart", LEVEL};
inline constexpr Message InputIsEnable{"InputIsEnable", GLOBAL};  // bool: the player steers
inline constexpr Message LevelPause{"LevelPause", LEVEL};
inline constexpr Message LevelRePlay{"LevelRePlay", LEVEL};  // int: 1 in hard mode
inline constexpr Message LevelRevive{"LevelRevive", LEVEL};
inline constexpr Message LevelResume{"LevelResume", LEVEL};
inline constexpr Message OnResume_DownTouch{"OnResume_DownTouch", LEVEL};
inline constexpr Message PauseEvent_UpTouch{"PauseEvent_UpTouch", LEVEL};
inline constexpr Message LevelActivePauseBtn{"LevelActivePauseBtn", LEVEL};  // bool
inline constexpr Message LevelActiveFeverIcon{"LevelActiveFeverIcon", LEVEL};
inline constexpr Message LevelGameOverDirectly{"LevelGameOverDirectly", LEVEL};  // no revive offer
inline constexpr Message LevelGameMiss{"LevelGameMiss", LEVEL};

// --- the song: what it shows
inline constexpr Message LevelRoundTransition{"LevelRoundTransition", LEVEL};  // int: round
inline constexpr Message LevelReduceHp{"LevelReduceHp", LEVEL};                // "lives/total"
inline constexpr Message BuffMissToNormal{"BuffMissToNormal", LEVEL};
inline constexpr Message BuffNormalToPerfect{"BuffNormalToPerfect", LEVEL};
inline constexpr Message SetCoinNum{"SetCoinNum", LEVEL};
inline constexpr Message BuffAddScore{"BuffAddScore", LEVEL};                        // text
inline constexpr Message LevelPopText{"LevelPopText", LEVEL};                        // "combo_word"
inline constexpr Message LevelPopBossSurplusText{"LevelPopBossSurplusText", LEVEL};  // text
inline constexpr Message LevelUpdateText{"LevelUpdateText", LEVEL};                  // int: score
inline constexpr Message LevelFeverRate{"LevelFeverRate", LEVEL};  // float: per cent
inline constexpr Message LevelFeverPop{"LevelFeverPop", LEVEL};
inline constexpr Message LevelStarActive{"LevelStarActive", LEVEL};
inline constexpr Message LevelCardCountText{"LevelCardCountText", LEVEL};  // int

// --- what the player owns
inline constexpr Message UpdateResource{"UpdateResource", UI};  // redraws the resource bar
inline constexpr Message ShowExpText{"ShowExpText", UI};
inline constexpr Message ResourceChanged{"ResourceChanged", UI};  // a counter shows a new value
inline constexpr Message UpdataShop{"UpdataShop", GLOBAL};        // "old/new" pebble ids
inline constexpr Message UpdataAllSkinAndWeapon{"UpdataAllSkinAndWeapon", GLOBAL};
inline constexpr Message FavoriteDisplay{"FavoriteDisplay", GLOBAL};  // text: song name
inline constexpr Message UnlockSongUI{"UnlockSongUI", GLOBAL};        // text: song name
inline constexpr Message UnlockEquipUI{"UnlockEquipUI", GLOBAL};      // int: pebble id
inline constexpr Message EquipWeapon{"EquipWeapon", GLOBAL};          // int: pebble id

// --- screens and services
inline constexpr Message LanguagleChangeUI{"LanguagleChangeUI", GLOBAL};
inline constexpr Message GetInsertEquip{"GetInsertEquip", GLOBAL};
inline constexpr Message SetInsertEquipActive{"SetInsertEquipActive", GLOBAL};  // bool
inline constexpr Message ShowInterstitialVideoSuccess{"ShowInterstitialVideoSuccess", GLOBAL};
inline constexpr Message FirstGoNext{"FirstGoNext", GLOBAL};
inline constexpr Message DisplayTryPlayBtn{"DisplayTryPlayBtn", GLOBAL};  // int: song id
inline constexpr Message RefreshCardFragmentCount{"RefreshCardFragmentCount", GLOBAL};
inline constexpr Message RefreshSettlementSongData{"RefreshSettlementSongData", GLOBAL};
inline constexpr Message LightMove{"LightMove", LEVEL};                  // colours begin to change
inline constexpr Message AuroraChangeColor{"AuroraChangeColor", LEVEL};  // colours are set
inline constexpr Message EndLessSpeedBannerMove{"EndLessSpeedBannerMove", LEVEL};
inline constexpr Message AttributionComplete{"AttributionComplete", GLOBAL};
}  // namespace MessageNames

}  // namespace skip
