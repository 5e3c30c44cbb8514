#pragma once

#include <string>
#include <string_view>

#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"

namespace skip {

enum class TextAlign { Left, Center, Right };
enum class TextPlace { Top, Middle, Bottom };
enum class TextOverflow {
  Shrink,  // smaller letters, down to two thirds, then dots
  Dots,
  Show,  // beyond the rectangle
};

// Words on a screen, exactly as they are: nothing in them is markup. Every
// script finds its font, its direction and its line breaks by itself.
class Text : public Graphic, public LayoutSource {
 public:
  const std::string& GetText() const { return text; }
  void SetText(std::string_view value);
  float FontSize() const { return size; }
  void SetFontSize(float value);
  void SetOverflow(TextOverflow value);

  // Without line breaks but the text's own.
  float PreferredWidth() const;
  // At the present width of the rectangle.
  float PreferredHeight() const;
  LayoutWish Wish(int axis) const override;
  // Of the letter at that byte, from the rectangle's left edge; for texts of one line.
  float CaretAt(int byte) const;

 protected:
  void Build(UiMesh& mesh) override;
  bool IsStale() override;
  float DrawnFor() const override { return drawnFor; }

 private:
  struct Authoring;
  struct Brush;
  void Changed();
  TextLayout& Shaped() const;
  float LineHeight() const;  // of a font size of 1
  float FitInto(const Vec2& room);
  void Write(const Brush& brush, std::vector<Vertex2D>& quads) const;
  float LineStart(const TextLayout::Line& line, float fontSize) const;

  std::string text;
  float size = 40;
  FontWeight weight = FontWeight::Medium;
  TextAlign align = TextAlign::Left;
  TextPlace place = TextPlace::Middle;
  TextOverflow overflow = TextOverflow::Shrink;
  bool wrap = false;
  float spacing = 0;        // between letters, in units
  bool evenDigits = false;  // for numbers that run
  float outline = 0;
  Color outlineColor{0, 0, 0, 1};
  float glow = 0;  // how far it reaches, in units; with an offset it is a shadow
  Color glowColor{0.36f, 0.88f, 0.9f, 1};
  Vec2 glowOffset{0};

  mutable TextLayout layout;
  std::uint32_t builtFor = ~0u;  // generation of the atlas
  float drawnFor = 0;
};

}  // namespace skip
