#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/Fonts.h"

namespace skip {

// How letters are set. Lengths are shares of the font size.
struct TextStyle {
  FontWeight weight = FontWeight::Regular;
  float spacing = 0;        // between letters
  bool evenDigits = false;  // all as wide as a zero, so that a running number stands still
  bool operator==(const TextStyle&) const = default;
};

// A text as a row of glyphs in reading order: each script in a font that has
// it, joined and placed as it is written, but not yet broken into lines.
class ShapedText {
 public:
  struct Glyph {
    std::uint32_t id;
    int letter;  // the one it stands for, or the first of several
    float advance, x, y;
  };
  // Neighbours of one font, script and direction. Glyphs go from left to right.
  struct Run {
    int begin, end;
    const Font* font;
    std::uint32_t script;
    std::uint8_t level;  // odd: written from right to left
    int firstGlyph, glyphCount;
  };

  // False when text and style are what they were.
  bool Set(Fonts& fonts, std::string_view utf8, const TextStyle& style);

  std::u16string_view Letters() const { return letters; }
  const std::vector<Run>& Runs() const { return runs; }
  const Glyph& At(int glyph) const { return glyphs[static_cast<std::size_t>(glyph)]; }

  // A part of a run shaped by itself, for the end of a line; good until ForgetParts.
  Run Part(const Run& run, int begin, int end);
  // The sign for "and so on", in the main font.
  Run Dots();
  void ForgetParts() { glyphs.resize(wholeGlyphs); }

 private:
  void FindDirections();
  void FindRuns(Fonts& fonts);
  void Shape(Run& run, std::u16string_view text);

  std::string source;
  TextStyle style;
  bool isSet = false;
  bool rightToLeft = false;
  HanForm han = HanForm::Usual;
  int fontsThen = 0;  // their generation
  const Font* mainFont = nullptr;
  std::u16string letters;
  std::vector<std::uint8_t> levels;  // of letters; empty when all go from left to right
  std::vector<Run> runs;
  std::vector<Glyph> glyphs;
  std::size_t wholeGlyphs = 0;
};

}  // namespace skip
