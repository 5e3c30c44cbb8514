#include <gmock/gmock.h>

#include <algorithm>

#include "Content.h"
#include "JsonCheck.h"
#include "TextCheck.h"
#include "engine/TemporaryFolder.h"

namespace skip::check {
namespace {

using testing::AllOf, testing::HasSubstr, testing::StartsWith;

// What is said of the files, one line for each fault, without the folder.
class ContentCheckTest : public testing::Test {
 protected:
  template <class Check>
  std::string Said(Check check) const {
    Content content(folder / "content");
    testing::internal::CaptureStderr();
    check(content);
    std::string said = testing::internal::GetCapturedStderr();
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
    EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), line ? 1 : 0) << said;
    EXPECT_THAT(said, StartsWith(line ? "content/" + file + ":" + std::to_string(line) + ":" : ""));
    std::filesystem::remove(folder / "content/" + file);
  }
}

TEST_F(ContentCheckTest, NamesEachKeyOfTheCodeThatHasNoText) {
  folder.Write("content/texts/English.txt", "gems\tGems\n");
  folder.Write("src/TextKeys.h", R"(#include "shell/Texts.h"
// "Nothing" but keys.
constexpr std::string_view Gems = "gems", Coins = "coins";
constexpr std::string_view Kinds[] = {"gentle", "gems",  // the "first" two
                                      "Wild"};
)");
  folder.Write("src/Shop.cpp", "ShowToast(\n\"sold\"); ShowToast(\"Sold!\"); Log(\"cheap\");");
  const std::string said =
      Said([&](Content& content) { CheckKeysInSource(content, Texts(content), folder / "src"); });
  EXPECT_THAT(said, AllOf(HasSubstr("src/TextKeys.h:3: coins has no text\n"
                                    "src/TextKeys.h:4: gentle has no text\n"
                                    "src/TextKeys.h:5: Wild has no text\n"),
                          HasSubstr("src/Shop.cpp:2: sold has no text\n")));
  EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 4);
}

}  // namespace
}  // namespace skip::check
