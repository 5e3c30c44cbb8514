/*
 * Checks how the settings a program declares meet a JSON file that a player may edit. Missing
 * names are added with their defaults, the player's own entries stay, and a file with mistakes is
 * left as it is.
 */
#include <gmock/gmock.h>

#include "engine/TemporaryFolder.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace skip {
namespace {

using testing::HasSubstr;

const std::vector<Setting> kKnown{
    {"developer", false}, {"server", std::string("none")}, {"greeting", std::string("Ahoy")}};

TEST(SettingsTest, MakesTheFileAndAddsWhatIsNew) {
  const TemporaryFolder folder;
  Files files(folder.path);
  EXPECT_EQ(Settings(files, {kKnown[0]}).Flag("developer"), false);
  files.Remove("settings.json");
  // The link leads to a file that does not exist yet, which has to count as having no settings.
  std::filesystem::create_symlink("elsewhere.json", folder / "settings.json");
  EXPECT_EQ(Settings(files, kKnown).Flag("developer"), false);  // there is nothing yet
  files.Write("elsewhere.json", R"({"developer": true, "mine": 1})");
  const Settings settings(files, kKnown);
  EXPECT_EQ(settings.Flag("developer"), true);
  EXPECT_EQ(settings.Text("server"), "none");
  // Read from the target itself, which shows that the additions went through the link and did not
  // replace it.
  const std::string text = *files.ReadText("elsewhere.json");
  EXPECT_THAT(text, HasSubstr(R"("mine": 1)"));
  EXPECT_THAT(text, HasSubstr(R"("greeting": "Ahoy")"));
}

TEST(SettingsTest, LivesWithWhatAPlayerMistyped) {
  const TemporaryFolder folder;
  Files files(folder.path);
  // The first text is sound JSON with values of the wrong kind, the second breaks off. Both leave
  // the flag at its default.
  for (const char* text :
       {R"({"developer": "yes", "greeting": 5, "server": "x"})", R"({"greeting": "",)"}) {
    files.Write("settings.json", text);
    const Settings settings(files, kKnown);
    EXPECT_FALSE(settings.Flag("developer"));
    EXPECT_EQ(files.ReadText("settings.json"), text);
  }
}

}  // namespace
}  // namespace skip
