/*
 * Breaks shaped text into lines and gives each glyph its place. Set shapes the text and Measure
 * adds up an advance for each letter; Break then works on these sums, paragraph by paragraph, and
 * AddLine goes back to the glyphs once the ends of a line are known. Arrange puts the runs of a
 * line into the order in which they are seen. A changed text makes the next Break run anew, and
 * Balance tries narrower widths on lines that Break has made.
 */
#include "engine/text/TextLayout.h"

#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <limits>

namespace skip {

namespace {

constexpr float kSlack = 0.001f;  // a text fits into exactly its own width

bool IsHangul(char16_t letter) { return letter >= 0xAC00 && letter < 0xD7A4; }
bool IsHiragana(char16_t letter) { return letter >= 0x3041 && letter < 0x30A0; }

// Korean words stay whole. Japanese phrases are guessed, and some guesses end within a
// word (くだ|さい, 新|しく, お|試し): no line begins with Hiragana, or after お and ご.
bool BelongTogether(char16_t before, char16_t after) {
  if (IsHangul(before) && IsHangul(after)) return true;
  return before == u'お' || before == u'ご' || (IsHiragana(after) && u_isalnum(before));
}

std::size_t Index(int i) { return static_cast<std::size_t>(i); }

}  // namespace

bool TextLayout::Set(Fonts& fonts, std::string_view utf8, const TextStyle& style) {
  if (!shaped.Set(fonts, utf8, style)) return false;
  // No width of 0 or more equals -1, so the next Break cannot take the old lines for current ones.
  brokenFor = -1;
  breaksKnown = false;
  Measure();
  return true;
}

void TextLayout::Measure() {
  const std::u16string_view letters = shaped.Letters();
  cells.assign(letters.size(), {});
  for (const ShapedText::Run& run : shaped.Runs())
    for (int i = run.firstGlyph; i < run.firstGlyph + run.glyphCount; ++i) {
      // Glyphs of one letter add up, and the later letters of a ligature keep 0.
      cells[Index(shaped.At(i).letter)].advance += shaped.At(i).advance;
    }
  naturalWidth = 0;
  for (int begin = 0, size = static_cast<int>(letters.size()); begin <= size;) {
    const int end = static_cast<int>(std::min(letters.find(u'\n', Index(begin)), letters.size()));
    naturalWidth = std::max(naturalWidth, WidthOf(begin, WithoutBlanks(begin, end)));
    begin = end + 1;
  }
}

bool TextLayout::Break(float width, int maxLines, bool wrap) {
  if (brokenFor == width && brokenInto == maxLines && wrapped == wrap) return false;
  wrapped = wrap;
  brokenFor = width;
  brokenInto = maxLines;
  lines.clear();
  glyphs.clear();
  const std::u16string_view letters = shaped.Letters();
  const int size = static_cast<int>(letters.size());
  // Runs once even for an empty text, which thus has one empty line; a line feed at the end adds
  // one too if maxLines allows it.
  for (int begin = 0; begin <= size && !IsLast(0);) {
    const int end = static_cast<int>(std::min(letters.find(u'\n', Index(begin)), letters.size()));
    BreakParagraph(begin, end, end < size);
    begin = end + 1;
  }
  shaped.ForgetParts();
  return true;
}

void TextLayout::Balance() {
  const std::size_t count = lines.size();
  const int most = brokenInto;
  if (count < 2) return;
  // Halves the span between a width too narrow and one that holds, up to six times: from 5 to 10
  // it first tries 7.5 and ends within 5/64, about 0.08. Starting no lower than the widest word
  // keeps words whole.
  float wide = brokenFor, narrow = std::max(wide / 2, WidestWord());
  for (int i = 0; i < 6 && narrow < wide; ++i) {
    const float middle = (narrow + wide) / 2;
    // Breaks without a limit on lines, as a capped count could never exceed the old one and show
    // that middle is too narrow.
    Break(middle);
    (lines.size() > count ? narrow : wide) = middle;
  }
  Break(wide, most);
}

float TextLayout::WidestWord() {
  FindBreaks();
  float widest = 0, word = 0;
  for (const Cell& cell : cells) {
    word = (cell.mayBreak ? 0 : word) + cell.advance;
    widest = std::max(widest, word);
  }
  return widest;
}

void TextLayout::BreakParagraph(int begin, int end, bool moreFollows) {
  const float room = brokenFor > 0 ? brokenFor + kSlack : std::numeric_limits<float>::max();
  while (WidthOf(begin, WithoutBlanks(begin, end)) > room) {
    if (!wrapped || IsLast(1)) return EndWithDots(begin, end);
    FindBreaks();
    float used = 0;
    int at = begin, lastBreak = begin;
    for (; at < end; ++at) {
      // With letters of width 1 and room for 5, "aa bb cc" passes the room at the second blank,
      // which may hang over, and stops at the first c, where a break is known; the line is "aa
      // bb".
      if (cells[Index(at)].mayBreak) lastBreak = at;
      const float wide = cells[Index(at)].advance;
      used += wide;
      // Marks and the second halves of letters take no room, and are never parted from them.
      const bool mayCut = at > begin && wide > 0 && !u_isUWhiteSpace(shaped.Letters()[Index(at)]);
      // Since mayCut needs at > begin, a line takes at least one letter however narrow the room
      // is, and the outer loop always moves on.
      if (used > room && mayCut) break;
    }
    // A word that is wider than the line is cut between two letters.
    const int next = lastBreak > begin ? lastBreak : at;
    AddLine(begin, next);
    if (next == end) return;
    begin = next;
  }
  // A paragraph that fits still ends in dots when it takes the last line and another follows.
  if (moreFollows && IsLast(1))
    EndWithDots(begin, end);
  else
    AddLine(begin, end);
}

void TextLayout::EndWithDots(int begin, int end) {
  const ShapedText::Run dots = shaped.Dots();
  float room = brokenFor > 0 ? brokenFor + kSlack : std::numeric_limits<float>::max();
  // If not even the dots fit, room is negative, cut stays at begin and the line holds the dots
  // alone.
  for (int i = 0; i < dots.glyphCount; ++i) room -= shaped.At(dots.firstGlyph + i).advance;
  int cut = begin;
  for (float used = 0; cut < end; ++cut) {
    used += cells[Index(cut)].advance;
    if (used > room) break;
  }
  AddLine(begin, cut, true);
}

// Asks where lines may end: between words, which Thai, Chinese and Japanese do
// not mark and which are looked up.
void TextLayout::FindBreaks() {
  if (breaksKnown) return;
  breaksKnown = true;
  const std::u16string_view letters = shaped.Letters();
  UErrorCode error = U_ZERO_ERROR;
  static UBreakIterator* const breaks = ubrk_open(UBRK_LINE, "ja@lw=phrase", nullptr, 0, &error);
  ubrk_setText(breaks, letters.data(), static_cast<std::int32_t>(letters.size()), &error);
  if (U_FAILURE(error)) return;
  for (std::int32_t at = ubrk_first(breaks); at != UBRK_DONE; at = ubrk_next(breaks)) {
    // The start and the end of the text are boundaries too, but neither is a place to part two
    // letters.
    if (at <= 0 || at >= static_cast<std::int32_t>(letters.size())) continue;
    cells[Index(at)].mayBreak = !BelongTogether(letters[Index(at - 1)], letters[Index(at)]);
  }
}

// Collects the parts of the runs between two letters, in the order in which they are seen.
void TextLayout::Arrange(int begin, int end, bool dots) {
  found.clear();
  for (const ShapedText::Run& run : shaped.Runs()) {
    if (run.end <= begin || run.begin >= end) continue;
    const bool whole = run.begin >= begin && run.end <= end;
    // A run that lies whole within the line keeps its glyphs; a cut one is shaped again, since a
    // ligature may straddle the cut.
    found.push_back(whole ? run
                          : shaped.Part(run, std::max(begin, run.begin), std::min(end, run.end)));
  }
  if (dots) found.push_back(shaped.Dots());

  static std::vector<UBiDiLevel> levels;
  static std::vector<std::int32_t> order;
  levels.clear();
  for (const ShapedText::Run& part : found) levels.push_back(part.level);
  order.resize(found.size());
  // Levels 0 1 1 0 give the order 0 2 1 3: neighbours that run from right to left change places.
  ubidi_reorderVisual(levels.data(), static_cast<std::int32_t>(levels.size()), order.data());
  parts.clear();
  for (const std::int32_t index : order) parts.push_back(found[Index(index)]);
}

void TextLayout::AddLine(int begin, int end, bool dots) {
  Arrange(begin, WithoutBlanks(begin, end), dots);
  Line line{static_cast<int>(glyphs.size()), 0, 0, begin, end};
  for (const ShapedText::Run& part : parts)
    for (int i = part.firstGlyph; i < part.firstGlyph + part.glyphCount; ++i) {
      const ShapedText::Glyph& glyph = shaped.At(i);
      glyphs.push_back({part.font, glyph.id, line.width + glyph.x, glyph.y});
      line.width += glyph.advance;
    }
  line.glyphCount = static_cast<int>(glyphs.size()) - line.firstGlyph;
  lines.push_back(line);
}

float TextLayout::CaretAt(int letter) {
  const int size = static_cast<int>(cells.size());
  Arrange(0, size, false);
  float x = 0;
  for (const ShapedText::Run& part : parts) {
    const float width = WidthOf(part.begin, part.end);
    const bool isHere = letter < part.end || (letter == size && part.end == size);
    if (letter >= part.begin && isHere) {
      const float before = WidthOf(part.begin, letter);
      // In a run from right to left a letter begins at its right edge: with three letters of width
      // 1, letter 1, counted from 0, stands at x + 2.
      return x + (part.level & 1 ? width - before : before);
    }
    x += width;
  }
  return 0;
}

float TextLayout::Width() const {
  float width = 0;
  for (const Line& line : lines) width = std::max(width, line.width);
  return width;
}

float TextLayout::WidthOf(int begin, int end) const {
  float width = 0;
  for (int i = begin; i < end; ++i) width += cells[Index(i)].advance;
  return width;
}

int TextLayout::WithoutBlanks(int begin, int end) const {
  while (end > begin && u_isUWhiteSpace(shaped.Letters()[Index(end - 1)])) --end;
  return end;
}

}  // namespace skip
