#pragma once

#include <functional>
#include <string>

#include "engine/core/Messages.h"

namespace skip {

struct NotePoint;
enum class Landing;
enum class RewardAdType;

// Among whom a message is heard.
namespace MessageFilters {
inline constexpr std::string_view GLOBAL = "Global";
inline constexpr std::string_view UI = "UI";
inline constexpr std::string_view LEVEL = "Level";  // the song that runs
}  // namespace MessageFilters

// Every message of the game, each with the one filter it travels under. Senders
// and listeners name the constant and nothing else, so they cannot miss each other.
//
//   engine().messages->Send(MessageNames::LevelReduceHp, 2, 3);
namespace MessageNames {
using namespace MessageFilters;

// --- the song: what the screens ask of it
inline constexpr Message<> LevelStart{"LevelStart", LEVEL};
inline constexpr Message<bool> InputIsEnable{"InputIsEnable", GLOBAL};  // the player steers
inline constexpr Message<int> LevelRePlay{"LevelRePlay", LEVEL};  // 1 in hard mode, 2 for the cups
inline constexpr Message<> LevelRevive{"LevelRevive", LEVEL};
// A revive leads back into the middle of the song: how far along the road its scenery stands.
inline constexpr Message<float> LevelGoBack{"LevelGoBack", LEVEL};
inline constexpr Message<> LevelResume{"LevelResume", LEVEL};
inline constexpr Message<bool> LevelActivePauseBtn{"LevelActivePauseBtn", LEVEL};
inline constexpr Message<> LevelActiveFeverIcon{"LevelActiveFeverIcon", LEVEL};
inline constexpr Message<> LevelGameOverDirectly{"LevelGameOverDirectly",
                                                 LEVEL};  // no revive offer
inline constexpr Message<> LevelGameMiss{"LevelGameMiss", LEVEL};

// --- moments at which a guest may take over
inline constexpr Question<> StartWaits{"StartWaits", GLOBAL};  // each frame, before the first scene
inline constexpr Question<> LevelReady{"LevelReady", LEVEL};   // the road lies
inline constexpr Question<bool> LevelEnding{"LevelEnding", LEVEL};   // by a fall or not
inline constexpr Question<> ReviveOffer{"ReviveOffer", LEVEL};       // after a fall that ends it
inline constexpr Question<> ResultLeaving{"ResultLeaving", GLOBAL};  // on the way home
inline constexpr Question<> ResultStands{"ResultStands", GLOBAL};    // and has been read: the same
inline constexpr Question<> HomeStands{"HomeStands", GLOBAL};        // time for one popup
// Five seconds for a reward, and a moment between two screens. Who takes over calls back.
inline constexpr Question<RewardAdType, std::function<void(bool earned)>> RewardPause{"RewardPause",
                                                                                      GLOBAL};
inline constexpr Question<std::function<void()>> ScreenPause{"ScreenPause", GLOBAL};

// --- moments at which a guest may join in
// A landing has been measured. Points, lives and fall follow what is left here.
inline constexpr Message<const NotePoint&, Landing&> LevelJudging{"LevelJudging", LEVEL};
// The way in which a song is played. Who changes its rules adds a name to it.
inline constexpr Message<std::string&> LevelChoosingWay{"LevelChoosingWay", LEVEL};
inline constexpr Message<int> RunSettled{"RunSettled", GLOBAL};  // the stars; all is saved
inline constexpr Message<> HomeDrawn{"HomeDrawn", GLOBAL};       // its songs stand anew

// --- the song: what it shows
inline constexpr Message<int> LevelCountDown{"LevelCountDown", LEVEL};  // seconds; 0: it goes on
inline constexpr Message<int> LevelRoundTransition{"LevelRoundTransition", LEVEL};  // round
inline constexpr Message<int, int> LevelReduceHp{"LevelReduceHp",
                                                 LEVEL};  // those left, of how many
inline constexpr Message<> BuffMissToNormal{"BuffMissToNormal", LEVEL};
inline constexpr Message<> BuffNormalToPerfect{"BuffNormalToPerfect", LEVEL};
inline constexpr Message<> BuffNotMiss{"BuffNotMiss", LEVEL};  // the pebble has forgiven one
inline constexpr Message<> SetCoinNum{"SetCoinNum", LEVEL};
inline constexpr Message<int> BuffAddScore{"BuffAddScore", LEVEL};
inline constexpr Message<int, Landing> LevelPopText{"LevelPopText", LEVEL};  // the combo with it
inline constexpr Message<std::string> LevelPopBossSurplusText{"LevelPopBossSurplusText", LEVEL};
inline constexpr Message<int> LevelUpdateText{"LevelUpdateText", LEVEL};  // the score
inline constexpr Message<float> LevelFeverRate{"LevelFeverRate", LEVEL};  // per cent
inline constexpr Message<> LevelFeverPop{"LevelFeverPop", LEVEL};
inline constexpr Message<> LevelStarActive{"LevelStarActive", LEVEL};
inline constexpr Message<int> LevelCardCountText{"LevelCardCountText", LEVEL};

// --- what the player owns
inline constexpr Message<> UpdateResource{"UpdateResource", UI};    // redraws the resource bar
inline constexpr Message<> ResourceChanged{"ResourceChanged", UI};  // a counter has a new value
inline constexpr Message<> ShowExpText{"ShowExpText", UI};
inline constexpr Message<int, int> UpdataShop{"UpdataShop", GLOBAL};  // old and new pebble id
inline constexpr Message<int> LookAtPebble{"LookAtPebble", UI};       // pebble id: shown large
inline constexpr Message<> UpdataAllSkinAndWeapon{"UpdataAllSkinAndWeapon", GLOBAL};
inline constexpr Message<std::string> FavoriteDisplay{"FavoriteDisplay", GLOBAL};  // song name
inline constexpr Message<std::string> UnlockSongUI{"UnlockSongUI", GLOBAL};        // song name
inline constexpr Message<int> UnlockEquipUI{"UnlockEquipUI", GLOBAL};              // pebble id
inline constexpr Message<int> PebbleOpens{"PebbleOpens", GLOBAL};                  // pebble id
inline constexpr Message<int> EquipWeapon{"EquipWeapon", GLOBAL};                  // pebble id

// --- screens and services
inline constexpr Message<> NewDay{"NewDay", GLOBAL};  // midnight has passed, other songs are free
inline constexpr Message<bool> VisualEffects{"VisualEffects", GLOBAL};  // turned on or off
inline constexpr Message<> LanguagleChangeUI{"LanguagleChangeUI", GLOBAL};
inline constexpr Message<bool> SetInsertEquipActive{"SetInsertEquipActive", GLOBAL};
inline constexpr Message<> FirstGoNext{"FirstGoNext", GLOBAL};  // from a result to the next song
inline constexpr Message<> RefreshCardFragmentCount{"RefreshCardFragmentCount", GLOBAL};
inline constexpr Message<> RefreshSettlementSongData{"RefreshSettlementSongData", GLOBAL};
inline constexpr Message<> LightMove{"LightMove", LEVEL};  // colours begin to change
inline constexpr Message<> AuroraChangeColor{"AuroraChangeColor", LEVEL};  // colours are set
inline constexpr Message<> EndLessSpeedBannerMove{"EndLessSpeedBannerMove", LEVEL};  // faster now
// The game itself leads the player outside, to a page or to a question of the system, for
// about so many seconds; 0: not any more.
inline constexpr Message<int> SetAppOpenCooling{"SetAppOpenCooling", GLOBAL};
inline constexpr Message<> AttributionComplete{"AttributionComplete", GLOBAL};
}  // namespace MessageNames

}  // namespace skip
