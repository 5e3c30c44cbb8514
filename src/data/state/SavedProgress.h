#pragma once

#include <vector>

#include "data/tables/PlaceNumbers.h"
#include "shell/FixedKeys.h"
#include "shell/prefs/Saved.h"

namespace skip {

// How far the player has come, and what has happened how often. The screens
// that own a counter raise it and clear it; nothing here clears itself.
class SavedProgress {
 public:
  // --- first times
  Saved<int> NeedTutorial{
      "NeedTutorial", 1, {.write = WriteNeedTutorial}};  // 1 due, 2 running, 0 done
  bool IsNeedTutorial() const { return NeedTutorial == 1; }
  Saved<int> IsNewUser{"IsNewUser", 0};  // 1: the first start was on an earlier day
  SavedDay FirstOpenDate{std::string(SavedKeys::FirstOpenDate), kLongAgo};
  SavedDay OpenDate{std::string(SavedKeys::OpenDate), kLongAgo};
  Saved<int> EventFirstShowAdiSuccess{"EventFirstShowAdiSuccess", 0};
  Saved<int> EventFirstShowAdvSuccess{"EventFirstShowAdvSuccess", 0};
  Saved<int> WelldoneOrNewbiesReward{"WelldoneOrNewbiesReward", 0};
  Saved<bool> isUnLockShop{"isUnLockShop", false};

  // --- songs played, windows shown
  Saved<int> GamePlayNum{"GamePlayNum", 0};
  Saved<int> ShowSettlementWndCount{"ShowSettlementWndCount", 0};
  Saved<int> SettlementTimes{"SettlementTimes", 0};
  Saved<int> SettlementOccurCount{"SettlementOccurCount", 0};
  Saved<int> ShowPlayGameWndNum{"ShowPlayGameWndNum", 0};
  Saved<int> ReplayTime{"ReplayTime", 0};
  Saved<int> GemUnlockTime{"GemUnlockTime", 0};
  Saved<std::string> ChooseSongStyle{"ChooseSongStyle", ""};  // the screen of the last choice
  Saved<int> GetShouldPlaySongID{"GetShouldPlaySongID", 0};   // place in the list of suggestions

  // --- today
  Saved<int> OpenRateUsCount{"OpenRateUsCount", 0};
  Saved<int> DayAchieveThreeStarCount{"DayAchieveThreeStarCount", 0};
  Saved<bool> DaySetEcpm{"DaySetEcpm", false};
  Saved<float> EcpmRevenue{"EcpmRevenue", 0};    // dollars for a thousand adverts
  Saved<int> GameDayofYear{"GameDayofYear", 0};  // when these four were cleared: 2024366
  Saved<int> TodayReviveTimes{"TodayReviveTimes", 0};
  Saved<DateTime> LastReviveTime{"LastReviveTime", kLongAgo};  // when that one was cleared

  // --- revives
  Saved<int> EnterReviveCount{"EnterReviveCount", 0};
  Saved<int> ShowReviveTimes{"ShowReviveTimes", 0};  // in the song that was chosen last
  Saved<int> ShowReviveADi{"ShowReviveADi", 0};
  Saved<int> ReviveRetryNum{"ReviveRetryNum", 0};
  Saved<DateTime> ReviveShowADITime{"ReviveShowADITime", kLongAgo};

  // --- offers
  Saved<int> DailyADICount{"DailyADICount", 0};
  Saved<int> DailyRewardCount{"DailyRewardCount", 0};
  Saved<int> ShowSkinUnlockPanel{"ShowSkinUnlockPanel", 0};
  SavedDay ShowShopDetainmentWndDateTime{"ShowShopDetainmentWndDateTime", kLongAgo};
  SavedDay lastVIPNotShowTime{"lastVIPNotShowTime", kLongAgo};
  SavedDay TodayShowVIPWndBy1DateTime{"TodayShowVIPWndBy1DateTime", kLongAgo};
  Saved<int> IsTodayShowVIPWndBy2{"IsTodayShowVIPWndBy2", 0};

  // --- coming back
  Saved<DateTime> LastPlayTime{"LastPlayTime", kLongAgo};
  SavedDay BackTime{"BackTime", kLongAgo};
  Saved<int> IsBack{"IsBack", 0};
  bool IsBackUser() const { return IsBack > 0; }
  std::vector<int> BackFreeSongList() const;  // those of the three that the catalogue knows
  void SetBackFreeSongList(const std::vector<int>& songIds);

  // --- songs and things
  // Of a song that the catalogue knows; a lost one is replaced by the first of all.
  Saved<int> LastPlaySongId{"LastPlaySongId", 1, {.read = ReadLastSong, .write = WriteLastSong}};
  int mBackgroundId();  // the song that plays behind the menus
  // Takes its place at home when that one was only free or lent, and is closed again.
  Saved<int> LastOwnSongId{"LastOwnSongId", 0};
  Saved<int> sceneId{"sceneId", PlaceNumbers::OpenSea};
  void SetUnlockAndPlayedSongID(int songid);
  int GetUnlockAndPlayedSongID(int songid) const;
  void SetDailySongPlayed(int songid);  // today; it may be free again on another day
  bool DailyFreeSongIsPlayed(int songid) const;
  void SetShopSkinUnlockProgress(int shopid);  // one more advert watched
  int GetShopSKinUnlockProgress(int shopid) const;

  // --- the two songs that are free today
  Saved<int> DailyFreeSongID{"DailyFreeSongID", -1};
  Saved<int> DailyFreeSongID2{"DailyFreeSongID2", -1};
  Saved<int> LastDayDailyFreeSongID{"LastDayDailyFreeSongID", -1};
  Saved<int> LastDayDailyFreeSongID2{"LastDayDailyFreeSongID2", -1};
  SavedDay DailyFreeSongTime{"DailyFreeSongTime", kLongAgo};
  bool isDailyFreeSong(int songid) const;  // one of the two, whoever owns it

  // --- reminders; each read of an index moves it on: 0, 1, 2, 0, …
  Saved<int> DailyPushID{"DailyPushID", 0, {.read = TurnPushId}};
  Saved<int> DailyPushContentID{"DailyPushContentID", 0, {.read = TurnPushContentId}};

 private:
  static std::optional<int> WriteNeedTutorial(int assigned);
  static int ReadLastSong(int stored);
  static std::optional<int> WriteLastSong(int assigned);
  static int TurnPushId(int stored);
  static int TurnPushContentId(int stored);
};

}  // namespace skip
