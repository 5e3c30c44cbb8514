#include "engine/render/Backdrop.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"
#include "engine/render/ScreenPainter.h"

namespace skip {

namespace {
constexpr int kHeight = 120;  // at most; whatever the window, the copy is as soft as this

// A blur over 5 × 5 pixels with nine reads: the outer ones lie between pixels, where the
// texture unit mixes four.
constexpr const char* kBlur = R"(#pragma screen
uniform highp vec4 pixel;  // its width and height
#pragma fragment
vec3 At(float x, float y) { return texture(source, uv + vec2(x, y) * 1.3 * pixel.xy).rgb; }
void main() {
  ink = vec4(At(0.0, 0.0) * 0.2 +
             (At(1.0, 0.0) + At(-1.0, 0.0) + At(0.0, 1.0) + At(0.0, -1.0)) * 0.12 +
             (At(1.0, 1.0) + At(-1.0, 1.0) + At(1.0, -1.0) + At(-1.0, -1.0)) * 0.08, 1.0);
})";
}  // namespace

void Backdrop::Fit(int width, int height) {
  if (width == fitWidth && height == fitHeight) return;
  fitWidth = width;
  fitHeight = height;
  steps.clear();
  // The first step is a long one; what it leaves out, the others blur over.
  for (int part = 4; steps.empty() || height > kHeight; part = 2) {
    width = std::max(width / part, 1);
    height = std::max(height / part, 1);
    steps.push_back(RenderTexture::Make(width, height));
  }
  blurred = RenderTexture::Make(width, height);
}

void Backdrop::Make(ScreenPainter& painter, unsigned source, bool topFirst, int width, int height) {
  Fit(width, height);
  if (!blurred->Id()) return;
  if (!blur.shader) blur.shader = engine().renderer->shaders.Make("the blur behind glass", kBlur);
  {
    const Detour detour;
    for (const auto& step : steps) {
      glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
      glBindFramebuffer(GL_DRAW_FRAMEBUFFER, step->Framebuffer());
      glBlitFramebuffer(0, topFirst ? 0 : height, width, topFirst ? height : 0, 0, 0, step->Width(),
                        step->Height(), GL_COLOR_BUFFER_BIT, GL_LINEAR);
      source = step->Framebuffer();
      topFirst = true;
      width = step->Width();
      height = step->Height();
    }
  }
  static const PropertyName pixel = "pixel";
  blur.blend = Blend::Opaque;
  blur.Set(pixel, Vec4(1.0f / static_cast<float>(width), 1.0f / static_cast<float>(height), 0, 0));
  painter.Paint(*steps.back(), *blurred, blur);
}

}  // namespace skip
