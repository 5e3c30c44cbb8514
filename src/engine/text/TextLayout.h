#pragma once

#include <string_view>
#include <vector>

#include "engine/text/ShapedText.h"

namespace skip {

// A text set into lines, each in the order in which it is seen. All lengths are
// shares of the font size, so one layout serves every size of the window.
class TextLayout {
 public:
  struct Glyph {
    const Font* font;
    std::uint32_t id;
    float x, y;  // from the left end of the line, up from its foot
  };
  struct Line {
    int firstGlyph, glyphCount;
    float width;     // without the blanks at its end
    int begin, end;  // its letters, in UTF-16 units
  };

  // Both do nothing when all is as it was, and say so with false.
  bool Set(Fonts& fonts, std::string_view utf8, const TextStyle& style);
  // Lines become at most this wide (0: as wide as they are). What is too long
  // goes on in the next line; without wrapping, and after maxLines (0: any
  // number), it ends in dots.
  bool Break(float width, int maxLines = 0, bool wrap = true);

  // As many lines as there are, all about as long: no word stands alone in the last one.
  void Balance();

  const std::vector<Line>& Lines() const { return lines; }
  const std::vector<Glyph>& Glyphs() const { return glyphs; }
  float Width() const;  // of the widest line
  // Width without any line breaks but the text's own.
  float NaturalWidth() const { return naturalWidth; }
  // Where a letter begins in a text of one line, for a caret; counted in UTF-16 units.
  float CaretAt(int letter);

 private:
  struct Cell {  // of each letter
    float advance;
    bool mayBreak;  // a line may begin here
  };
  void Measure();
  void FindBreaks();
  float WidestWord();
  void BreakParagraph(int begin, int end, bool moreFollows);
  void EndWithDots(int begin, int end);
  void AddLine(int begin, int end, bool dots = false);
  void Arrange(int begin, int end, bool dots);
  // No more than `further` lines may follow.
  bool IsLast(int further) const {
    return brokenInto > 0 && static_cast<int>(lines.size()) + further >= brokenInto;
  }
  float WidthOf(int begin, int end) const;
  int WithoutBlanks(int begin, int end) const;

  ShapedText shaped;
  std::vector<Cell> cells;
  std::vector<ShapedText::Run> found, parts;
  std::vector<Glyph> glyphs;
  std::vector<Line> lines;
  float naturalWidth = 0, brokenFor = -1;
  int brokenInto = 0;
  bool wrapped = true, breaksKnown = false;
};

}  // namespace skip
