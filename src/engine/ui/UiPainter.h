#pragma once

#include <vector>

#include "engine/render/Batcher.h"
#include "engine/ui/UiTree.h"

namespace skip {

// Puts the graphics of a tree where they stand in the window and draws them.
// What has the same material is drawn together as far as nothing lies between,
// so that a list of glass cards takes no more calls than one card.
class UiPainter {
 public:
  void Draw(Batcher& batcher, const UiTree& tree, const Vec2& window, std::uint32_t layers);

 private:
  struct Piece {
    const Graphic* graphic;
    const Pane* mask;  // none: nothing is cut off
    Box bounds;
    std::size_t first, count;  // in `vertices`
    bool triangles;
    int next;  // in the same batch, or -1
  };
  struct Batch {
    const Material* material;
    Drawable* particles;  // alone in their batch
    const Pane* mask;     // of the particles
    float alpha;          // of the particles
    int first, last;      // pieces
  };
  void Add(const Graphic& graphic, const std::vector<Vertex2D>& mesh, bool triangles, float alpha,
           const Pane* mask);
  void Send(Batcher& batcher, const Piece& piece, const Material* material) const;
  void Place(const Graphic& graphic, const std::vector<Vertex2D>& mesh, float alpha);
  Batch& BatchFor(const Material* material, const Box& bounds);
  bool Covers(const Batch& batch, const Box& bounds) const;

  Box window;
  std::vector<Vertex2D> vertices;
  std::vector<Piece> pieces;
  std::vector<Batch> batches;
};

}  // namespace skip
