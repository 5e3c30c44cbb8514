#include "engine/render/Renderer.h"

#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/render/Backdrop.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Pass.h"
#include "engine/render/ScreenPainter.h"

namespace skip {

struct Renderer::State {
  explicit State(Renderer& renderer)
      : painter(renderer.shaders),
        batcher(renderer.shaders),
        width(engine().Width()),
        height(engine().Height()) {
    batcher.behind = [this] { return Behind(); };
    if (!Graphics::Ready()) return;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    hasWindow = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
  }

  // What the window shows, or the picture that stands for it.
  void BindOutput() {
    if (hasWindow) {
      glBindFramebuffer(GL_FRAMEBUFFER, 0);
      glViewport(0, 0, width, height);
      Pass pass = Pass::Current();
      pass.size = Vec2(width, height);
      pass.topFirst = false;
      pass.Begin();
      return;
    }
    if (!picture || picture->Width() != width || picture->Height() != height)
      picture = RenderTexture::Make(width, height, /*depth=*/true);
    picture->Bind();
  }

  const Texture* Behind() {
    if (!backdropMade)
      backdrop.Make(painter, hasWindow ? 0 : picture->Framebuffer(), !hasWindow, width, height);
    backdropMade = true;
    return backdrop.Picture().get();
  }

  ScreenPainter painter;
  Batcher batcher;
  Backdrop backdrop;
  bool backdropMade = false;  // in this frame
  int width, height;
  float scale = 1;
  bool hasWindow = false;
  std::shared_ptr<RenderTexture> picture;  // without a window
};

Renderer::Renderer(bool graphics) : state(std::make_unique<State>(*this)) {
  if (graphics && !Graphics::Ready()) Log::Error("there is no graphics context; nothing is drawn");
}
Renderer::~Renderer() = default;

void Renderer::Step(float) {}

void Renderer::Resize(int width, int height) {
  state->width = std::max(width, 1);
  state->height = std::max(height, 1);
}

void Renderer::SetRenderScale(float scale) { state->scale = std::clamp(scale, 0.6f, 1.0f); }
float Renderer::RenderScale() const { return state->scale; }

void Renderer::DrawFrame() {
  if (!Graphics::Ready()) return;
  figures = {};
  state->backdropMade = false;
  Pass pass;
  pass.time = static_cast<float>(engine().clock.Now());
  pass.Begin();
  state->BindOutput();
  glClearColor(0, 0, 0, 1);
  glDepthMask(GL_TRUE);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  if (drawUi) {
    Guarded("drawing the screens", [&] { drawUi(state->batcher); });
    state->batcher.End();
  }
  GlTrash::Empty();
}

void Renderer::Paint(const Texture& source, const RenderTexture& to, const Material& material) {
  state->painter.Paint(source, to, material);
}

std::vector<std::uint8_t> Renderer::ReadPixels(int& width, int& height) {
  width = state->width;
  height = state->height;
  const std::size_t row = static_cast<std::size_t>(width) * 4;
  std::vector<std::uint8_t> pixels(row * static_cast<std::size_t>(height));
  if (!Graphics::Ready()) return pixels;
  state->BindOutput();
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  if (state->hasWindow)
    for (auto top = pixels.begin(), bottom = pixels.end() - static_cast<std::ptrdiff_t>(row);
         top < bottom;
         top += static_cast<std::ptrdiff_t>(row), bottom -= static_cast<std::ptrdiff_t>(row))
      std::swap_ranges(top, top + static_cast<std::ptrdiff_t>(row), bottom);
  // The window has no see-through parts, whatever was drawn.
  for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
  return pixels;
}

bool Renderer::SavePicture(const std::string& file) {
  png_image picture;
  std::memset(&picture, 0, sizeof picture);
  picture.version = PNG_IMAGE_VERSION;
  picture.format = PNG_FORMAT_RGBA;
  int width = 0, height = 0;
  const auto pixels = ReadPixels(width, height);
  picture.width = static_cast<png_uint_32>(width);
  picture.height = static_cast<png_uint_32>(height);
  if (png_image_write_to_file(&picture, file.c_str(), 0, pixels.data(), 0, nullptr)) return true;
  Log::Error(file + ": the picture could not be saved: " + picture.message);
  return false;
}

}  // namespace skip
