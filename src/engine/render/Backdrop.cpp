#include "engine/render/Backdrop.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"
#include "engine/render/ScreenPainter.h"

namespace skip {

namespace {
constexpr int kHeight = 160;  // at most; whatever the window, the copy is as soft as this

// One of two passes that make a picture soft; the other goes the other way.
// Each outer reading lies between two pixels and takes both, so five see nine.
constexpr const char* kBlur = R"(#pragma screen
uniform highp vec4 way;  // one pixel to the side, or one up
#pragma fragment
void main() {
  vec3 sum = texture(source, uv).rgb * 0.2270;
  sum += (texture(source, uv + way.xy * 1.3846).rgb + texture(source, uv - way.xy * 1.3846).rgb) * 0.3162;
  sum += (texture(source, uv + way.xy * 3.2308).rgb + texture(source, uv - way.xy * 3.2308).rgb) * 0.0703;
  ink = vec4(sum, 1.0);
})";
}  // namespace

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
  if (!blur.shader)
    blur.shader = engine().renderer->shaders.Make("the blur of the backdrop", kBlur);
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
