#include "engine/host/DesktopDevice.h"

#include <SDL2/SDL.h>
#include <fcntl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unicode/localematcher.h>
#include <unicode/uloc.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <utility>

#include "engine/audio/MusicEndings.h"
#include "engine/host/Host.h"

namespace skip {

namespace {

// Where the player lives and what the player reads may be two things: `LANG=de_DE LANGUAGE=en`.
std::string Locale() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(name); value && *value)
      return std::string(value, std::strcspn(value, ".@"));
  return {};
}

// All that the player reads, as locales with colons between them: "pt_BR:es".
std::string Wishes() {
  const std::string locale = Locale();
  if (locale == "C" || locale == "POSIX") return {};
  const char* wishes = std::getenv("LANGUAGE");
  return wishes && *wishes && !locale.empty() ? wishes : locale;
}

// The one of these names whose locale is the closest: "nb_NO" is "no", and "pt_AO" rather "pt"
// than "pt_BR". None when there is only another language that many readers know, too.
std::string ClosestOf(const std::map<std::string, std::string>& names, const std::string& locale) {
  UErrorCode error = U_ZERO_ERROR;
  icu::LocaleMatcher::Builder builder;
  for (const auto& [known, name] : names) builder.addSupportedLocale(icu::Locale(known.c_str()));
  const icu::LocaleMatcher matcher =
      builder.setNoDefaultLocale().setMaxDistance("pt_BR", "pt_PT").build(error);
  const int found =
      matcher.getBestMatchResult(icu::Locale(locale.c_str()), error).getSupportedIndex();
  return U_FAILURE(error) || found < 0 ? "" : std::next(names.begin(), found)->second;
}

// "pt_BR" is Portuguese; nothing for a locale that is none.
std::string LanguageOf(const std::string& locale) {
  // "zh_TW" becomes "zh_Hant_TW": the two ways to write Chinese are languages of their own here.
  char likely[ULOC_FULLNAME_CAPACITY] = {}, script[ULOC_SCRIPT_CAPACITY] = {};
  UErrorCode error = U_ZERO_ERROR;
  uloc_addLikelySubtags(locale.c_str(), likely, sizeof likely, &error);
  uloc_getScript(likely, script, sizeof script, &error);
  if (locale.starts_with("zh"))
    return std::string(script) == "Hant" ? "ChineseTraditional" : "ChineseSimplified";

  char16_t name[64] = {};
  const int length = uloc_getDisplayLanguage(locale.c_str(), "en", name, 64, &error);
  const std::string text(name, name + std::clamp(length, 0, 64));
  // ICU answers a code that it does not know with the code itself.
  const bool known =
      U_SUCCESS(error) && !locale.empty() && !text.empty() && text[0] >= 'A' && text[0] <= 'Z';
  return known ? text : "";
}

bool IsConnected() {
  ifaddrs* list = nullptr;
  if (::getifaddrs(&list) != 0) return true;  // nobody knows, so let requests find out
  const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> interfaces(list, ::freeifaddrs);
  for (const ifaddrs* at = list; at; at = at->ifa_next)
    if ((at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK) && at->ifa_addr &&
        (at->ifa_addr->sa_family == AF_INET || at->ifa_addr->sa_family == AF_INET6))
      return true;
  return false;
}

// Both kinds of desktop bring a program for it. Nothing of the player's gets into the command.
const std::string& PickerCommand() {
  static const std::string command = [] {
    std::string kinds;
    for (const MusicEnding& ending : kMusicEndings) {
      std::string capitals = ending.name;  // the dialog would hide SONG.MP3
      std::ranges::transform(capitals, capitals.begin(), ::toupper);
      kinds.append(kinds.empty() ? "*" : " *").append(ending.name).append(" *").append(capitals);
    }
    const std::string label = "MP3, M4A, Ogg, FLAC, WAV";  // all of them would fill the dialog
    const char* folders = std::getenv("PATH");
    std::istringstream list(folders ? folders : "");
    const std::pair<const char*, std::string> pickers[] = {
        {"zenity", " --file-selection --file-filter='" + label + " | " + kinds + "' 2>/dev/null"},
        {"kdialog", " --getopenfilename ~ '" + label + " (" + kinds + ")' 2>/dev/null"}};
    for (std::string folder; std::getline(list, folder, ':');)
      for (const auto& [name, arguments] : pickers)
        if (::access((folder + "/" + name).c_str(), X_OK) == 0)
          return std::string("echo $$; exec ") + name + arguments;  // first, who it is
    return std::string();
  }();
  return command;
}

}  // namespace

int DesktopDevice::MemoryMb() const { return SDL_GetSystemRAM(); }

int DesktopDevice::ProcessorMhz() const {
  int kilohertz = 0;
  std::ifstream("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") >> kilohertz;
  return kilohertz / 1000;
}

std::string DesktopDevice::Model() const {
  std::string model;
  std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), model);
  return model.empty() ? "Desktop" : model;
}

std::vector<std::string> DesktopDevice::Languages() const {
  std::vector<std::string> languages;
  std::istringstream wishes(Wishes());
  for (std::string wish; std::getline(wishes, wish, ':');) {
    wish.resize(std::min(wish.find_first_of(".@"), wish.size()));
    std::string name = ClosestOf(languageNames, wish);
    if (name.empty()) name = LanguageOf(wish);
    if (!name.empty()) languages.push_back(std::move(name));
  }
  if (languages.empty()) languages.emplace_back("English");
  return languages;
}

std::string DesktopDevice::Country() const {
  char country[ULOC_COUNTRY_CAPACITY] = {};
  UErrorCode error = U_ZERO_ERROR;
  uloc_getCountry(Locale().c_str(), country, sizeof country, &error);
  return U_SUCCESS(error) ? country : "";
}

std::chrono::seconds DesktopDevice::LocalOffset() const {
  ::tzset();  // the desktop may have gone to another zone
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  ::localtime_r(&now, &local);
  return std::chrono::seconds(local.tm_gmtoff);
}

float DesktopDevice::DotsPerInch() const {
  float dots = 0;
  return SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0 ? dots : 0;
}

bool DesktopDevice::NetworkReachable() const {
  // Screens ask in every frame; cables are pulled more rarely.
  using Clock = std::chrono::steady_clock;
  static Clock::time_point askedAt;
  static bool connected = false;
  const Clock::time_point now = Clock::now();
  if (askedAt == Clock::time_point() || now - askedAt > std::chrono::seconds(2)) {
    connected = IsConnected();
    askedAt = now;
  }
  return connected;
}

void DesktopDevice::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

bool DesktopDevice::OpenAddress(const std::string& url) {
  const bool web = url.starts_with("https://") || url.starts_with("http://");
  const bool clean =
      std::all_of(url.begin(), url.end(), [](unsigned char c) { return c > 0x20 && c != 0x7F; });
  return web && clean && SDL_OpenURL(url.c_str()) == 0;
}

std::string DesktopDevice::UserPicture() const {
  const char* home = std::getenv("HOME");
  return home ? std::string(home) + "/.face" : "";
}

std::string DesktopDevice::MusicFolder() const {
  const char* homeFolder = std::getenv("HOME");
  const std::string home = homeFolder ? homeFolder : "";
  const char* configFolder = std::getenv("XDG_CONFIG_HOME");
  // The desktop's own list of folders: XDG_MUSIC_DIR="$HOME/Musik"
  std::ifstream list((configFolder && *configFolder ? configFolder : home + "/.config") +
                     std::string("/user-dirs.dirs"));
  const std::string entry = "XDG_MUSIC_DIR=\"", variable = "$HOME";
  for (std::string line; std::getline(list, line);) {
    if (!line.starts_with(entry) || !line.ends_with('"')) continue;
    std::string path = line.substr(entry.size(), line.size() - entry.size() - 1);
    if (path.size() > 1 && path.ends_with('/')) path.pop_back();  // "$HOME/": there is none
    return path.starts_with(variable) ? home + path.substr(variable.size()) : path;
  }
  return home + "/Music";
}

// Nobody would hear what is chosen now.
DesktopDevice::~DesktopDevice() {
  if (picker && dialog > 0) ::kill(dialog, SIGTERM);
}

bool DesktopDevice::HasMusicPicker() const { return !PickerCommand().empty(); }

void DesktopDevice::PickMusic() {
  if (picker || !HasMusicPicker()) return;
  picker = ::popen(PickerCommand().c_str(), "r");
  picked.clear();
  if (!picker) return;
  if (std::fscanf(picker, "%d", &dialog) != 1) dialog = 0;
  ::fcntl(::fileno(picker), F_SETFL, O_NONBLOCK);
}

std::string DesktopDevice::PickedMusic() {
  if (!picker) return {};
  char piece[256];
  ssize_t count = 0;
  while ((count = ::read(::fileno(picker), piece, sizeof piece)) > 0)
    picked.append(piece, static_cast<std::size_t>(count));
  if (count < 0) return {};  // it is still open
  ::pclose(std::exchange(picker, nullptr));
  return picked.substr(0, picked.find('\n'));
}

std::unique_ptr<HostActivity> DesktopDevice::Activity() const {
  const std::string own = Host::PlayerFolder();  // "applications" lies beside it
  return std::make_unique<HostActivity>(
      own.empty() ? "" : std::filesystem::path(own).parent_path() / "applications");
}

}  // namespace skip
