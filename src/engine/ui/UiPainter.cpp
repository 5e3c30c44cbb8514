/*
 * Draws the screens in two passes. The first places what is visible in window pixels, drops what
 * falls outside and sorts the rest into batches by material; the second sends the batches to the
 * batcher in order. The pieces of a batch form a list linked by index, since a piece may join a
 * batch that is not the last. Pieces point to graphics of the tree, and each Draw starts by
 * emptying the lists.
 */
#include "engine/ui/UiPainter.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/render/Drawable.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"

namespace skip {

namespace {

constexpr float kFaintest = 1.0f / 255;
// A longer search could join more pieces, but would test more boxes for each of them.
constexpr int kLookBack = 8;    // batches
constexpr float kDeep = 10000;  // pixels; particles may fly out of the plane
constexpr float kEye = 2;       // how far away one looks from, in heights of the window

// Needs at least one vertex; Add turns empty meshes away.
Box BoundsOf(std::span<const Vertex2D> vertices) {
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

void UiPainter::Draw(Batcher& batcher, const UiTree& tree, const Vec2& size, std::uint32_t layers) {
  window = {Vec2(0), size};
  vertices.clear();
  pieces.clear();
  batches.clear();
  for (const UiTree::Item& item : tree.Items()) {
    const float alpha = tree.AlphaOf(item);
    const Component& component =
        item.graphic ? static_cast<Component&>(*item.graphic) : *item.particles;
    if (alpha < kFaintest || !(layers >> component.object().Layer() & 1)) continue;
    if (!item.graphic) {
      // Particles get a batch of their own, whose first stays -1, so the loop over pieces passes
      // it by.
      batches.push_back({nullptr, item.particles, tree.MaskOf(item), alpha, -1, -1});
      continue;
    }
    // At half alpha the backdrop gets 0.125 and the letters 0.5; it is added first and so lies
    // beneath them.
    const Graphic& graphic = *item.graphic;
    // A dark outline leaves before its letters do, or it would turn them grey.
    Add(graphic, graphic.mesh.backdrop, false, alpha * alpha * alpha, tree.MaskOf(item));
    Add(graphic, graphic.mesh.vertices, !graphic.mesh.indices.empty(), alpha, tree.MaskOf(item));
  }

  batcher.Begin(glm::ortho(0.0f, size.x, 0.0f, size.y, -kDeep, kDeep));
  for (const Batch& batch : batches) {
    if (batch.particles) {
      // Clip and fade are put back after use, or they would reach the next batch.
      if (batch.mask) batcher.SetClip(*batch.mask);
      batcher.fade = batch.alpha;
      engine().renderer->DrawOnScreen(*batch.particles, batcher);
      batcher.fade = 1;
      if (batch.mask) batcher.SetClip(std::nullopt);
    }
    for (int i = batch.first; i >= 0; i = pieces[static_cast<std::size_t>(i)].next)
      Send(batcher, pieces[static_cast<std::size_t>(i)], batch.material);
  }
}

void UiPainter::Send(Batcher& batcher, const Piece& piece, const Material* material) const {
  const UiMesh& mesh = piece.graphic->mesh;
  // A piece keeps an index, not a pointer, because vertices may move while it grows. The mesh's
  // triangle indices count from the start of this span.
  const std::span corners(&vertices[piece.first], piece.count);
  if (piece.mask) batcher.SetClip(*piece.mask);
  if (piece.triangles)
    batcher.Triangles(mesh.texture.get(), mesh.ink, corners, mesh.indices, material);
  else
    batcher.Quads(mesh.texture.get(), mesh.ink, corners, material);
  if (piece.mask) batcher.SetClip(std::nullopt);
}

void UiPainter::Add(const Graphic& graphic, const std::vector<Vertex2D>& mesh, bool triangles,
                    float alpha, const Pane* mask) {
  if (mesh.empty()) return;
  // What has faded away costs nothing, however large it is. A material may show
  // more than its colour.
  const auto isFaint = [alpha](const Vertex2D& corner) {
    return corner.color.a * alpha < kFaintest;
  };
  if (!graphic.material && std::ranges::all_of(mesh, isFaint)) return;
  const std::size_t first = vertices.size();
  Place(graphic, mesh, alpha);
  const Box bounds = BoundsOf({&vertices[first], mesh.size()});
  // The corners had to be placed to be measured; those out of sight are taken off again.
  if (Apart(bounds, window) || (mask && Apart(bounds, *mask))) return vertices.resize(first);
  if (mask && Within(bounds, mask->Clear())) mask = nullptr;
  Batch& batch = BatchFor(graphic.material.get(), bounds);
  // Hangs the piece at the end of the batch's list. The reference to the batch stays good, as
  // batches does not grow in between.
  const int number = static_cast<int>(pieces.size());
  pieces.push_back({&graphic, mask, bounds, first, mesh.size(), triangles, -1});
  if (batch.last >= 0) pieces[static_cast<std::size_t>(batch.last)].next = number;
  if (batch.first < 0) batch.first = number;
  batch.last = number;
}

void UiPainter::Place(const Graphic& graphic, const std::vector<Vertex2D>& mesh, float alpha) {
  const Mat4& world = graphic.object().WorldMatrix();
  const Vec2 right(world[0]), up(world[1]), middle = window.Center();
  Vec2 origin(world[3]);
  // Letters are sharp on whole pixels; while they grow or turn it does not matter.
  const float drawnFor = graphic.DrawnFor();
  if (drawnFor > 0 && std::abs(right.x - drawnFor) < 1e-3f && right.y == 0)
    origin = glm::round(origin);
  const float shade = graphic.shade;
  const float eye = kEye * window.Size().y;
  const bool leans = world[0].z != 0 || world[1].z != 0;  // a card that turns over
  for (const Vertex2D& vertex : mesh) {
    const Color& color = vertex.color;
    Vec2 place = origin + right * vertex.position.x + up * vertex.position.y;
    if (leans) {
      const float depth =
          world[3].z + world[0].z * vertex.position.x + world[1].z * vertex.position.y;
      // In a window 1000 high the eye is 2000 away, so at depth 500 a corner 100 from the middle
      // moves to 80. The lower limit of 1 keeps corners at or behind the eye from dividing by zero
      // or flipping over.
      place = middle + (place - middle) * (eye / std::max(eye + depth, 1.0f));
    }
    vertices.push_back({Vec3(place, 0),
                        vertex.uv,
                        {color.r * shade, color.g * shade, color.b * shade, color.a * alpha},
                        vertex.extra});
  }
}

// An earlier batch of the material, if nothing drawn since lies under the new piece.
UiPainter::Batch& UiPainter::BatchFor(const Material* material, const Box& bounds) {
  const int count = static_cast<int>(batches.size());
  // Joining an earlier batch draws the piece before the batches in between, so the search ends at
  // the first that overlaps it. With materials A, B, A the third piece joins the first if it lies
  // apart from B.
  for (int i = count - 1; i >= std::max(0, count - kLookBack); --i) {
    Batch& batch = batches[static_cast<std::size_t>(i)];
    // No bounds are kept for particles, so nothing may be moved to before them.
    if (batch.particles) break;
    if (batch.material == material) return batch;
    if (Covers(batch, bounds)) break;
  }
  return batches.emplace_back(Batch{material, nullptr, nullptr, 1, -1, -1});
}

// Compares bounding boxes, so it may answer yes where the shapes themselves do not meet.
bool UiPainter::Covers(const Batch& batch, const Box& bounds) const {
  for (int i = batch.first; i >= 0; i = pieces[static_cast<std::size_t>(i)].next)
    if (!Apart(pieces[static_cast<std::size_t>(i)].bounds, bounds)) return true;
  return false;
}

}  // namespace skip
