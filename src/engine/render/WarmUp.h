#pragma once

#include <memory>
#include <vector>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTexture.h"

namespace skip {

class Batcher;
class SceneView;
class ScreenPainter;

// Draws every new look once where nobody sees it. The graphics side makes its
// programs ready at the first use, which takes longer than a frame: better while
// a screen loads than when the pebble lands.
class WarmUp {
 public:
  void Run(const std::vector<MaterialRef>& looks, Batcher& batcher, SceneView& view,
           ScreenPainter& painter);

 private:
  void DrawFlat(const Material* material, Batcher& batcher);
  void DrawMesh(const Material& material, Batcher& batcher, SceneView& view);

  bool begun = false;
  std::shared_ptr<Mesh> dot;
  std::shared_ptr<RenderTexture> aside;
};

}  // namespace skip
