#pragma once

#include <array>
#include <memory>
#include <vector>

#include "data/Held.h"
#include "shell/prefs/Saved.h"

namespace skip {

class LevelExpData;
class Texture;
struct Column;

// What a new player starts with.
struct AccountRecord {
  std::string Name, AvatarUrl;
  int Vip = 0, Level = 1;
  float Exp = 0;
  int Gem = 0, CostGem = 0, TotalGem = 0;
  int TotalStar = 0, newTotalStar = 0;
  int ResCoin = 0, CostResCoin = 0, TotalResCoin = 0;

  static AccountRecord Read();  // from the package; as above if it is missing or broken
  static const std::vector<Column>& Columns();  // the members of its file
};

// The player's progress and purse. It keeps no rules about spending: screens
// read a value, reckon, and write it back.
class PlayerAccount {
 public:
  PlayerAccount();
  void Init();      // once, when the tables stand
  void BeginDay();  // if it is a new one

 private:
  AccountRecord record = AccountRecord::Read();

 public:
  // --- progress. Stars and crowns count from the last level-up; raising them
  // brings experience, and perhaps the next. What a level leaves over stays.
  Saved<int> Level{"Account.Level", record.Level};
  Saved<float> Exp{"Account.Exp", record.Exp};
  Saved<int> NeedUpExp{"Account.NeedUpExp", -1, {.read = ReadNeedUpExp}};
  Saved<int> TotalStar{
      "Account.TotalStar", record.TotalStar, {.write = CountStars, .written = CheckLevelUp}};
  Saved<int> TotalCrown{
      "Account.TotalCrown", record.TotalStar, {.write = CountCrowns, .written = CheckLevelUp}};
  Saved<int> NewStar{"Account.NewStar", 0};
  Saved<int> newTotalStar{"Account.newTotalStar", record.newTotalStar};
  Saved<int> UpstarLevel{"Account.UpstarLevel", 0};
  // By which songs open.
  int GetUnlockStarOrCrownNum() const { return Level; }
  Held<LevelExpData> expData;  // the row of this level
  float AddExp = 0;            // from the last result, until the bar has shown it

  // --- purse
  Saved<int> Gem{"Account.Gem", record.Gem};
  Saved<int> TotalGem{"Account.TotalGem", record.TotalGem};   // earned by songs, ever
  void EarnGems(int gems) { Gem += gems, TotalGem += gems; }  // a gift raises Gem alone
  Saved<int> CostGem{"Account.CostGem", record.CostGem};
  Saved<int> ResCoin{"Account.ResCoin", record.ResCoin};
  Saved<int> TotalResCoin{"Account.TotalResCoin", record.TotalResCoin};
  Saved<int> CostResCoin{"Account.CostResCoin", record.CostResCoin};

  // --- the player
  Saved<std::string> Name{"Account.Name", record.Name};
  std::shared_ptr<Texture> HightHead;  // the player's picture; may be none
  Saved<int> Vip{"Account.Vip", record.Vip};
  Saved<std::string> FirstOpenGameTime{"Account.FirstOpenGameTime"};
  Saved<int> XJGuide{"Account.XJGuide", 0};  // the first song's hints: 1 running, 2 done

  // --- what is chosen
  // The pebble that is thrown. All that shows it hears of a change: EquipWeapon, UpdataShop.
  Saved<int> SelectedWeaponId{
      "Account.SelectedWeaponId", 4001, {.write = TakeOffPebble, .written = ShowPebble}};
  Saved<int> WornBeforeTrial{"Account.WornBeforeTrial", 4001};  // comes back after a trial
  // Its ZXname goes to an aim; nothing else asks for it.
  Saved<int> SelectedWeaponId2{"Account.SelectedWeaponId2", 4012};
  std::array<int, 2> GetSelectedSkinId() const;  // worn on the body, and as ornament
  void SetSelectedSkinId(int value, int index);
  Saved<int> SelectedKuaiId{"Account.SelectedKuaiId", 5001};  // the road's stones
  int CurrenGun = 0;
  Saved<int> PlayerDir{"Account.PlayerDir", 0};
  Saved<std::string> DIYBgPath{"Account.DIYBgPath"};  // a picture of the player's own
  Saved<bool> UserDIYBg{"Account.UserDIYBg", false};  // it is seen above songs

  // --- results, offers and prizes
  Saved<int> ShowSettlement{"Account.ShowSettlement", 0};
  Saved<int> GoBoundsNum{"Account.GoBoundsNum", 0};  // results today
  SavedDay BoundsTime{"Account.BoundsTime", kLongAgo};
  Saved<int> AdvShow{"Account.AdvShow", 0};
  Saved<int> WeaponPop{"Account.WeaponPop", 0};
  Saved<int> RewardID{"Account.RewardID", 0};

  // --- set by the developer panel
  Saved<int> tsbg{"Account.tsbg", 0};          // 1: no background, no weather
  Saved<int> GM_Guide{"Account.GM_Guide", 0};  // 1: hints on every song

 private:
  static std::optional<int> TakeOffPebble(int next);
  static void ShowPebble(int worn);
  int takenOff = 0;  // the pebble before the last change

  static int ReadNeedUpExp(int stored);
  static std::optional<int> CountStars(int total);
  static std::optional<int> CountCrowns(int total);
  void Earn(int more, float LevelExpData::*each);
  static void CheckLevelUp(int assigned);
};

}  // namespace skip
