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
  struct Look {  // what a program is made for
    std::weak_ptr<Shader> shader;
    Blend blend;
    bool depthTest, depthWrite;
    bool operator==(const Look& other) const {
      return shader.lock() == other.shader.lock() && blend == other.blend &&
             depthTest == other.depthTest && depthWrite == other.depthWrite;
    }
  };
  void DrawFlat(const Material* material, Batcher& batcher);
  void DrawMesh(const Material& material, Batcher& batcher, SceneView& view);

  std::vector<Look> known;
  std::shared_ptr<Mesh> dot;
  std::shared_ptr<RenderTexture> aside;
};

}  // namespace skip
