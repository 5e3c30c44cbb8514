#pragma once

#include "shell/prefs/Saved.h"

namespace skip {

// What the player has set, what the game has found out about the machine, and
// what has been bought. Flags kept as int are 1 for yes.
class SavedSettings {
 public:
  // --- chosen by the player
  Saved<int> IsSoundOn{"IsSoundOn", 1};
  Saved<int> IsMusicOn{"IsMusicOn", 1};
  Saved<int> IsVibrate{"IsVibrate", 1};
  Saved<int> IsHitSoundOn{"IsHitSoundOn", 1};
  Saved<int> MusicDelayTime{"MusicDelayTime", 0, {.read = ReadMusicDelay, .written = KeepDelay}};
  Saved<int> SetVlaue{"SetVlaue", 0};  // the delay (milliseconds) is this machine's own
  // A fall trembles as often as the second goes into the first.
  Saved<float> VibrateTotalTime{"VibrateTotalTime", 0.015f};
  Saved<float> VibrateIntervalTime{"VibrateIntervalTime", 0.0025f};
  // English name of the language on screen; until one is chosen, the first of the
  // machine's that the game speaks, else English.
  Saved<std::string> Language{"Language", "", {.read = ChooseLanguage}};
  std::string SystemLanguage() const;  // the same, or English for a name that is none
  Saved<int> SelectedTheme{"SelectedTheme", 0};
  Saved<int> DebugLevel{"DebugLevel", 0};  // of the log; 0: as the game ships

  // --- the machine
  Saved<int> PhoneLevel{"PhoneLevel", 4};
  // Fewer effects. Until the player has chosen, small machines have them off.
  Saved<bool> IsLowLevel{"IsLowLevel", true, {.read = ReadLowLevel}};
  Saved<int> isPad{"isPad", -1, {.read = ReadPad}};
  static int DeviceLevel();       // 1 to 8, by memory
  static float GetMemoryLevel();  // gigabytes, one decimal, cut
  static bool GetIsLowerBy3G();   // also tells the statistics
  static bool GetIsPadByPlatform();
  static int GetProcessorFrequency();      // MHz
  static std::string GetISOCountryCode();  // of the system's region; empty: not known
  static std::string GetSimCountryCode();  // of a phone's card

  // --- who and where
  Saved<std::string> InstallChannel{"InstallChannel", "", {.read = ReadInstallChannel}};
  Saved<std::string> CountryCodeByIp{"CountryCodeByIp"};
  // The test group: drawn once, kept by the channel table.
  Saved<std::string> OtherChannel{"OtherChannel", "", {.read = ReadChannel}};
  Saved<std::string> AKPop{"AKPop", "", {.read = ReadPopGroup}};
  Saved<std::string> ReloadSongDataTableName{"ReloadSongDataTableName", "SongData"};
  Saved<bool> UseReloadSongDataTable{"UseReloadSongDataTable", false};

  // --- bought; a subscriber has all of it
  Saved<int> IsVIP{"IsVIP", 0};  // for an evening
  Saved<int> hasRemoveAds{"hasRemoveAds", 0, {.read = OrSubscriber}};
  Saved<int> hasUnlockAllSongs{"hasUnlockAllSongs", 0, {.read = OrSubscriber}};
  Saved<int> hasUnlockAllItems{"hasUnlockAllItems", 0, {.read = OrSubscriber}};
  Saved<int> hasInifRes{"hasInifRes", 0, {.read = OrSubscriber}};
  Saved<float> hasGetDiamonds{"hasGetDiamonds", 1, {.read = ReadGemRate}};  // times all gems won
  Saved<bool> ShopVipRedPoint{"ShopVipRedPoint", false};

  // --- as the remote settings left them
  const Saved<int> ShowIntsAdNeedTime{"Remote.Ad_Show_PlayTime", 0};
  const Saved<int> ShowIntsAdNeedPlayCount{"Remote.Ad_Show_PlayCount", 0};
  const Saved<int> ShowAdOnSwitchTab{"Remote.Ad_Show_SwitchTab", 0};
  const Saved<int> ShowAdOnBackMain{"Remote.Ad_Show_BackMain", 0};
  const Saved<int> FirstGameShowIntsAdNeedPlayCount{"Remote.Ad_Show_FirstAdiCount", 0};
  const Saved<int> GetBannerAdShow{"Remote.BannerAdShow", 1};
  const Saved<bool> IsXmasTripleSnowflakesget{"Remote.Xmas_Triple_Snowflake", false};

 private:
  static int ReadMusicDelay(int stored);
  static void KeepDelay(int assigned);
  static std::string ChooseLanguage(std::string chosen);
  static bool ReadLowLevel(bool stored);
  static int ReadPad(int stored);
  static std::string ReadInstallChannel(std::string stored);
  static std::string ReadChannel(std::string stored);
  static std::string ReadPopGroup(std::string stored);
  static int OrSubscriber(int stored);
  static float ReadGemRate(float stored);
};

}  // namespace skip
