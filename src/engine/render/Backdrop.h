#pragma once

#include <memory>
#include <vector>

#include "engine/render/Material.h"
#include "engine/render/RenderTexture.h"

namespace skip {

class ScreenPainter;

// A small, soft copy of a picture: what one sees through glass panels, and the
// still backgrounds of windows.
class Backdrop {
 public:
  // `source` is a framebuffer, 0 the window's. The copy is a texture of its
  // own that the next call paints over.
  void Make(ScreenPainter& painter, unsigned source, bool topFirst, int width, int height);
  const std::shared_ptr<RenderTexture>& Picture() const { return blurred; }

 private:
  void Fit(int width, int height);
  Material blur;
  int fitWidth = 0, fitHeight = 0;
  std::vector<std::shared_ptr<RenderTexture>> steps;  // each smaller than the one before
  std::shared_ptr<RenderTexture> blurred;
};

}  // namespace skip
