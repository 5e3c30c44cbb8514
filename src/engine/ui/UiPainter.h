#pragma once

#include <vector>

#include "engine/render/Batcher.h"
#include "engine/ui/UiTree.h"

namespace skip {

// Puts the graphics of a tree where they stand in the window and draws them.
class UiPainter {
 public:
  void Draw(Batcher& batcher, const UiTree& tree, const Vec2& window, std::uint32_t layers);

 private:
  void Place(const Graphic& graphic, const std::vector<Vertex2D>& mesh, float alpha);

  std::vector<Vertex2D> placed;
};

}  // namespace skip
