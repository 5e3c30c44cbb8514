#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct hb_font_t;
struct FT_FaceRec_;

namespace skip {

enum class FontWeight { Light, Regular, Medium, Bold };

// Chinese, Japanese and Korean write some of the same signs in forms of their own. Letters
// that only one of them has say whose a text is; all else goes by the player's language.
enum class HanForm { Usual, Japanese, Korean };

// One weight of one typeface, open for shaping and drawing. Measures are shares of the font size.
class Font {
 public:
  Font(const std::string& file, int index, int number);
  ~Font();
  bool IsOpen() const { return face != nullptr; }
  bool Has(char32_t letter) const;

  hb_font_t* Shaper() const { return shaper; }
  FT_FaceRec_* Face() const { return face; }
  float Unit() const { return unit; }  // a step of the shaper
  float Ascent() const { return ascent; }
  float Descent() const { return descent; }  // below the line, positive
  int Number() const { return number; }

 private:
  hb_font_t* shaper = nullptr;
  FT_FaceRec_* face = nullptr;
  float unit = 0, ascent = 0, descent = 0;
  int number;
};

// Finds a font for every letter: Quicksand, and Noto where it has none.
class Fonts {
 public:
  Fonts();
  ~Fonts();

  const Font& Main(FontWeight weight);
  // The main font itself when no font of the machine has the letter; its empty box then shows.
  const Font& For(char32_t letter, FontWeight weight, HanForm han);

  // The families in which the player's language is set where Quicksand has no letters for
  // it: light, usual, bold.
  using Families = std::array<std::string, 3>;
  void Prefer(Families families);
  int Generation() const { return generation; }  // another one: texts have to be set anew

 private:
  const Font* Open(const std::string& file, int index);
  const Font* Match(std::string_view family, FontWeight weight, char32_t letter);
  const Font* Fallback(char32_t letter, FontWeight weight, HanForm han);

  std::vector<std::unique_ptr<Font>> open;
  std::unordered_map<std::string, const Font*> byFile;    // "file#index"
  std::unordered_map<std::string, const Font*> byFamily;  // with the weight behind it
  std::unordered_map<std::uint64_t, const Font*> byLetter;
  Families preferred;
  int generation = 0;
  const Font* main[4] = {};
};

}  // namespace skip
