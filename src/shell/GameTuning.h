#pragma once

#include <cstdint>
#include <string_view>

namespace skip {

// The numbers that make a song feel right. Those that never change are
// constants, GameTuning::HitPrefectScore; those that buffs, songs and the
// developer panel change belong to the run, gameTuning().AddGoldGetRate.
struct GameTuning {
  // --- prize cards: a roll of 1 to 100 up to `bluepercent` is an ordinary card,
  // up to `purplepercent` more a better one, the rest the best
  static constexpr int bluepercent = 50, purplepercent = 35, orangepercent = 15;
  static constexpr int blue_diamoncount = 100, purple_diamoncount = 200, orange_diamoncount = 500;

  // --- points
  static constexpr int HitPrefectScore = 150;
  static constexpr int HitGoodScore = 50;
  static constexpr int HitStarScore = 500;
  static constexpr int LongPress_Score = 5;  // for every 0.1 s
  static constexpr int Boss_Score = 10;
  float AddGoldGetRate = 1;
  float AddScoreGetRate = 1;

  // --- lives and fever
  static constexpr int Fever_Need_Perfect_Num = 30;
  float Fever_Time = 10;
  int reviveLifeNum = 3;
  bool isNeedShowHpBar = true;

  // --- where a landing is perfect
  static constexpr float BuffData_Amplify = 1000;  // the tables' per-mille numbers
  static constexpr float Note_Perfect_Disctance = 1.5f;
  float ZhunXingScale = 1;
  float perfectAreaSizeRate = 1;  // of the middle of every stone

  // --- screens
  static constexpr float Width = 1080, Height = 1920;  // all layouts are drawn for this size
  static constexpr float UI_Fade_Time = 0.5f;
  int currentTab = -1;  // of the song browser when it was left; -1: none
  float contentPosition = 0;
  int currentTheme = 0;

  // --- vibration, milliseconds; a double one waits in between
  static constexpr float Double_Click_Vibrate_WaitTime = 0.1f;  // seconds
  std::int64_t Vibrate_Time_Weak = 15;
  std::int64_t Vibrate_Time_Fierce = 45;

  // --- gifts for beginners
  static constexpr int Welldone_Reward_Weapon_Id = 4005, Welldone_Reward_Song_Id = 1004;
  static constexpr int Welldone_Reward_Diamond_Num = 10;
  static constexpr int Newbies_Reward_Weapon_Id = 4005, Newbies_Reward_Song_Id = 1004;
  static constexpr int Newbies_Reward_ReviveCoin_Num = 2;

  static constexpr std::string_view Rank_String_Android = "evening_at_the_lake";
  static constexpr std::string_view dataDirPath = "saved/";  // in the player's folder
};

GameTuning& gameTuning();

// Templates that stand on the road, in the folder "song".
namespace SceneObjectNames {
inline constexpr std::string_view SceneObj_CheckPoint_Thai = "CheckPoint_Thai";
inline constexpr std::string_view SceneObj_CheckPoint = "CheckPoint";
inline constexpr std::string_view SceneObj_Bomb = "Bomb";
inline constexpr std::string_view SceneObj_Boss = "BossHurtAni";
}  // namespace SceneObjectNames

}  // namespace skip
