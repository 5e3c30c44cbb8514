/*
 * Draws words into the 3D scene as flat quads. Show lays out the text and hands it to the view if
 * it can be seen; DrawFlat then builds the quads from that layout along the directions it is
 * given, so it relies on Show having run. Glyphs are measured at font size 1 and scaled to the
 * world last.
 */
#include "engine/ui/TextMesh.h"

#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Batcher.h"
#include "engine/render/SceneView.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/UiSystem.h"

namespace skip {

struct TextMesh::Authoring {
  static inline const Registered<TextMesh> type{
      "TextMesh",
      {Field("text", &TextMesh::text), Field("size", &TextMesh::size),
       Field("color", &TextMesh::color), Field("materials", &TextMesh::materials),
       Field("order", &TextMesh::order)}};
};

namespace {
constexpr float kDrawnFor = 64;  // pixels: sharp enough from near, and small from afar
}

void TextMesh::Show(SceneView& view) {
  if (text.empty() || color.a < 1.0f / 255) return;
  layout.Set(*engine().ui->fonts, text, {weight});
  layout.Break(0);
  const Vec3 center = object().Position();
  if (!view.Sees(center, layout.Width() * size * object().WorldScale().x)) return;
  MarkVisible();
  view.AddFlat(*this, center, order);
}

void TextMesh::DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) {
  GlyphAtlas& letters = *engine().ui->letters;
  std::vector<Vertex2D> corners;
  // Starts from an empty list, so that it can be run again.
  letters.Gather([&] {
    corners.clear();
    Write(corners, right, up);
  });
  if (!corners.empty())
    batcher.Quads(letters.GetTexture().get(), Ink::Coverage, corners, SharedMaterial().get());
}

void TextMesh::Write(std::vector<Vertex2D>& corners, const Vec3& right, const Vec3& up) const {
  const Font& main = engine().ui->fonts->Main(weight);
  const float scale = size * object().WorldScale().x, line = main.Ascent() + main.Descent();
  const Vec3 middle = object().Position();
  // The first baseline, with the block centred on 0: one line of ascent 1 and descent 0.2 gives
  // 1.2 * (0.5 - 1) + 0.2 = -0.4 and reaches from -0.6 to 0.6.
  float foot = line * (static_cast<float>(layout.Lines().size()) / 2 - 1) + main.Descent();
  for (const TextLayout::Line& row : layout.Lines()) {
    for (int i = row.firstGlyph; i < row.firstGlyph + row.glyphCount; ++i) {
      const TextLayout::Glyph& glyph = layout.Glyphs()[static_cast<std::size_t>(i)];
      const GlyphAtlas::Tile tile = engine().ui->letters->Find(*glyph.font, glyph.id, {kDrawnFor});
      if (tile.size.x <= 0) continue;
      const Vec2 topLeft = Vec2(glyph.x - row.width / 2, foot + glyph.y) + tile.corner / kDrawnFor;
      const auto corner = [&](float x, float y) {
        // Dividing by kDrawnFor turns the tile's pixels back into font units; y is negated because
        // the tile runs down from its top left.
        const Vec2 at = (topLeft + Vec2(x, -y) * tile.size / kDrawnFor) * scale;
        return Vertex2D{middle + right * at.x + up * at.y,
                        glm::mix(tile.uvMin, tile.uvMax, Vec2(x, y)), color};
      };
      for (const Vec2& at : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)})
        corners.push_back(corner(at.x, at.y));
    }
    foot -= line;
  }
}

}  // namespace skip
