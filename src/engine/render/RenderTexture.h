#pragma once

#include "engine/render/Texture.h"

namespace skip {

// A texture that can be drawn into: a smaller scene, a blurred copy, a model
// in a menu. Like every texture it keeps its first row on top.
class RenderTexture : public Texture {
 public:
  static std::shared_ptr<RenderTexture> Make(int width, int height, bool depth = false);
  // The window itself. It can be drawn into, too, but never drawn from.
  static std::shared_ptr<RenderTexture> OfWindow(int width, int height);
  // One of the same size that uses the same depth, for pictures that are drawn by turns.
  std::shared_ptr<RenderTexture> MakeOther() const { return Make(width, height, depth); }
  ~RenderTexture() override;

  // From now on everything is drawn into it, by a pass that begins with the
  // current one's values and this size.
  void Bind() const;
  unsigned Framebuffer() const { return framebuffer; }
  bool HasDepth() const { return depth != nullptr; }

 private:
  struct Depth {
    unsigned id = 0;
    Depth(int width, int height);
    ~Depth();
  };
  static std::shared_ptr<RenderTexture> Make(int width, int height,
                                             std::shared_ptr<const Depth> depth);

  unsigned framebuffer = 0;  // that of the window is 0
  std::shared_ptr<const Depth> depth;
};

}  // namespace skip
