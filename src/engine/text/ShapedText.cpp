/*
 * Turns UTF-8 text into positioned glyphs with ICU and HarfBuzz. Set cleans the text into UTF-16,
 * finds the direction of each letter, cuts the text into runs of one font, script and direction
 * and shapes them; that order matters, as later steps read what earlier ones left in the members.
 * Glyphs of the whole text come first in one list, and Part and Dots append theirs behind
 * wholeGlyphs until ForgetParts cuts them off. Indices count UTF-16 units of the cleaned text, not
 * bytes of the source.
 */
#include "engine/text/ShapedText.h"

#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/ustring.h>
#include <unicode/utf16.h>

#include <algorithm>

namespace skip {

namespace {

constexpr char16_t kDots[] = u"\u2026";

void ToLetters(std::string_view utf8, std::u16string& letters) {
  // UTF-16 never needs more units than UTF-8 has bytes (a sign of four bytes takes two), so this
  // room suffices; it is cut to the true length below.
  letters.resize(utf8.size());
  std::int32_t length = 0;
  UErrorCode error = U_ZERO_ERROR;
  u_strFromUTF8WithSub(letters.data(), static_cast<std::int32_t>(letters.size()), &length,
                       utf8.data(), static_cast<std::int32_t>(utf8.size()), 0xFFFD, nullptr,
                       &error);
  letters.resize(static_cast<std::size_t>(std::max(0, length)));
  std::erase(letters, u'\r');
  for (char16_t& letter : letters)
    if (letter != u'\n' && (letter < 0x20 || (letter >= 0x7F && letter < 0xA0))) letter = u' ';
}

// The signs that Chinese, Japanese and Korean share are written as the rest of the text asks.
HanForm FormOf(std::u16string_view letters) {
  for (const char16_t letter : letters) {
    if (letter >= 0x3040 && letter < 0x3100) return HanForm::Japanese;
    if (letter >= 0xAC00 && letter < 0xD7A4) return HanForm::Korean;
  }
  return HanForm::Usual;
}

hb_language_t LanguageOf(HanForm form) {
  // A family of one country writes its own forms without being told.
  static const hb_language_t languages[] = {HB_LANGUAGE_INVALID, hb_language_from_string("ja", -1),
                                            hb_language_from_string("ko", -1)};
  return languages[static_cast<int>(form)];
}

bool HasOwnScript(hb_script_t script) {
  return script != HB_SCRIPT_COMMON && script != HB_SCRIPT_INHERITED && script != HB_SCRIPT_UNKNOWN;
}

// Marks, joiners and the like belong to the letter before them.
bool Clings(UChar32 letter) {
  return (U_GET_GC_MASK(letter) & U_GC_M_MASK) ||
         u_hasBinaryProperty(letter, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

}  // namespace

bool ShapedText::Set(Fonts& fonts, std::string_view utf8, const TextStyle& newStyle) {
  // A new generation of fonts is reason enough to shape again, as the runs hold pointers to fonts.
  if (isSet && source == utf8 && style == newStyle && fontsThen == fonts.Generation()) return false;
  isSet = true;
  fontsThen = fonts.Generation();
  source = utf8;
  style = newStyle;
  ToLetters(utf8, letters);
  han = FormOf(letters);
  mainFont = &fonts.Main(style.weight);
  glyphs.clear();
  FindDirections();
  FindRuns(fonts);
  for (Run& run : runs) Shape(run, letters);
  wholeGlyphs = glyphs.size();
  return true;
}

void ShapedText::FindDirections() {
  levels.clear();
  rightToLeft = false;
  // Below U+0590 no letter is written from right to left, so plain Latin, Greek or Cyrillic text
  // leaves levels empty, which FindRuns reads as level 0.
  if (std::none_of(letters.begin(), letters.end(), [](char16_t letter) { return letter >= 0x590; }))
    return;
  static UBiDi* const bidi = ubidi_open();
  UErrorCode error = U_ZERO_ERROR;
  const auto length = static_cast<std::int32_t>(letters.size());
  ubidi_setPara(bidi, letters.data(), length, UBIDI_DEFAULT_LTR, nullptr, &error);
  const UBiDiLevel* found = ubidi_getLevels(bidi, &error);
  if (U_FAILURE(error)) return;
  rightToLeft = ubidi_getParaLevel(bidi) & 1;
  // Copied because the shared bidi object is used again for the next text.
  levels.assign(found, found + length);
}

void ShapedText::FindRuns(Fonts& fonts) {
  runs.clear();
  hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();
  const auto length = static_cast<std::int32_t>(letters.size());
  bool fresh = true;  // the next letter begins a run, whatever it is
  for (std::int32_t at = 0; at < length;) {
    const std::int32_t begin = at;
    UChar32 letter;
    U16_NEXT(letters.data(), at, length, letter);
    if (letter == u'\n') {
      fresh = true;
      continue;
    }
    const std::uint8_t level = levels.empty() ? 0 : levels[static_cast<std::size_t>(begin)];
    hb_script_t script = hb_unicode_script(unicode, static_cast<hb_codepoint_t>(letter));
    const bool shared = !HasOwnScript(script);
    Run* last = fresh ? nullptr : &runs.back();
    // Blanks and punctuation stay in the font before them if it has them, marks and joiners even
    // if it does not; digits are looked up afresh.
    const bool stays =
        last && shared && (Clings(letter) || (!u_isalnum(letter) && last->font->Has(letter)));
    const Font* font =
        stays ? last->font : &fonts.For(static_cast<char32_t>(letter), style.weight, han);
    if (last && shared) script = static_cast<hb_script_t>(last->script);
    // A run of shared signs takes the script of the first real letter in the same font: in "(a"
    // the bracket opens a common run, which becomes Latin with the a, so both are shaped together.
    if (last && HasOwnScript(script) && !HasOwnScript(static_cast<hb_script_t>(last->script)) &&
        last->font == font)
      last->script = script;
    if (last && last->font == font && last->level == level && last->script == script)
      last->end = at;
    else
      runs.push_back({begin, at, font, script, level, 0, 0});
    fresh = false;
  }
}

void ShapedText::Shape(Run& run, std::u16string_view text) {
  static hb_buffer_t* const buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  // The buffer gets the whole text and the range of the run: letters beside the run decide how its
  // ends are joined, and clusters come back as indices into the whole text.
  hb_buffer_add_utf16(buffer, reinterpret_cast<const std::uint16_t*>(text.data()),
                      static_cast<int>(text.size()), static_cast<unsigned>(run.begin),
                      run.end - run.begin);
  hb_buffer_set_direction(buffer, run.level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_script(buffer, static_cast<hb_script_t>(run.script));
  hb_buffer_set_language(buffer, LanguageOf(han));
  // Spacing would tear joined Arabic letters apart, so they go without it; elsewhere ligatures are
  // switched off, since no space could be put inside them.
  const bool spaced = style.spacing != 0 && run.script != HB_SCRIPT_ARABIC;
  const hb_feature_t apart = {HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u};
  hb_shape(run.font->Shaper(), buffer, &apart, spaced ? 1 : 0);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  const float unit = run.font->Unit();
  float zero = 0;
  if (style.evenDigits) {
    hb_codepoint_t glyph = 0;
    if (hb_font_get_nominal_glyph(run.font->Shaper(), U'0', &glyph))
      zero = static_cast<float>(hb_font_get_glyph_h_advance(run.font->Shaper(), glyph)) * unit;
  }
  run.firstGlyph = static_cast<int>(glyphs.size());
  run.glyphCount = static_cast<int>(count);
  for (unsigned i = 0; i < count; ++i) {
    Glyph glyph{infos[i].codepoint, static_cast<int>(infos[i].cluster),
                static_cast<float>(places[i].x_advance) * unit,
                static_cast<float>(places[i].x_offset) * unit,
                static_cast<float>(places[i].y_offset) * unit};
    const char16_t letter = text[infos[i].cluster];
    if (zero > 0 && letter >= u'0' && letter <= u'9') {
      // A one of width 0.4 beside a zero of 0.6 moves right by 0.1 and takes 0.6.
      glyph.x += (zero - glyph.advance) / 2;
      glyph.advance = zero;
    }
    // Only the last glyph of a cluster is widened, so a letter and its separate mark get the
    // spacing once.
    if (spaced && (i + 1 == count || infos[i + 1].cluster != infos[i].cluster))
      glyph.advance += style.spacing;
    glyphs.push_back(glyph);
  }
}

ShapedText::Run ShapedText::Part(const Run& run, int begin, int end) {
  Run part = run;
  part.begin = begin;
  part.end = end;
  Shape(part, letters);
  return part;
}

ShapedText::Run ShapedText::Dots() {
  Run run{0, 1, mainFont, HB_SCRIPT_COMMON, static_cast<std::uint8_t>(rightToLeft ? 1 : 0), 0, 0};
  Shape(run, kDots);
  // Cluster 0 points into kDots here; -1 keeps it from passing for the first letter of the text.
  for (int i = 0; i < run.glyphCount; ++i)
    glyphs[static_cast<std::size_t>(run.firstGlyph + i)].letter = -1;
  return run;
}

}  // namespace skip
