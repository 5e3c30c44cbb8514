#pragma once

#include <string>
#include <string_view>

#include "engine/core/Messages.h"
#include "engine/render/Texture.h"

namespace skip {

class Animator;
class Object;

// An event of the bus: a message whose filter is the group of scenes in which it is heard.
// The same name in another group, or in none, is another event.
template <class... Values>
using Event = Message<Values...>;

// Every event of the game with its group and what it carries. Publishers and
// handlers name the constant and nothing else.
namespace EventNames {
inline constexpr std::string_view InGame = "InGame";  // while a song is on
inline constexpr std::string_view InHome = "InHome";
inline constexpr std::string_view GROUP_test = "GROUP_test";

// --- the run
inline constexpr Event<float> GameOver{"GameOver", InGame};   // seconds until the result
inline constexpr Event<> restoration{"restoration", InGame};  // back to the start of the road
inline constexpr Event<float> JumpTime{"JumpTime", InGame};   // seconds of the hop that began
inline constexpr Event<float> Accent{"Accent"};               // lane of the accented note
inline constexpr Event<bool> HitBPMLine{"HitBPMLine"};
inline constexpr Event<> GamePos{"GamePos"};  // the place in the flow of play changed
inline constexpr Event<int> UpdateScore{"UpdateScore", InGame};
inline constexpr Event<int> BonusDisplay{"BonusDisplay", InGame};

// --- the scene around it
inline constexpr Event<int> Shake{"Shake", InGame};  // 1
inline constexpr Event<> ShakeWangge{"ShakeWangge", InGame};
inline constexpr Event<int> ChangeWeather{"ChangeWeather", InGame};  // colour index
inline constexpr Event<SpriteRef, int> ChangeBg{"ChangeBg", InGame};
inline constexpr Event<float> ChangeAnima{"ChangeAnima"};  // new speed
inline constexpr Event<int> ChangeColor{"ChangeColor"};    // colour index
inline constexpr Event<> InitSceneColor{"InitSceneColor"};
inline constexpr Event<> ResetAmount{"ResetAmount", InGame};
inline constexpr Event<std::string> DogAnimator{"DogAnimator", InGame};  // trigger

// --- what the player holds
inline constexpr Event<std::string> PlayerAnimator{"PlayerAnimator", InGame};  // trigger
inline constexpr Event<Ref<Object>> RefZhunXing{"RefZhunXing", InGame};
inline constexpr Event<Ref<Object>> RefDogPos{"RefDogPos", InGame};
inline constexpr Event<Ref<Object>> RefPrefectText{"RefPrefectText", InGame};
inline constexpr Event<> GoPlayFireEffect{"GoPlayFireEffect", InGame};
inline constexpr Event<int> ChangeGun{"ChangeGun", InGame};
inline constexpr Event<float> AutoSetPos{"AutoSetPos", InGame};
inline constexpr Event<Ref<Animator>, int> FindGunAnimator{"FindGunAnimator", InGame};
inline constexpr Event<> ChangeGunPosDir{"ChangeGunPosDir", InGame};
inline constexpr Event<SpriteRef> ChangeZhunxing{"ChangeZhunxing", InGame};

// --- home
inline constexpr Event<int> LevelUpTryPlay{"LevelUpTryPlay", InHome};  // song id

// --- for trying out the bus itself
inline constexpr Event<> GROUP_GUIDE{"GROUP_GUIDE", GROUP_test};
inline constexpr Event<std::string> GROUP_test2{"GROUP_test2", GROUP_test};
}  // namespace EventNames

// Events that are told apart by number; their handlers get the list as it was published.
enum class LogicEventId { NONE = 0, TestEvent = 1, ShowBonus = 2 };

}  // namespace skip
