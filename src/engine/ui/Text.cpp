/*
 * Turns a string into textured quads for a screen and tells the layout how much room it wants.
 * Setters only mark what is out of date; Build later fits the text into the rectangle, which
 * breaks the lines and picks the font size, and writes glow, outline and letters from those lines.
 * Measuring, drawing and the caret share one mutable TextLayout, whose figures are for a font size
 * of 1 and get multiplied by the real size.
 */
#include "engine/ui/Text.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiSystem.h"

namespace skip {

template <>
inline constexpr EnumName<FontWeight> kEnumNames<FontWeight>[] = {{"light", FontWeight::Light},
                                                                  {"regular", FontWeight::Regular},
                                                                  {"medium", FontWeight::Medium},
                                                                  {"bold", FontWeight::Bold}};
template <>
inline constexpr EnumName<TextAlign> kEnumNames<TextAlign>[] = {
    {"left", TextAlign::Left}, {"center", TextAlign::Center}, {"right", TextAlign::Right}};
template <>
inline constexpr EnumName<TextPlace> kEnumNames<TextPlace>[] = {
    {"top", TextPlace::Top}, {"middle", TextPlace::Middle}, {"bottom", TextPlace::Bottom}};
template <>
inline constexpr EnumName<TextOverflow> kEnumNames<TextOverflow>[] = {
    {"shrink", TextOverflow::Shrink}, {"dots", TextOverflow::Dots}, {"show", TextOverflow::Show}};

struct Text::Authoring {
  static inline const Registered<Text, Graphic> type{"Text",
                                                     {
                                                         Field("text", &Text::text),
                                                         Field("size", &Text::size),
                                                         Field("weight", &Text::weight),
                                                         Field("align", &Text::align),
                                                         Field("place", &Text::place),
                                                         Field("overflow", &Text::overflow),
                                                         Field("wrap", &Text::wrap),
                                                         Field("spacing", &Text::spacing),
                                                         Field("evenDigits", &Text::evenDigits),
                                                         Field("outline", &Text::outline),
                                                         Field("outlineColor", &Text::outlineColor),
                                                         Field("glow", &Text::glow),
                                                         Field("glowColor", &Text::glowColor),
                                                         Field("glowOffset", &Text::glowOffset),
                                                     }};
};

namespace {
constexpr float kSmallest = 2.0f / 3;  // share of the size that shrinking may leave
// From 40 the tries are 38, 36.1 and so on down to 27.9: an eighth step would give 26.5, below the
// two thirds at 26.7.
constexpr float kStep = 0.95f;         // few sizes, so that few letters have to be drawn
}  // namespace

// How one layer of the letters is drawn.
struct Text::Brush {
  float fontSize;
  float pixels;  // of a unit
  Color color;
  float spread = 0, softness = 0;  // units
  Vec2 offset{0};
};

void Text::Changed() {
  Redraw();
  AskForLayout();
}

void Text::SetText(std::string_view value) {
  if (text == value) return;
  text = value;
  Changed();
}

void Text::SetFontSize(float value) {
  if (size == value) return;
  size = value;
  Changed();
}

// The preferred sizes do not depend on the overflow, so no new layout is asked for.
void Text::SetOverflow(TextOverflow value) {
  overflow = value;
  Redraw();
}

// Shapes for a font size of 1, so the spacing is divided by the size: 4 units at size 40 become
// 0.1. Whoever reads the lines afterwards has to call Break for their own width first.
TextLayout& Text::Shaped() const {
  layout.Set(*engine().ui->fonts, text, {weight, size > 0 ? spacing / size : 0, evenDigits});
  return layout;
}

float Text::LineHeight() const {
  const Font& font = engine().ui->fonts->Main(weight);
  return font.Ascent() + font.Descent();
}

float Text::PreferredWidth() const { return Shaped().NaturalWidth() * size; }

float Text::PreferredHeight() const {
  TextLayout& shaped = Shaped();
  // 0 sets no limit to the lines; it serves a text that does not wrap or has no rectangle.
  const float width = wrap && object().GetRect() ? object().GetRect()->Width() : 0;
  shaped.Break(size > 0 ? width / size : 0);
  return static_cast<float>(shaped.Lines().size()) * LineHeight() * size;
}

// The height follows from the present width, so a wrapping text needs its width settled before its
// height is asked.
LayoutWish Text::Wish(int axis) const {
  return {axis == 0 ? PreferredWidth() : PreferredHeight(), 0};
}

// Breaks the lines so that they fit; answers the font size for it.
float Text::FitInto(const Vec2& room) {
  TextLayout& shaped = Shaped();
  if (size <= 0) return 0;
  const float line = LineHeight();
  if (overflow == TextOverflow::Show) {
    shaped.Break(wrap ? room.x / size : 0);
    return size;
  }
  // For Dots the limit is the size itself, so not even one step down is allowed.
  const float smallest = overflow == TextOverflow::Shrink ? size * kSmallest : size;
  if (!wrap) {
    float fitted = size;
    while (shaped.NaturalWidth() * fitted > room.x && fitted * kStep >= smallest) fitted *= kStep;
    // The least width keeps a rectangle of no width from passing 0, which would mean no limit.
    shaped.Break(std::max(room.x, 0.01f) / fitted, 0, /*wrap=*/false);
    return fitted;
  }
  // Each size breaks the lines anew, since smaller letters put more on a line and may save a whole
  // one.
  for (float fitted = size;; fitted *= kStep) {
    shaped.Break(room.x / fitted);
    if (static_cast<float>(shaped.Lines().size()) * line * fitted <= room.y + 0.5f) {
      if (align == TextAlign::Center) shaped.Balance();
      return fitted;
    }
    if (fitted * kStep >= smallest) continue;
    // Even the smallest size is too tall, so only as many lines stay as fit, but at least one: a
    // room 80 high at size 27.9 and line height 1.2 gives 80.5 / 33.5, thus 2.
    shaped.Break(room.x / fitted, std::max(1, static_cast<int>((room.y + 0.5f) / (line * fitted))));
    return fitted;
  }
}

bool Text::IsStale() { return builtFor != engine().ui->letters->Generation(); }

void Text::Build(UiMesh& mesh) {
  GlyphAtlas& letters = *engine().ui->letters;
  auto* canvas = object().GetAbove<Canvas>();
  drawnFor = canvas ? canvas->Top().Scale() : 1;
  const Brush brush{FitInto(object().GetRect()->Size()), drawnFor, GetColor()};
  // The work clears the mesh and notes the generation first, so that it can be run again from the
  // start.
  letters.Gather([&] {
    builtFor = letters.Generation();
    mesh.Clear();
    const auto below = [&](float spread, float softness, const Color& color, const Vec2& offset) {
      Brush lower = brush;
      lower.spread = spread;
      lower.softness = softness;
      lower.color = color.WithAlpha(color.a * brush.color.a);
      lower.offset = offset;
      Write(lower, mesh.backdrop);
    };
    // The glow is written first and so lies under the outline; its spread makes it start from the
    // outlined shape.
    if (glow > 0) below(outline, glow, glowColor, glowOffset);
    if (outline > 0) below(outline, 0, outlineColor, Vec2(0));
    Write(brush, mesh.vertices);
  });
  mesh.texture = letters.GetTexture();
  mesh.ink = Ink::Coverage;
}

float Text::LineStart(const TextLayout::Line& line, float fontSize) const {
  const Box box = object().GetRect()->Local();
  const float rest = box.Size().x - line.width * fontSize;
  const float lean = align == TextAlign::Left ? 0 : align == TextAlign::Center ? 0.5f : 1;
  return box.min.x + rest * (Rect::Mirrored() ? 1 - lean : lean);
}

void Text::Write(const Brush& brush, std::vector<Vertex2D>& quads) const {
  GlyphAtlas& letters = *engine().ui->letters;
  const Font& main = engine().ui->fonts->Main(weight);
  const Box box = object().GetRect()->Local();
  const float step = LineHeight() * brush.fontSize;
  const float block = step * static_cast<float>(layout.Lines().size());
  // Y points up and the block hangs from here: 60 of text in a box of 100 drops by 20 for middle
  // and by 40 for bottom.
  float top = box.max.y;
  if (place != TextPlace::Top)
    top -= (box.Size().y - block) * (place == TextPlace::Middle ? 0.5f : 1);

  GlyphLook look{brush.fontSize * brush.pixels, 0, brush.spread * brush.pixels,
                 brush.softness * brush.pixels};
  // Small letters are drawn for quarters of a pixel, so that their distances stay even.
  const float shifts = look.softness > 0 || look.size > 48 ? 1 : look.size > 24 ? 2 : 4;
  for (const TextLayout::Line& line : layout.Lines()) {
    const float start = LineStart(line, brush.fontSize) + brush.offset.x;
    const float foot = top - main.Ascent() * brush.fontSize + brush.offset.y;
    top -= step;
    for (int i = line.firstGlyph; i < line.firstGlyph + line.glyphCount; ++i) {
      const TextLayout::Glyph& glyph = layout.Glyphs()[static_cast<std::size_t>(i)];
      const float pen =
          std::round((start + glyph.x * brush.fontSize) * brush.pixels * shifts) / shifts;
      // The pen is split: 10.3 with four shifts rounds to 10.25, so the atlas draws the letter
      // 0.25 further right and the quad itself stands on the whole pixel 10.
      look.shift = pen - std::floor(pen);
      const GlyphAtlas::Tile tile = letters.Find(*glyph.font, glyph.id, look);
      if (tile.size.x <= 0) continue;
      const Vec2 corner =
          Vec2(std::floor(pen), std::round((foot + glyph.y * brush.fontSize) * brush.pixels)) +
          tile.corner;
      const Box quad{Vec2(corner.x, corner.y - tile.size.y) / brush.pixels,
                     Vec2(corner.x + tile.size.x, corner.y) / brush.pixels};
      UiMesh::AddQuad(quads, quad, tile.uvMin, tile.uvMax, brush.color);
    }
  }
}

float Text::CaretAt(int byte) const {
  // Letters count in UTF-16 there: two units for what takes four bytes here.
  int letter = 0;
  // Bytes of the form 10xxxxxx continue a letter and add nothing.
  for (int i = 0; i < byte && i < static_cast<int>(text.size()); ++i) {
    const auto unit = static_cast<unsigned char>(text[static_cast<std::size_t>(i)]);
    letter += unit >= 0xF0 ? 2 : (unit & 0xC0) != 0x80;
  }
  // Measured at the full size, not a shrunken one, so the caret matches the letters only where
  // FitInto keeps the size.
  TextLayout& shaped = Shaped();
  shaped.Break(0);
  const float start = shaped.Lines().empty() ? 0
                                             : LineStart(shaped.Lines().front(), size) -
                                                   object().GetRect()->Local().min.x;
  return start + shaped.CaretAt(letter) * size;
}

}  // namespace skip
