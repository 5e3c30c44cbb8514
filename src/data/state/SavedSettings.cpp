/*
 * Supplies the hooks that the settings in the header run when they are read or written, and
 * answers questions about the device. Some hooks keep a stored value and work out a fallback only
 * when there is none; those for subscribers and for the test group override what is stored.
 * Several reach other settings through gameState(), so a change to one setting can alter what
 * another one returns.
 */
#include "data/state/SavedSettings.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/state/GameState.h"
#include "data/tables/ChannelTable.h"
#include "engine/core/Engine.h"
#include "engine/host/Device.h"
#include "shell/GameSettings.h"
#include "shell/core/GameLog.h"
#include "shell/core/Reports.h"
#include "shell/device/SDKManager.h"

namespace skip {

// While SetVlaue is 0 a stored delay does not count: it is overwritten with 0, and 0 is returned.
int SavedSettings::ReadMusicDelay(int stored) {
  if (gameState().SetVlaue != 0) return stored;
  gameState().MusicDelayTime = 0;
  return 0;
}
void SavedSettings::KeepDelay(int) { gameState().SetVlaue = 1; }

// A chosen name is returned without a look at supportedLanguages. The device's languages are tried
// in their own order, and the result is not saved here.
std::string SavedSettings::ChooseLanguage(std::string chosen) {
  if (!chosen.empty()) return chosen;
  const auto& supported = gameState().supportedLanguages;
  for (const std::string& wish : engine().device->Languages()) {
    const std::string language = wish == "Chinese" ? "ChineseSimplified" : wish;
    if (std::ranges::find(supported, language) != supported.end()) return language;
  }
  return "English";
}

std::string SavedSettings::SystemLanguage() const {
  constexpr std::array known{"English",  "Arabic", "ChineseSimplified", "ChineseTraditional",
                             "French",   "German", "Indonesian",        "Italian",
                             "Japanese", "Korean", "Portuguese",        "Russian",
                             "Spanish",  "Thai",   "Vietnamese"};
  const std::string language = Language;
  return std::find(known.begin(), known.end(), language) != known.end() ? language : "English";
}

// Below 6 GB the fraction is cut: 3800 MB is 3.71 and gives 3, while 512 MB is raised to 1. From 6
// to below 8 the level is 6, from 8 on it is 8; 7 never comes out.
int SavedSettings::DeviceLevel() {
  const float gigabytes = static_cast<float>(engine().device->MemoryMb()) / 1024;
  return gigabytes < 6 ? std::clamp(static_cast<int>(gigabytes), 1, 5) : gigabytes < 8 ? 6 : 8;
}

float SavedSettings::GetMemoryLevel() {
  return std::trunc(static_cast<float>(engine().device->MemoryMb()) / 1024 * 10) / 10;
}

bool SavedSettings::GetIsLowerBy3G() {
  Reports::Event(AnalyticsEventId::RAM, {{"memory", NumberText(GetMemoryLevel()) + "G"}});
  return GetMemoryLevel() <= 3;
}

// The key itself is looked up because the default, true, cannot be told from a stored true.
bool SavedSettings::ReadLowLevel(bool stored) {
  return SecurePrefs::HasKey("IsLowLevel") ? stored : DeviceLevel() <= 3;
}

bool SavedSettings::GetIsPadByPlatform() {
  const float dots = engine().device->DotsPerInch();
  const auto width = static_cast<float>(engine().Width());
  const auto height = static_cast<float>(engine().Height());
  // Pixels of the diagonal over dots per inch give inches: 1600 by 1200 at 250 dots is 8, a pad.
  // Unknown dots (0) mean no pad.
  return dots > 0 && std::hypot(width, height) / dots >= 7;
}
int SavedSettings::ReadPad(int stored) { return stored != -1 ? stored == 1 : GetIsPadByPlatform(); }

int SavedSettings::GetProcessorFrequency() { return engine().device->ProcessorMhz(); }

std::string SavedSettings::GetISOCountryCode() { return engine().device->Country(); }

std::string SavedSettings::GetSimCountryCode() {
  return SDKManager::Instance().CurrentActivity().SimCountry();
}

std::string SavedSettings::ReadInstallChannel(std::string stored) {
  return stored.empty() ? gameSettings().Text(SettingNames::InstallChannel) : stored;
}

std::string SavedSettings::ReadChannel(std::string) {
  return ChannelTable::Instance().GetChannel();
}

std::string SavedSettings::ReadPopGroup(std::string stored) {
  if (!stored.empty()) return stored;
  const std::string group = engine().random.Between(1, 99) < 51 ? "pop" : "still";
  gameState().AKPop = group;
  GameLog::Debug("Pop group: {0}", group);
  return group;
}

// Nothing is written, so the stored value shows again once IsVIP is no longer 1.
int SavedSettings::OrSubscriber(int stored) { return gameState().IsVIP == 1 ? 1 : stored; }
float SavedSettings::ReadGemRate(float stored) { return gameState().IsVIP == 1 ? 1.5f : stored; }

}  // namespace skip
