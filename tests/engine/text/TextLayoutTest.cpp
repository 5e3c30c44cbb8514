/*
 * Checks how text is broken into lines, ordered for the eye, shortened and measured, using real
 * fonts and several scripts. Set() takes the text and its style and is enough for NaturalWidth();
 * Break() then forms the lines that Width(), Lines() and Glyphs() describe, and Balance() evens
 * out lines already broken. Positions in a line count UTF-16 units of the whole text, not bytes.
 */
#include <gmock/gmock.h>
#include <hb.h>

#include "engine/core/Log.h"
#include "engine/text/TextLayout.h"

namespace skip {
namespace {

// Letters in UTF-16 units, as long as none needs two.
int CountLetters(const std::string& utf8) {
  // Counts the bytes that begin a letter and skips those of the form 10xxxxxx: of C3 A9 the first
  // counts, the second does not.
  return static_cast<int>(
      std::count_if(utf8.begin(), utf8.end(), [](char unit) { return (unit & 0xC0) != 0x80; }));
}

class TextLayoutTest : public testing::Test {
 protected:
  void Set(const std::string& text, const TextStyle& style = {}) { layout.Set(fonts, text, style); }

  // The letters of the first line as they are seen, from left to right. For
  // scripts whose letters keep their shape.
  std::u16string Seen(const std::u16string& letters) {
    // Works backwards from glyph to letter by asking the glyph's own font for each candidate. A
    // glyph that matches none is passed over, so the argument must hold all letters of the text,
    // blanks included.
    std::u16string seen;
    for (const TextLayout::Glyph& glyph : layout.Glyphs())
      for (const char16_t letter : letters) {
        hb_codepoint_t id = 0;
        hb_font_get_nominal_glyph(glyph.font->Shaper(), letter, &id);
        if (id == glyph.id) {
          seen += letter;
          break;
        }
      }
    return seen;
  }

  // Declared before the layout and thus destroyed after it, as the glyphs point to fonts.
  Fonts fonts;
  TextLayout layout;
};

TEST_F(TextLayoutTest, LinesEndWhereTheScriptAllowsIt) {
  // Bars stand where a line may end.
  for (const std::string marked :
       {"The |pebble |skips |from |stone |to |stone", "تقفز |الحصاة |عبر |البحيرة |على |الموسيقى",
        "ฉัน|ชอบ|ฟัง|เพลง|และ|ดื่ม|น้ำ", "小石子|在|湖面|上|跳跃。|音乐|很美。",
        "小石は|湖を|動かして|跳ねる。", "조약돌이 |음악에 |맞춰 |호수 |위를 |건너뜁니다"}) {
    std::string text;
    std::vector<int> allowed{0};
    for (const char letter : marked)
      if (letter == '|')
        allowed.push_back(CountLetters(text));
      else
        text += letter;
    Set(text);
    // A width of 0 sets no limit. The comma makes sure that the text is broken before its width is
    // read.
    EXPECT_EQ(layout.NaturalWidth(), (layout.Break(0), layout.Width())) << text;
    // Starts wide enough for the longest piece between two bars. A narrower line would cut a word,
    // and lines would begin at places that are not marked.
    for (float width = 5.5f; width < layout.NaturalWidth(); width += 0.5f) {
      layout.Break(width);
      EXPECT_LE(layout.Width(), width + 0.01f) << text;
      EXPECT_GT(layout.Lines().size(), 1u) << text;
      int next = 0;
      for (const TextLayout::Line& line : layout.Lines()) {
        EXPECT_THAT(allowed, testing::Contains(line.begin)) << text << " at a width of " << width;
        EXPECT_EQ(line.begin, next) << "no letter is lost";
        next = line.end;
      }
      EXPECT_EQ(next, CountLetters(text));
    }
  }
}

TEST_F(TextLayoutTest, BalancedLinesLeaveNoWordAlone) {
  Set("The pebble skips from stone to stone");
  layout.Break(layout.NaturalWidth() * 0.9f);
  ASSERT_EQ(layout.Lines().size(), 2u);
  const float before = layout.Width();
  layout.Balance();
  EXPECT_EQ(layout.Lines().size(), 2u);
  EXPECT_LT(layout.Width(), before * 0.75f);

  Set("Synchronisationseinstellungen an");  // nor is a word cut for it
  layout.Break(layout.NaturalWidth() * 0.95f);
  layout.Balance();
  // The long word has 29 letters and the blank after it is the 30th, so the word stayed whole.
  EXPECT_EQ(layout.Lines().front().end, 30);
}

TEST_F(TextLayoutTest, MixedDirectionsAreSeenInTheirOrder) {
  const struct {
    std::string text;
    std::u16string seen;
  } cases[] = {
      {"ab אבג 12 cd", u"ab 12 גבא cd"},
      {"אבג ab 12 דה", u"הד ab 12 גבא"},
      {"אב (גד) 1,250", u"1,250 (דג) בא"},
      {"ab (12) cd", u"ab (12) cd"},
  };
  // The first strong letter sets the direction of the whole line, so the second and third case run
  // from right to left. Digits keep their own order even there, and brackets are mirrored so that
  // they still enclose their word.
  for (const auto& [text, seen] : cases) {
    Set(text);
    layout.Break(0);
    EXPECT_EQ(Seen(u"abcd12,50() אבגדה"), seen) << text;
  }
}

TEST_F(TextLayoutTest, EachLineOfAMixedTextIsOrderedByItself) {
  Set("אבג abc דהב");
  layout.Break(4.2f);
  // The glyphs come line after line, so both lines are read as one string; the blank at the break
  // leaves no glyph.
  ASSERT_EQ(layout.Lines().size(), 2u);
  EXPECT_EQ(Seen(u"abc אבגדה"),
            u"abc גבא"
            u"בהד");
}

TEST_F(TextLayoutTest, WhatDoesNotFitEndsInDots) {
  Set("The pebble skips from stone to stone");
  hb_codepoint_t dots = 0;
  hb_font_get_nominal_glyph(fonts.Main(FontWeight::Regular).Shaper(), 0x2026, &dots);
  for (const bool wrap : {false, true}) {
    // Unwrapped there is one line without a limit on their number, wrapped there are at most two.
    // The dots must fit into the width as well.
    layout.Break(8, wrap ? 2 : 0, wrap);
    EXPECT_EQ(layout.Lines().size(), wrap ? 2u : 1u);
    EXPECT_LE(layout.Width(), 8.01f);
    EXPECT_EQ(layout.Glyphs().back().id, dots);
  }
}

TEST_F(TextLayoutTest, AWordWiderThanTheLineIsCut) {
  Set("Unterhaltungsmusik");
  layout.Break(3);
  EXPECT_GT(layout.Lines().size(), 2u);
  EXPECT_LE(layout.Width(), 3.01f);
  EXPECT_EQ(layout.Lines().back().end, 18);
}

TEST_F(TextLayoutTest, ALetterIsNotCutHoweverNarrowTheLine) {
  // Each text has two letters of two units: a character outside the basic plane, or an e with a
  // separate accent. Nothing fits into 0.1, yet a line takes one whole letter.
  for (const char* twoLetters : {"𠮷𠮷", "e\u0301e\u0301"}) {
    Set(twoLetters);
    layout.Break(0.1f);
    EXPECT_EQ(layout.Lines().size(), 2u) << twoLetters;
  }
}

TEST_F(TextLayoutTest, RunningNumbersKeepTheirWidth) {
  const auto width = [&](const char* number, bool even) {
    Set(number, {FontWeight::Bold, 0, even});
    return layout.NaturalWidth();
  };
  EXPECT_NE(width("11 111", false), width("44 444", false));
  EXPECT_FLOAT_EQ(width("11 111", true), width("44 444", true));
}

TEST_F(TextLayoutTest, AnyBytesAreAText) {
  // Among them are bytes that are never valid, a sequence cut short, accents without a letter and
  // control characters. Even the empty text must yield a line.
  for (const std::string text : {"", "\n", "a\n\nb", "\xff\xfe\x80", "\xe0\xb8", "\xcc\x81\xcc\x81",
                                 "\x01\x02\t", "\xf0\x9f\x8e\xb5"}) {
    Set(text);
    for (const float width : {0.0f, 0.1f, 3.0f}) layout.Break(width, 3);
    EXPECT_FALSE(layout.Lines().empty());
  }
}

TEST_F(TextLayoutTest, ALetterThatNoFontHasShowsAsABoxAndIsToldOnce) {
  int told = 0;
  const int listener = Log::Listen(
      [&](LogKind, std::string_view text) { told += text.find("U+E123") != text.npos; });
  Set("\xee\x84\xa3\xee\x84\xa3");
  layout.Break(0);
  Set("a\xee\x84\xa3");
  // The listener holds a reference to told, so it has to go before the test ends.
  Log::Forget(listener);
  EXPECT_EQ(layout.NaturalWidth() > 0, true);
  EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace skip
