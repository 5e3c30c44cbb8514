/*
 * Checks how the game turns keys into words, amounts, typefaces and layouts for the chosen
 * language. The fixture writes a small language table into the test package and restarts the
 * engine, and a test then picks a language in the game state and calls InitLanguage, which carries
 * the choice to the lookups and to components that already stand on the screen. The later tests do
 * the same for a typeface table and for a page whose items have a place per language. Game state
 * and managers are shared by whatever runs in one engine, so the order of setting the language and
 * initialising it matters in each test.
 */
#include <gmock/gmock.h>
#include <unicode/locid.h>

#include "data/state/GameState.h"
#include "engine/EngineFixture.h"
#include "engine/core/Prototype.h"
#include "engine/host/Device.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextMesh.h"
#include "shell/debug/Commands.h"
#include "ui/text/Amount.h"
#include "ui/text/FontManager.h"
#include "ui/text/LanguageManager.h"
#include "ui/text/LocalizationText.h"
#include "ui/text/UIWZH.h"

namespace skip {

namespace {

using testing::ElementsAre;

class TextsTest : public EngineTest {
 protected:
  // The first line of the table is a remark and the second names the columns. Rows may be faulty
  // on purpose: "play" comes twice and "new_word" stops before its French cell. The last row holds
  // accented letters, for the test of capitals.
  TextsTest() {
    package.Write("texts/Languages.txt",
                  "for translators\n"
                  "key\tEnglish\tFrench\n"
                  "language_name\tEnglish\tFrançais\n"
                  "language_codes\ten\tfr fr_CA\n"
                  "play\tPlay\tJouer\n"
                  "play\tAgain\tEncore\n"
                  "lives\t{0} of {1}\t{0} sur {1}\n"
                  "new_word\tNew\n"
                  "last\tfine étude\tété\n");
    // The table has to be in the package before the restart, as the engine that comes up is the
    // one that the tests ask.
    Restart();
  }
};

TEST_F(TextsTest, EveryKeyHasWords) {
  // Before InitLanguage a key comes back untouched, underscore and all. Once there is a table, an
  // unknown key is at least made readable: "no_such_key" becomes "no such key".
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
  // The list shows each language by its own name, taken from the row "language_name", and not by
  // the heading of its column.
  EXPECT_THAT(LanguageManager::Instance().SupportedListShow(), ElementsAre("English", "Français"));
  // A cell of "language_codes" may hold several codes parted by spaces. "fr fr_CA" makes both lead
  // to the column French.
  EXPECT_EQ(engine().device->languageNames["fr_CA"], "French");

  // No column is called Klingon, so the words come from English.
  LanguageManager::Instance().Initialize(LanguageManager::TableName, "Klingon");
  EXPECT_EQ(Localization::Name("play"), "Play");
}

TEST_F(TextsTest, TextsOnTheScreenFollowTheLanguage) {
  // ICU's default locale belongs to the whole process, so the old one is kept here and put back
  // below, before other tests run. EXPECT goes on after a failure, so the line that restores it is
  // still reached.
  const icu::Locale machine;
  UErrorCode ignored = U_ZERO_ERROR;
  icu::Locale::setDefault("tr", ignored);  // there FINE would keep the dot of its i
  LanguageManager::Instance().InitLanguage();
  const Template words = Prototype::Read(
      R"({ "name": "words", "Text": {}, "LocalizationText": { "key": "last", "toUpper": true } })",
      "words");
  const Template sign = Prototype::Read(
      R"({ "name": "sign", "TextMesh": {}, "LocalizationTextMesh": { "key": "play" } })", "sign");
  // These references are held across the change of language. That proves that the standing
  // components are rewritten, not just that new ones start with the right words.
  const Text& text = *words->Instantiate().Get<Text>();
  const TextMesh& inTheWorld = *sign->Instantiate().Get<TextMesh>();
  EXPECT_EQ(text.GetText(), "FINE ÉTUDE");
  icu::Locale::setDefault(machine, ignored);
  EXPECT_EQ(inTheWorld.GetText(), "Play");
  gameState().Language = "French";
  LanguageManager::Instance().InitLanguage();
  EXPECT_EQ(text.GetText(), "ÉTÉ");
  EXPECT_EQ(inTheWorld.GetText(), "Jouer");
}

TEST_F(TextsTest, ACopyOfATextKeepsItsNumbers) {
  LanguageManager::Instance().InitLanguage();
  const Template words =
      Prototype::Read(R"({ "name": "words", "Text": {}, "LocalizationText": {} })", "words");
  Object& text = words->Instantiate();
  // The template has no key of its own. The copy is given neither key nor numbers, so "2 of 3" can
  // only have come over from the original.
  text.Get<LocalizationText>()->ChangeKey("lives", {"2", "3"});
  EXPECT_EQ(Prototype::Copy(text).Get<Text>()->GetText(), "2 of 3");
}

TEST_F(TextsTest, AmountsStandInGroupsOfThree) {
  const std::pair<int, std::string> cases[] = {{0, "0"},
                                               {999, "999"},
                                               {38750, "38\u00A0750"},
                                               {-1000, "-1\u00A0000"},
                                               {1234567, "1\u00A0234\u00A0567"}};
  for (const auto& [amount, text] : cases) EXPECT_EQ(AmountText(amount), text);
}

// The first row of a language counts, so the second Thai row changes nothing. A style outside the
// three columns, such as 7 or -1, takes the last one, C. An empty cell and a language without a
// row both lead to the default font.
TEST_F(TextsTest, ALanguageHasItsTypefaces) {
  package.Write("tables/FontData.txt",
                "for people\n"
                "Language\tSmall\tWords\tHeadlines\n"
                "Thai\tA\tB\tC\n"
                "Thai\tX\tX\tX\n"
                "Korean\t\tK\n");
  Restart();
  const std::string usual = FontManager::Instance().defaultFont;
  const struct {
    const char* language;
    int style;
    std::string font;
  } cases[] = {{"Thai", 0, "A"},  {"Thai", 1, "B"},     {"Thai", 2, "C"},   {"Thai", 7, "C"},
               {"Thai", -1, "C"}, {"Korean", 0, usual}, {"Korean", 1, "K"}, {"French", 1, usual}};
  for (const auto& [language, style, font] : cases)
    EXPECT_EQ(FontManager::GetFont(language, style), font) << language << " " << style;
  EXPECT_TRUE(Localization::Parse<FontGroup>("Missing").empty());
}

TEST_F(TextsTest, ALayoutFollowsTheLanguageAndItsAuthor) {
  LanguageManager::Instance().InitLanguage();
  // An entry of "items" belongs to the name at the same index in "mItems". Its first two numbers
  // are the position and the third is the font size: in French "words" stands at (7, 8) in size
  // 30.
  const Template page = Prototype::Read(
      R"({ "name": "page", "size": [100, 100],
           "UIWZH": { "UIId": 1, "mItems": ["words", "icon"], "adjusts": [
             { "type": "English", "items": [[5, 6, 40, 70, 20], [1, 2, 0, 9, 9]] },
             { "type": "French", "items": [[7, 8, 30, 90, 20], [3, 4, 0, 9, 9]] } ] },
           "children": [ { "name": "words", "size": [1, 1], "Text": {} },
                         { "name": "icon", "size": [1, 1] } ] })",
      "page");
  Object& root = page->Instantiate();
  UIWZH& layout = *root.Get<UIWZH>();
  Rect& words = *root.Find("words")->GetRect();
  EXPECT_EQ(words.AnchoredPosition(), Vec2(5, 6));
  gameState().Language = "French";
  LanguageManager::Instance().InitLanguage();
  EXPECT_EQ(words.AnchoredPosition(), Vec2(7, 8));
  EXPECT_EQ(root.Find("words")->Get<Text>()->FontSize(), 30);
  EXPECT_EQ(root.Find("icon")->GetRect()->AnchoredPosition(), Vec2(3, 4));

  // Moved by its author, written, lost, and read back.
  words.SetAnchoredPosition({11.5f, -12});
  layout.AddOrUpdataOneLangUIPos();
  layout.UpdataOneUI();
  ItemDataStore::Instance().mData["12/4"] = {};  // of another screen
  ItemDataStore::Instance().ReadFromText();
  layout.ResetFromText();
  // French was already there, so its entry was replaced and no third one added.
  EXPECT_EQ(layout.adjusts.size(), 2u);
  // Moved away first, so that the position checked next can only come from what was read back.
  words.SetAnchoredPosition(Vec2(0));
  layout.ApplyLanguaglePos(LangEnum::French);
  EXPECT_EQ(words.AnchoredPosition(), Vec2(11.5f, -12));
  layout.ApplyLanguaglePos(LangEnum::German);  // has none of its own
  EXPECT_EQ(words.AnchoredPosition(), Vec2(5, 6));

  // What is kept is the layout of the language that one sees.
  for (const char* language : {"German", "Klingon"}) {
    // InitLanguage is not called here, so the commands have to go by the language in the game
    // state itself.
    gameState().Language = language;
    words.SetAnchoredPosition({21, 22});
    RegisteredCommand::Run("layout-keep 1");
  }
  RegisteredCommand::Run("layout-read 1");
  // Klingon falls back to English, which still has its old place: keeping a layout under an
  // unknown language must not overwrite the one it falls back to.
  EXPECT_EQ(words.AnchoredPosition(), Vec2(5, 6)) << "the makers know no Klingon";
  gameState().Language = "German";
  RegisteredCommand::Run("layout-read 1");
  EXPECT_EQ(words.AnchoredPosition(), Vec2(21, 22));
  // Keeping the German layout has left the French one as it was.
  layout.ApplyLanguaglePos(LangEnum::French);
  EXPECT_EQ(words.AnchoredPosition(), Vec2(11.5f, -12));
}

}  // namespace

}  // namespace skip
