#pragma once

#include "engine/render/Texture.h"

namespace skip {

// A texture that can be drawn into: a smaller scene, a blurred copy, a model
// in a menu. Like every texture it keeps its first row on top.
class RenderTexture : public Texture {
 public:
  static std::shared_ptr<RenderTexture> Make(int width, int height, bool depth = false);
  ~RenderTexture() override;

  // From now on everything is drawn into it, by a pass that begins with the
  // current one's values and this size.
  void Bind() const;
  unsigned Framebuffer() const { return framebuffer; }
  bool HasDepth() const { return depth != 0; }

 private:
  unsigned framebuffer = 0, depth = 0;
};

}  // namespace skip
