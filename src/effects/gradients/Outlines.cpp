/*
 * Draws outlines by rewriting the mesh of a graphic in ModifyMesh. BetterOutline multiplies the
 * geometry and needs no special material, while OutlineEx keeps the number of vertices, widens
 * each quad and leaves the line to the "Outline" material. That material gets its colour and width
 * during ModifyMesh, so a changed field shows only after Refresh.
 */
#include "effects/gradients/Outlines.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"

namespace skip {

static const Registered<BetterOutline> registeredCopies{
    "BetterOutline",
    {Field("effectColor", &BetterOutline::effectColor),
     Field("effectDistance", &BetterOutline::effectDistance),
     Field("useGraphicAlpha", &BetterOutline::useGraphicAlpha)}};
static const Registered<OutlineEx> registeredShader{
    "OutlineEx",
    {Field("OutlineColor", &OutlineEx::OutlineColor),
     Field("OutlineWidth", &OutlineEx::OutlineWidth)}};

namespace {
// Keeps the diagonal copies as far away as the straight ones, at a distance of about 1 before
// scaling.
constexpr float kDiagonal = 0.707f;
constexpr Vec2 kCopies[] = {{-kDiagonal, -kDiagonal},
                            {-kDiagonal, kDiagonal},
                            {kDiagonal, -kDiagonal},
                            {kDiagonal, kDiagonal},
                            {-1, 0},
                            {1, 0},
                            {0, -1},
                            {0, 1}};
}  // namespace

// The result has nine times the vertices. Indices have 16 bits, so the incoming mesh may hold at
// most 7281 vertices, which makes 65529.
void BetterOutline::ModifyMesh(UiMesh& mesh) {
  const std::vector<Vertex2D> letters = mesh.vertices;
  const std::vector<std::uint16_t> corners = mesh.indices;
  mesh.vertices.clear();
  mesh.indices.clear();
  const auto add = [&](const Vec2& by, bool copy) {
    // Indices count from the start of their own copy: with 4 vertices in the source, the third
    // copy starts at 8 and its corner 2 becomes 10.
    const auto first = static_cast<std::uint16_t>(mesh.vertices.size());
    for (Vertex2D vertex : letters) {
      vertex.position += Vec3(by, 0);
      // With useGraphicAlpha the line fades along with the text: 0.5 in effectColor and 0.4 in the
      // vertex give 0.2.
      if (copy)
        vertex.color =
            effectColor.WithAlpha(effectColor.a * (useGraphicAlpha ? vertex.color.a : 1));
      mesh.vertices.push_back(vertex);
    }
    for (const std::uint16_t corner : corners)
      mesh.indices.push_back(static_cast<std::uint16_t>(first + corner));
  };
  for (const Vec2& copy : kCopies) add(copy * effectDistance, true);
  add(Vec2(0), false);  // over them
}

void OutlineEx::OnStarted() {
  auto* graphic = object().Get<Graphic>();
  if (!graphic) return;
  material = engine().renderer->materials.LoadFresh("Outline");
  graphic->SetMaterial(material);
  // A mesh built before this point has not passed its colour and width to the material, so it is
  // built again.
  Refresh();
}

void OutlineEx::ModifyMesh(UiMesh& mesh) {
  const float width = static_cast<float>(OutlineWidth);
  if (material) {
    material->Set("outlineColor", OutlineColor);
    material->Set("outlineWidth", width);
  }
  // Takes whole quads only; an incomplete rest or an empty mesh is left alone.
  for (std::size_t i = 0; i + 3 < mesh.vertices.size(); i += 4) {
    Vertex2D* quad = &mesh.vertices[i];  // top left, top right, bottom right, bottom left
    // Size and uv span are measured before any corner moves. For a quad of 20 by 10 and a width of
    // 2, out is (0.1, 0.2), and extra then runs from (-0.1, -0.2) at the top left to (1.1, 1.2) at
    // the bottom right.
    const Vec2 low = Vec2(quad[3].position), high = Vec2(quad[1].position), size = high - low;
    const Vec2 out = {size.x == 0 ? 0 : width / size.x, size.y == 0 ? 0 : width / size.y};
    const Vec2 way = quad[2].uv - quad[0].uv;
    constexpr Vec2 kOut[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};  // as pictures lie
    for (int corner = 0; corner < 4; ++corner) {
      const Vec2& to = kOut[corner];
      // The y is turned round because kOut counts downwards and positions count upwards.
      quad[corner].position += Vec3(to.x * width, -to.y * width, 0);
      quad[corner].uv += to * out * way;
      // Where it lies in its own picture: beyond 0 and 1 there is only the line.
      quad[corner].extra = Vec2(0.5f) + to * (Vec2(0.5f) + out);
    }
  }
}

}  // namespace skip
