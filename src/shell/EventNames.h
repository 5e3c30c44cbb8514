#pragma once

#include <string_view>

namespace skip {

// An event of the bus: its name, and the group of scenes in which it is heard.
// The same name in another group, or in none, is another event.
struct Event {
  std::string_view name, group = {};
  bool operator==(const Event&) const = default;
};

// Every event of the game with its group and what it carries. Publishers and
// handlers name the constant and nothing else.
namespace EventNames {
inline constexpr std::string_view InGame = "InGame";  // while a song is on
inline constexpr std::string_view InHome = "InHome";
inline constexpr std::string_view GROUP_test = "GROUP_test";

// --- the run
inline constexpr Event GameOver{"GameOver", InGame};        // float: seconds until the result
inline constexpr Event restoration{"restoration", InGame};  // the song is played again
inline constexpr Event JumpTime{"JumpTime", InGame};        // float: seconds of the hop that began
inline constexpr Event Accent{"Accent"};                    // float: lane of the accented note
inline constexpr Event HitBPMLine{"HitBPMLine"};            // bool
inline constexpr Event GamePos{"GamePos"};                  // the place in the flow of play changed
inline constexpr Event UpdateScore{"UpdateScore", InGame};  // int
inline constexpr Event BonusDisplay{"BonusDisplay", InGame};  // int

// --- the scene around it
inline constexpr Event Shake{"Shake", InGame};  // int: 1
inline constexpr Event ShakeWangge{"ShakeWangge", InGame};
inline constexpr Event ChangeWeather{"ChangeWeather", InGame};  // int: colour index
inline constexpr Event ChangeBg{"ChangeBg", InGame};            // sprite, int
inline constexpr Event ChangeAnima{"ChangeAnima"};              // float: new speed
inline constexpr Event ChangeColor{"ChangeColor"};              // int: colour index
inline constexpr Event InitSceneColor{"InitSceneColor"};
inline constexpr Event ResetAmount{"ResetAmount", InGame};
inline constexpr Event DogAnimator{"DogAnimator", InGame};  // text: trigger

// --- what the player holds
inline constexpr Event PlayerAnimator{"PlayerAnimator", InGame};  // text: trigger
inline constexpr Event RefZhunXing{"RefZhunXing", InGame};        // object
inline constexpr Event RefDogPos{"RefDogPos", InGame};            // object
inline constexpr Event RefPrefectText{"RefPrefectText", InGame};  // object
inline constexpr Event GoPlayFireEffect{"GoPlayFireEffect", InGame};
inline constexpr Event ChangeGun{"ChangeGun", InGame};              // int
inline constexpr Event AutoSetPos{"AutoSetPos", InGame};            // float
inline constexpr Event FindGunAnimator{"FindGunAnimator", InGame};  // animator, int
inline constexpr Event ChangeGunPosDir{"ChangeGunPosDir", InGame};
inline constexpr Event ChangeZhunxing{"ChangeZhunxing", InGame};  // sprite

// --- home
inline constexpr Event LevelUpTryPlay{"LevelUpTryPlay", InHome};  // int: song id

// --- named for later use; nothing publishes them yet
inline constexpr Event UpdateHp{"UpdateHp", InGame};
inline constexpr Event OnActivePressedPanel{"OnActivePressedPanel", InGame};
inline constexpr Event PlayeGunAudio{"PlayeGunAudio", InGame};
inline constexpr Event ShowAddExpText{"ShowAddExpText", InGame};
inline constexpr Event SetCoinNum{"SetCoinNum", InGame};
inline constexpr Event NewTrail{"NewTrail", InGame};
inline constexpr Event ResetPointMat{"ResetPointMat", InGame};

// --- for trying out the bus itself
inline constexpr Event GROUP_GUIDE{"GROUP_GUIDE", GROUP_test};
inline constexpr Event GROUP_test2{"GROUP_test2", GROUP_test};  // text
}  // namespace EventNames

// Events that are told apart by number; their handlers get the list as it was published.
enum class LogicEventId { NONE = 0, TestEvent = 1, ShowBonus = 2 };

}  // namespace skip
