#include <gmock/gmock.h>

#include "data/state/GameState.h"
#include "engine/EngineFixture.h"
#include "engine/core/Prototype.h"
#include "engine/ui/Text.h"
#include "ui/text/Amount.h"
#include "ui/text/LanguageManager.h"
#include "ui/text/LocalizationText.h"

namespace skip {

namespace {

using testing::ElementsAre;

class TextsTest : public EngineTest {
 protected:
  TextsTest() {
    package.Write("texts/Languages.txt",
                  "for translators\n"
                  "key\tEnglish\tFrench\n"
                  "language_name\tEnglish\tFrançais\n"
                  "play\tPlay\tJouer\n"
                  "play\tAgain\tEncore\n"
                  "lives\t{0} of {1}\t{0} sur {1}\n"
                  "new_word\tNew\n"
                  "last\tétude\tété\n");
    Restart();
  }
};

TEST_F(TextsTest, EveryKeyHasWords) {
  EXPECT_EQ(Localization::Name("not_yet"), "not_yet");
  gameState().Language = "French";
  LanguageManager::Instance().InitLanguage();
  const std::pair<std::string, std::string> cases[] = {
      {"play", "Jouer"},  // the first of two
      {"language_name", "Français"},
      {"new_word", "New"},  // not translated
      {"no_such_key", "no such key"},
      {"last", "été"},
  };
  for (const auto& [key, text] : cases) EXPECT_EQ(Localization::Name(key), text);
  EXPECT_EQ(Localization::Name("lives", 2, 3), "2 sur 3");
  EXPECT_THAT(LanguageManager::Instance().SupportedListShow(), ElementsAre("English", "Français"));

  LanguageManager::Instance().Initialize(LanguageManager::TableName, "Klingon");
  EXPECT_EQ(Localization::Name("play"), "Play");
}

TEST_F(TextsTest, TextsOnTheScreenFollowTheLanguage) {
  LanguageManager::Instance().InitLanguage();
  const Template words = Prototype::Read(
      R"({ "name": "words", "Text": {}, "LocalizationText": { "key": "last", "toUpper": true } })",
      "words");
  const Text& text = *words->Instantiate().Get<Text>();
  EXPECT_EQ(text.GetText(), "ÉTUDE");
  gameState().Language = "French";
  LanguageManager::Instance().InitLanguage();
  EXPECT_EQ(text.GetText(), "ÉTÉ");
}

TEST_F(TextsTest, ACopyOfATextKeepsItsNumbers) {
  LanguageManager::Instance().InitLanguage();
  const Template words =
      Prototype::Read(R"({ "name": "words", "Text": {}, "LocalizationText": {} })", "words");
  Object& text = words->Instantiate();
  text.Get<LocalizationText>()->ChangeKey("lives", {"2", "3"});
  EXPECT_EQ(Prototype::Copy(text).Get<Text>()->GetText(), "2 of 3");
}

TEST_F(TextsTest, AmountsStandInGroupsOfThree) {
  const std::pair<int, std::string> cases[] = {{0, "0"},
                                               {999, "999"},
                                               {38750, "38\u202F750"},
                                               {-1000, "-1\u202F000"},
                                               {1234567, "1\u202F234\u202F567"}};
  for (const auto& [amount, text] : cases) EXPECT_EQ(AmountText(amount), text);
}

}  // namespace

}  // namespace skip
