/*
 * Finds a font for a letter and remembers the answer. For asks the main font first, then the
 * letters already looked up, and only then Fallback, which tries families in turn and finally lets
 * fontconfig search by the letter. The vector open owns the fonts that Open has loaded, and the
 * maps hold plain pointers to them; these stay valid because nothing is taken out of it. A null in
 * a map is an answer too: it was searched and not found.
 */
#include "engine/text/Fonts.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include <hb.h>

#include <algorithm>
#include <cstdio>
#include FT_FREETYPE_H

#include "engine/core/Log.h"

namespace skip {

namespace {

FT_Library Library() {
  static const FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

// The list follows the order of FontWeight, whose value is the index.
int WeightValue(FontWeight weight) {
  constexpr int values[] = {FC_WEIGHT_LIGHT, FC_WEIGHT_REGULAR, FC_WEIGHT_MEDIUM, FC_WEIGHT_BOLD};
  return values[static_cast<int>(weight)];
}

}  // namespace

// A missing file gives HarfBuzz an empty blob, so there is still a shaper, but it has no letters
// and the face stays null.
Font::Font(const std::string& file, int index, int number) : number(number) {
  hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
  unsigned length = 0;
  const char* data = hb_blob_get_data(blob, &length);
  hb_face_t* shapes = hb_face_create(blob, static_cast<unsigned>(index));
  shaper = hb_font_create(shapes);
  // The shaper counts in units of the typeface: with 1000 to the font size, a descender of -250
  // becomes a descent of 0.25. The lower bound of 1 prevents a division by zero.
  unit = 1.0f / static_cast<float>(std::max(1u, hb_face_get_upem(shapes)));
  hb_face_destroy(shapes);
  hb_blob_destroy(blob);  // the shaper keeps the file in memory, and the face reads it there
  if (!length || FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(data),
                                    static_cast<FT_Long>(length), index, &face)) {
    face = nullptr;
    return;
  }
  hb_font_extents_t extents;
  hb_font_get_h_extents(shaper, &extents);
  ascent = static_cast<float>(extents.ascender) * unit;
  descent = static_cast<float>(-extents.descender) * unit;
}

// The face goes first, since it reads the file that the shaper keeps in memory.
Font::~Font() {
  if (face) FT_Done_Face(face);
  hb_font_destroy(shaper);
}

// Glyph 0 is the box for missing letters, so it does not count as having one.
bool Font::Has(char32_t letter) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(shaper, letter, &glyph) && glyph;
}

Fonts::Fonts() = default;
Fonts::~Fonts() = default;

const Font* Fonts::Open(const std::string& file, int index) {
  const auto [entry, isNew] = byFile.try_emplace(file + '#' + std::to_string(index), nullptr);
  if (isNew) {
    // The number is the font's place in open. A file that fails to open takes none, and its null
    // entry prevents another try.
    auto made = std::make_unique<Font>(file, index, static_cast<int>(open.size()));
    if (made->IsOpen()) entry->second = open.emplace_back(std::move(made)).get();
  }
  return entry->second;
}

void Fonts::Prefer(Families families) {
  if (preferred == families) return;
  preferred = std::move(families);
  // Fallback's choice depends on the preferred families, so its answers are dropped. What byFamily
  // holds stays right, as its keys name the family itself.
  byLetter.clear();
  ++generation;
}

// The font that fontconfig thinks closest; with a letter, one that has it comes first.
const Font* Fonts::Match(std::string_view family, FontWeight weight, char32_t letter) {
  FcPattern* wanted = FcPatternCreate();
  const std::string name(family);
  FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(name.c_str()));
  FcPatternAddInteger(wanted, FC_WEIGHT, WeightValue(weight));
  FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
  FcPatternAddBool(wanted, FC_COLOR, FcFalse);
  if (letter) {
    FcCharSet* letters = FcCharSetCreate();
    FcCharSetAddChar(letters, letter);
    FcPatternAddCharSet(wanted, FC_CHARSET, letters);
    FcCharSetDestroy(letters);
  }
  // FcFontMatch expects both substitutions to be done on the pattern before it.
  FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result;
  FcPattern* match = FcFontMatch(nullptr, wanted, &result);
  FcPatternDestroy(wanted);

  const Font* found = nullptr;
  FcChar8* file = nullptr;
  int index = 0;
  // The file name belongs to match, so the font is opened before match is destroyed.
  if (match && FcPatternGetString(match, FC_FILE, 0, &file) == FcResultMatch) {
    FcPatternGetInteger(match, FC_INDEX, 0, &index);
    found = Open(reinterpret_cast<const char*>(file), index);
  }
  if (match) FcPatternDestroy(match);
  return found;
}

const Font& Fonts::Main(FontWeight weight) {
  // A reference into main, so that setting it below also stores the answer.
  const Font*& font = main[static_cast<int>(weight)];
  if (font) return *font;
  // The light and the medium weight call themselves families of their own.
  constexpr const char* families[] = {"Quicksand Light", "Quicksand", "Quicksand Medium",
                                      "Quicksand"};
  font = Match(families[static_cast<int>(weight)], weight, 0);
  if (!font) {
    Log::Error("This machine has no fonts, so texts stay invisible");
    // Stands in with no letters and a null face, which is why the family name is looked at only in
    // the other branch.
    static const Font none("", 0, 0);
    font = &none;
  } else if (std::string_view(font->Face()->family_name).substr(0, 9) != "Quicksand") {
    Log::Warning(std::string("The font Quicksand is missing; texts appear in ") +
                 font->Face()->family_name);
  }
  return *font;
}

const Font& Fonts::For(char32_t letter, FontWeight weight, HanForm han) {
  const Font& first = Main(weight);
  if (first.Has(letter)) return first;
  // Letter, weight and form share one number without overlapping: U+3042 in Bold and Japanese
  // gives 0x304231.
  const std::uint64_t key = (std::uint64_t{letter} << 8) | (static_cast<unsigned>(weight) << 4) |
                            static_cast<unsigned>(han);
  const auto [entry, isNew] = byLetter.try_emplace(key, nullptr);
  // A null is kept as well, so the warning about a missing letter is not repeated at each use.
  if (isNew) entry->second = Fallback(letter, weight, han);
  return entry->second ? *entry->second : first;
}

const Font* Fonts::Fallback(char32_t letter, FontWeight weight, HanForm han) {
  // Regular and Medium share the usual family.
  constexpr std::size_t kStyles[] = {0, 1, 1, 2};  // of the weights
  const std::string& usual = preferred[kStyles[static_cast<int>(weight)]];
  // In a fixed order, so that a text looks the same whatever was shown before it.
  for (const std::string& family : {std::string("Noto Sans"),
                                    han == HanForm::Japanese ? "Noto Sans CJK JP"
                                    : han == HanForm::Korean ? "Noto Sans CJK KR"
                                                             : usual,
                                    std::string("Noto Sans Arabic"), std::string("Noto Sans Thai"),
                                    std::string("Noto Sans CJK SC")}) {
    // The usual family is empty until Prefer has named one.
    if (family.empty()) continue;
    const auto [entry, isNew] =
        byFamily.try_emplace(family + std::to_string(static_cast<int>(weight)), nullptr);
    if (isNew) entry->second = Match(family, weight, 0);
    // Match gives the closest font, perhaps of another family, so the letter itself has to be
    // checked.
    if (entry->second && entry->second->Has(letter)) return entry->second;
  }
  // Even when asked for a letter, fontconfig may return a font without it.
  if (const Font* other = Match("Noto Sans", weight, letter); other && other->Has(letter))
    return other;
  char name[16];
  std::snprintf(name, sizeof name, "U+%04X", static_cast<unsigned>(letter));
  Log::Warning(std::string("No font of this machine has the letter ") + name);
  return nullptr;
}

}  // namespace skip
