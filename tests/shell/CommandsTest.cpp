/*
 * Registers five small commands that write into one string, then checks how text becomes calls. A
 * panel text goes through RegisteredCommand::In, which yields calls to be run afterwards, while a
 * script line goes through Run, which acts at once. The last test compares the words of all
 * registered commands with one another.
 */
#include <gmock/gmock.h>

#include "shell/debug/Commands.h"

namespace skip {
namespace {

using Panel = RegisteredCommand::Panel;

std::string done;

const RegisteredCommand list{900, "t-list", [](const std::vector<int>& numbers) {
                               for (int number : numbers) done += std::to_string(number) + ";";
                             }};
// Doubling shows that the count was read as a number: "1,500" becomes 1500 and writes 3000.
const RegisteredCommand lives{901, "t-lives", [](int count) { done += std::to_string(2 * count); }};
const RegisteredCommand say{904, "t-say", [](const std::string& text) { done += text; }};
const RegisteredCommand light{902, "t-light", [] { done += "light"; }, Panel::Stays,
                              RegisteredCommand::Match::WithinInAnyCase};
const RegisteredCommand whole{903, "t-whole", [] { done += "whole"; }};

TEST(CommandsTest, ATextInThePanelIsReadAsAWholeAndThenDoneInOrder) {
  // The last row writes nothing although t-light stands first: one argument that can't be read
  // empties the whole list of calls. In the row with t-say, its text takes all the rest, so
  // t-light isn't run as well.
  for (const auto& [text, expected] : {std::pair{"t-lives 3", "6"},
                                       {"t-lives3", "6"},
                                       {"t-lives 1,500", "3000"},
                                       {"t-list30.45.60", "30;45;60;"},
                                       {"a T-Light, please", "light"},
                                       {"t-say no t-light", "no t-light"},
                                       {"t-whole", "whole"},
                                       {"t-whole!", ""},
                                       {"T-lives 3", ""},
                                       {"t-lives many", ""},
                                       {"t-light t-lives many", ""}}) {
    done.clear();
    for (const auto& call : RegisteredCommand::In(text)) call.action();
    EXPECT_EQ(done, expected) << text;
  }
}

TEST(CommandsTest, AScriptNamesTheWordFirst) {
  done.clear();
  EXPECT_TRUE(RegisteredCommand::Run("t-lives 4"));
  EXPECT_FALSE(RegisteredCommand::Run("t-live 4"));
  // A missing number throws here, whereas In answers an unreadable one with no calls.
  EXPECT_THROW(RegisteredCommand::Run("t-lives"), std::invalid_argument);
  EXPECT_EQ(done, "8");
}

// Or the panel would run both. Words that two commands share are meant to.
TEST(CommandsTest, NoWordLiesWithinAnother) {
  for (const RegisteredCommand* one : RegisteredCommand::All())
    for (const RegisteredCommand* other : RegisteredCommand::All())
      EXPECT_TRUE(one->word == other->word || one->word.find(other->word) == one->word.npos)
          << one->word << " holds " << other->word;
}

}  // namespace
}  // namespace skip
