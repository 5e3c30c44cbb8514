/*
 * Checks the program that looks through the game's content for faults before the game meets them.
 * Each test writes a small content folder with faults in it, runs one check through Said and
 * compares the complaints, which name file and line. Files that are in order are mixed in, so that
 * a check which complains too much fails as well.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "Content.h"
#include "JsonCheck.h"
#include "PlaceCheck.h"
#include "TableCheck.h"
#include "TextCheck.h"
#include "engine/TemporaryFolder.h"

namespace skip::check {
namespace {

using testing::AllOf, testing::HasSubstr, testing::StartsWith;

// What is said of the files, one line for each fault, without the folder.
class ContentCheckTest : public testing::Test {
 protected:
  // Opens the content afresh, so a test writes its files first. What the check prints to the error
  // stream is caught and returned.
  template <class Check>
  std::string Said(Check check) const {
    Content content(folder / "content");
    testing::internal::CaptureStderr();
    check(content);
    std::string said = testing::internal::GetCapturedStderr();
    // Cuts the folder's path and the slash after it wherever they occur, as the name of a
    // temporary folder cannot be foreseen.
    for (std::size_t at; (at = said.find(folder.path + "/")) != said.npos;)
      said.erase(at, folder.path.size() + 1);
    return said;
  }
  TemporaryFolder folder;
};

TEST_F(ContentCheckTest, NamesTheLineThatTheGameCannotRead) {
  const struct {
    std::string file, text;
    int line;  // 0: nothing is wrong
  } cases[] = {{"templates/ui/Home.json", "{\n\"a\": 1\n\"b\": 2}", 3},
               {"places/lake/templates/Pine.json", "{\n\"a\": 1,\n}", 3},
               {"scenes/Home.json", "{\"a\": [1,\n2}", 2},
               {"data/account.json", "{\n\"a\": {}\n", 3},
               {"animations/turn.json", "{\"a\": x1}", 1},
               {"templates/Said.json", "{\n\"a\": \"b,\n\"c\": 1}", 2},
               {"templates/Noted.json", "// a note\n{\"a\": /* another */ 2}", 0},
               {"places/lake/materials/Noted.json", "// a note\n{}", 1}};
  for (const auto& [file, text, line] : cases) {
    folder.Write("content/" + file, text);
    const std::string said = Said(CheckJson);
    // This count is what tests the file without fault, since every text starts with the empty
    // string expected below.
    EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), line ? 1 : 0) << said;
    EXPECT_THAT(said, StartsWith(line ? "content/" + file + ":" + std::to_string(line) + ":" : ""));
    // Otherwise the next case would hear of this file too.
    std::filesystem::remove(folder / "content/" + file);
  }
}

TEST_F(ContentCheckTest, NamesRowsThatWouldFailInTheGame) {
  // The one text there is. "told" is used where a row needs a valid key, so the complaint is about
  // the fault that is meant.
  folder.Write("content/texts/English.txt", "told\tSomething\r\n");
  const struct {
    std::string table, columns, row, said;
  } cases[] = {
      {"SongData", "SongId\tUnlockType\tUnlockNum", "1001\t6\t4", ": type 6 needs level|crowns"},
      {"BuffData", "Id\tName\tMaxLevel\tLevelValue\tLevelInfo", "5\ttold\t2\t1,2\ttold",
       "LevelInfo needs a text for each level"},
      {"InPurchaseData", "id\tproductID\tamount", "101\tgems\t400",
       "a pack needs the number of pauses that earn it"},
      {"ShopSkinData", "id\tproductID\tcanTry", "1\t8956\t1", "a trial needs its minutes"},
      {"GiftData", "Id\tType\tWeaponId", "1\t3\t4099", "there is no pebble 4099"},
      {"TaskConfigData", "Id\tType\tInfo", "1\t0\tuntold", "untold has no text"},
  };
  // The row is the third line, after the line for people and the columns. The tables of earlier
  // cases stay in the folder and are complained of again, so the expected line is searched for
  // among the others.
  for (const auto& [table, columns, row, said] : cases) {
    const std::string file = "content/tables/" + table + ".txt";
    folder.Write(file, "for people\n" + columns + "\r\n" + row + "\r\n");
    EXPECT_THAT(Said([](Content& content) { CheckTables(content, Texts(content)); }),
                HasSubstr(file + ":3: " + said + "\n"));
  }
}

TEST_F(ContentCheckTest, NamesWhatANewPlayerCannotHave) {
  folder.Write("content/data/account.json", "{\n\"Gem\": 100,\n\"gem\": 200\n}");
  EXPECT_EQ(Said(CheckAccount), "content/data/account.json:3: the game knows no \"gem\"\n");
}

TEST_F(ContentCheckTest, NamesColoursThatWouldStayFromAnotherSong) {
  folder.Write("content/places/lake/colors/lake.txt", "moods\nSky\ttop\nRims\tlight\n\n");
  folder.Write("content/places/lake/colors/lake-9001.txt", "moods\nRims\tlight\nSky\ttop\n");
  folder.Write("content/places/lake/colors/lake-9002.txt", "moods\nSky\ttop\nRimms\tlight\n");
  folder.Write("content/places/lake/scenes/lake.json",
               "{\n\"Place\": { \"folder\": \"lake\",\n\"theme\": 3 },\n\"table\": \"laek\" }");
  // Themes count from 0, so theme 1 needs a second entry in each list, and BackList has one. The
  // scene asks for a theme 3 that has no row here.
  folder.Write("content/tables/GroupThemeData.txt", "home\nGroupId\tThemeId\n1\t0\n2\t1\n");
  folder.Write("content/templates/ui/Themes.json",
               R"({"ThemeManager": {"ThemeList": [1, 2], "TopList": [1, 2], "BackList": [1]}})");
  EXPECT_EQ(Said(CheckPlaces),
            "content/places/lake/colors/lake-9002.txt:3: no other table of this place has a line "
            "Rimms\n"
            "content/places/lake/colors/lake-9002.txt:1: the line Rims is missing, which the "
            "others have\n"
            "content/places/lake/scenes/lake.json:4: there are no colours laek\n"
            "content/tables/GroupThemeData.txt:4: not every list of ui/Themes has a theme 1\n"
            "content/places/lake/scenes/lake.json:3: GroupThemeData has no row 3\n");
}

TEST_F(ContentCheckTest, NamesEachKeyOfTheCodeThatHasNoText) {
  folder.Write("content/texts/English.txt", "gems\tGems\n");
  // Quoted words in the include and in the notes are no keys. Those in constants and lists are,
  // each reported at its own line, even where a list runs on to the next.
  folder.Write("src/TextKeys.h", R"(#include "shell/Texts.h"
// "Nothing" but keys.
constexpr std::string_view Gems = "gems", Coins = "coins";
constexpr std::string_view Kinds[] = {"gentle", "gems",  // the "first" two
                                      "Wild"};
)");
  // The key stands one line below its call and is reported there. "Sold!" and the word given to
  // Log bring no complaint.
  folder.Write("src/Shop.cpp", "ShowToast(\n\"sold\"); ShowToast(\"Sold!\"); Log(\"cheap\");");
  const std::string said =
      Said([&](Content& content) { CheckKeysInSource(content, Texts(content), folder / "src"); });
  EXPECT_THAT(said, AllOf(HasSubstr("src/TextKeys.h:3: coins has no text\n"
                                    "src/TextKeys.h:4: gentle has no text\n"
                                    "src/TextKeys.h:5: Wild has no text\n"),
                          HasSubstr("src/Shop.cpp:2: sold has no text\n")));
  // Three from the header and one from the shop; a fifth would be a false alarm.
  EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 4);
}

}  // namespace
}  // namespace skip::check
