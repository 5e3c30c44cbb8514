#include "engine/render/Backdrop.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"
#include "engine/render/ScreenPainter.h"

namespace skip {

namespace {
constexpr int kHeight = 160;  // at most; whatever the window, the copy is as soft as this
}

void Backdrop::Fit(int width, int height) {
  if (width == fitWidth && height == fitHeight) return;
  fitWidth = width;
  fitHeight = height;
  halves.clear();
  do {
    width = std::max(width / 2, 1);
    height = std::max(height / 2, 1);
    halves.push_back(RenderTexture::Make(width, height));
  } while (height > kHeight);
  blurred = RenderTexture::Make(width, height);
}

void Backdrop::Make(ScreenPainter& painter, unsigned source, bool topFirst, int width, int height) {
  Fit(width, height);
  if (!blurred->Id()) return;
  if (!blur.shader) blur.shader = engine().renderer->shaders.Load("Blur");
  {
    const Detour detour;
    // Halving with a smooth filter takes the mean of each four pixels.
    for (const auto& half : halves) {
      glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
      glBindFramebuffer(GL_DRAW_FRAMEBUFFER, half->Framebuffer());
      glBlitFramebuffer(0, topFirst ? 0 : height, width, topFirst ? height : 0, 0, 0, half->Width(),
                        half->Height(), GL_COLOR_BUFFER_BIT, GL_LINEAR);
      source = half->Framebuffer();
      topFirst = true;
      width = half->Width();
      height = half->Height();
    }
  }
  static const PropertyName way = "way";
  blur.blend = Blend::Opaque;
  blur.Set(way, Vec4(1.0f / static_cast<float>(width), 0, 0, 0));
  painter.Paint(*halves.back(), *blurred, blur);
  blur.Set(way, Vec4(0, 1.0f / static_cast<float>(height), 0, 0));
  painter.Paint(*blurred, *halves.back(), blur);
  std::swap(blurred, halves.back());
}

}  // namespace skip
