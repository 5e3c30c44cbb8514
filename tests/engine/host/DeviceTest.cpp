/*
 * Checks what the desktop device learns from its surroundings by changing them: locale variables,
 * the time zone and the desktop's file of user folders. It also checks which addresses are refused
 * and what the menu entry holds. The environment belongs to the whole process, so what one test
 * sets stays for the next unless it is cleared.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>
#include <map>

#include "engine/TemporaryFolder.h"
#include "engine/host/DesktopDevice.h"

namespace skip {
namespace {

using testing::ElementsAre;
using Names = std::vector<std::string>;

TEST(DeviceTest, NamesTheSystemLanguageInEnglish) {
  const struct {
    const char *locale, *language, *country;
  } cases[] = {{"de_AT.UTF-8", "German", "AT"},
               {"zh_TW.UTF-8", "ChineseTraditional", "TW"},
               {"zh_CN.UTF-8", "ChineseSimplified", "CN"},
               {"id_ID", "Indonesian", "ID"},
               {"C", "English", ""},
               {"C.UTF-8", "English", ""},
               {"", "English", ""}};
  // Each of these can overrule LANG, which is to decide alone here.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANGUAGE"}) ::unsetenv(name);
  // Chinese is told apart by its country, TW or CN. "C" and an empty locale count as English
  // without a country.
  for (const auto& [locale, language, country] : cases) {
    ::setenv("LANG", locale, 1);
    EXPECT_THAT(DesktopDevice().Languages(), ElementsAre(language)) << locale;
    EXPECT_EQ(DesktopDevice().Country(), country) << locale;
  }
}

TEST(DeviceTest, CallsALanguageAsTheGameDoes) {
  DesktopDevice device;
  // The keys are a language or a language with its country, and the values are the game's own
  // names for them.
  device.languageNames = {{"bn", "Bengali"},          {"no", "Norwegian"},
                          {"pt", "Portuguese"},       {"pt_BR", "Brazilian"},
                          {"ru", "Russian"},          {"zh", "ChineseSimplified"},
                          {"zh_TW", "TaiwanChinese"}, {"zh_HK", "HongKongChinese"}};
  // The fuller key wins: pt_BR has its own entry, while pt_PT falls back to pt and zh_SG to zh.
  // Norwegian's nb is found under no. Ukrainian has no entry and keeps its usual English name.
  const std::pair<const char*, const char*> cases[] = {
      {"nb_NO.UTF-8", "Norwegian"}, {"bn_BD", "Bengali"},         {"pt_BR", "Brazilian"},
      {"pt_PT", "Portuguese"},      {"zh_HK", "HongKongChinese"}, {"zh_SG", "ChineseSimplified"},
      {"uk_UA", "Ukrainian"},       {"en_GB", "English"}};
  for (const auto& [locale, language] : cases) {
    ::setenv("LANG", locale, 1);
    EXPECT_THAT(device.Languages(), ElementsAre(language)) << locale;
  }
}

TEST(DeviceTest, AsksForTheLanguageWhereOtherProgramsDo) {
  const struct {
    const char *all, *messages, *lang, *wishes;
    Names languages;
    const char* country;
  } cases[] = {{"", "", "de_DE.UTF-8", "fr:en", {"French", "English"}, "DE"},
               {"", "fr_CH.UTF-8", "de_DE.UTF-8", "", {"French"}, "CH"},
               {"es_MX@euro", "fr_CH", "de_DE", "", {"Spanish"}, "MX"},
               {"", "", "sv_SE", "sv:xx::zh_HK", {"Swedish", "ChineseTraditional"}, "SE"},
               {"C", "", "de_DE.UTF-8", "fr", {"English"}, ""}};
  // LC_ALL goes before LC_MESSAGES and that before LANG, and an empty one counts as not set.
  // LANGUAGE changes the languages but not the country: de_DE with "fr:en" gives French and
  // English, yet DE. In "sv:xx::zh_HK" the unknown and the empty wish drop out, and under "C" the
  // wishes do not count.
  for (const auto& [all, messages, lang, wishes, languages, country] : cases) {
    ::setenv("LC_ALL", all, 1);
    ::setenv("LC_MESSAGES", messages, 1);
    ::setenv("LANG", lang, 1);
    ::setenv("LANGUAGE", wishes, 1);
    EXPECT_EQ(DesktopDevice().Languages(), languages) << lang;
    EXPECT_EQ(DesktopDevice().Country(), country) << lang;
  }
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANGUAGE"}) ::unsetenv(name);
}

TEST(DeviceTest, FollowsTheClocksToAnotherZone) {
  // TZ counts the hours to the west, so "LAKE-2" lies two hours ahead of UTC and the sign turns
  // round.
  for (const auto& [zone, hours] : {std::pair{"LAKE-2", 2}, {"LAKE+5", -5}}) {
    ::setenv("TZ", zone, 1);
    EXPECT_EQ(DesktopDevice().LocalOffset(), std::chrono::hours(hours));
  }
  ::unsetenv("TZ");
}

// The last two addresses begin like web addresses and are refused for the blank and the line break
// in them.
TEST(DeviceTest, OpensWebAddressesOnly) {
  // Nothing of these may reach the system's opener.
  for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "--help", "",
                              "https://example.org/ --x", "http://a\nb"})
    EXPECT_FALSE(DesktopDevice().OpenAddress(address)) << address;
}

TEST(DeviceTest, FindsTheMusicFolderThatTheDesktopNames) {
  const TemporaryFolder home;
  ::setenv("HOME", home.path.c_str(), 1);
  ::setenv("XDG_CONFIG_HOME", home.path.c_str(), 1);
  // Without a user-dirs.dirs file the answer is "Music" in the home folder. Once the file names
  // another, that one counts, with $HOME filled in.
  EXPECT_EQ(DesktopDevice().MusicFolder(), home / "Music");
  std::ofstream(home / "user-dirs.dirs") << "# comment\nXDG_MUSIC_DIR=\"$HOME/Musik\"\n";
  EXPECT_EQ(DesktopDevice().MusicFolder(), home / "Musik");
}

TEST(HostActivityTest, TheShortcutIsOneEntryWhateverItsTextsHold) {
  const TemporaryFolder menu;
  HostActivity desktop(menu.path);
  EXPECT_FALSE(desktop.HasShortcut());
  // Written as it is, the line break would begin a second Exec line in the entry.
  desktop.SetChannel("C:\\lake\nExec=rm");
  ASSERT_TRUE(desktop.CreateShortcut());
  EXPECT_TRUE(desktop.HasShortcut());

  std::ifstream file(menu / "skipstone.desktop");
  std::map<std::string, std::string> entry;
  // Files each line under the name before its "=". A name that comes twice makes emplace fail, and
  // with it the test.
  for (std::string line; std::getline(file, line);)
    EXPECT_TRUE(entry.emplace(line.substr(0, line.find('=')), line).second) << line;
  // The backslash is doubled and the line break becomes \n, so the whole text stays on one line.
  EXPECT_EQ(entry["X-Skipstone-Channel"], R"(X-Skipstone-Channel=C:\\lake\nExec=rm)");
  EXPECT_FALSE(entry["Comment[de]"].empty());
  EXPECT_TRUE(entry["Exec"].ends_with("/bin/skipstone\"")) << entry["Exec"];
  EXPECT_FALSE(HostActivity().CreateShortcut());
}

}  // namespace
}  // namespace skip
