#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace skip {

// What the whole game shares and nobody changes: folders, versions, sounds.
struct GameConst {
  static constexpr std::string_view AppVersion = "1.0.0";
  static constexpr std::string_view ResTables = "tables/";  // in the package
  static constexpr std::string_view FILE_VERSION = "version_1";
  static constexpr std::string_view RES_GROUP = "base";
  static constexpr std::string_view RES_GROUP1 = "songs";

  // Advert revenue of one day that counts as a milestone, by group of players:
  // five amounts each, the highest first. Remote settings may replace them.
  static std::map<std::string, std::vector<double>>& AdLTV_OneDay_Top_Dic();

  static constexpr std::string_view Sound_Click = "Sound_Click";
  static constexpr std::string_view Sound_Diamond = "Sound_Diamond";
  static constexpr std::string_view Sound_Count = "Sound_Count";
  static constexpr std::string_view Sound_Miss = "Sound_Miss";
  static constexpr std::string_view Sound_HighestScore = "Sound_HighestScore";
  static constexpr std::string_view Sound_SettlementWhenFailed = "Sound_SettlementWhenFailed";
  static constexpr std::string_view Sound_StarActive = "Sound_StarActive";
  static constexpr std::string_view Sound_Unlock = "Sound_Unlock";
  static constexpr std::string_view Sound_LevelUp = "Sound_LevelUp";
  static constexpr std::string_view Sound_Revive = "Sound_Revive";
  static constexpr std::string_view Sound_Fever = "Sound_Fever";
  static constexpr std::string_view Sound_Firework1 = "Sound_Firework1";
  static constexpr std::string_view Sound_Firework2 = "Sound_Firework2";
  static constexpr std::string_view Sound_Hit = "Sound_Hit";
  static constexpr std::string_view Sound_HitDiamond = "Sound_HitDiamond";
  static constexpr std::string_view Sound_HitStar = "Sound_HitStar";
  static constexpr std::string_view Sound_hitgold1 = "Sound_hitgold1";
};

}  // namespace skip
