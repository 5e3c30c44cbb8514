#include "engine/ui/UiPainter.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Object.h"
#include "engine/ui/Graphic.h"

namespace skip {

namespace {

constexpr float kFaintest = 1.0f / 255;

Box BoundsOf(const std::vector<Vertex2D>& vertices) {
  Box box{Vec2(vertices.front().position), Vec2(vertices.front().position)};
  for (const Vertex2D& vertex : vertices) {
    box.min = glm::min(box.min, Vec2(vertex.position));
    box.max = glm::max(box.max, Vec2(vertex.position));
  }
  return box;
}

bool Apart(const Box& a, const Box& b) {
  return a.max.x <= b.min.x || a.min.x >= b.max.x || a.max.y <= b.min.y || a.min.y >= b.max.y;
}

bool Within(const Box& inner, const Box& outer) {
  return glm::min(inner.min, outer.min) == outer.min && glm::max(inner.max, outer.max) == outer.max;
}

}  // namespace

void UiPainter::Draw(Batcher& batcher, const UiTree& tree, const Vec2& window,
                     std::uint32_t layers) {
  const Box whole{Vec2(0), window};
  batcher.Begin(glm::ortho(0.0f, window.x, 0.0f, window.y, -1.0f, 1.0f));
  for (const UiTree::Item& item : tree.Items()) {
    const Graphic& graphic = *item.graphic;
    const float alpha = tree.AlphaOf(item);
    if (alpha < kFaintest || !(layers >> graphic.object().Layer() & 1)) continue;
    const Box* mask = tree.MaskOf(item);
    const UiMesh& mesh = graphic.mesh;
    const auto draw = [&](const std::vector<Vertex2D>& vertices, bool triangles) {
      if (vertices.empty()) return;
      Place(graphic, vertices, alpha);
      const Box bounds = BoundsOf(placed);
      if (Apart(bounds, whole) || (mask && Apart(bounds, *mask))) return;
      const bool cut = mask && !Within(bounds, *mask);
      if (cut) batcher.SetClip(*mask);
      if (triangles)
        batcher.Triangles(mesh.texture, mesh.ink, placed, mesh.indices, graphic.material.get());
      else
        batcher.Quads(mesh.texture, mesh.ink, placed, graphic.material.get());
      if (cut) batcher.SetClip(std::nullopt);
    };
    draw(mesh.backdrop, false);
    draw(mesh.vertices, !mesh.indices.empty());
  }
  batcher.End();
}

void UiPainter::Place(const Graphic& graphic, const std::vector<Vertex2D>& mesh, float alpha) {
  const Mat4& world = graphic.object().WorldMatrix();
  const Vec2 right(world[0]), up(world[1]);
  Vec2 origin(world[3]);
  // Letters were drawn for whole pixels; once they turn it does not matter.
  if (graphic.SnapsToPixels() && right.y == 0 && up.x == 0) origin = glm::round(origin);
  placed.resize(mesh.size());
  for (std::size_t i = 0; i < mesh.size(); ++i) {
    const Vertex2D& vertex = mesh[i];
    const Color& color = vertex.color;
    const float shade = graphic.shade;
    placed[i] = {Vec3(origin + right * vertex.position.x + up * vertex.position.y, 0),
                 vertex.uv,
                 {color.r * shade, color.g * shade, color.b * shade, color.a * alpha},
                 vertex.extra};
  }
}

}  // namespace skip
