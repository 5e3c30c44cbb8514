#pragma once

#include <gmock/gmock.h>

#include <array>

#include "engine/EngineFixture.h"
#include "engine/core/Log.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"

namespace skip {

struct WithGraphics {
  Graphics graphics{540, 960};  // lives longer than the engine, which begins with that size
};

// An engine that draws small pictures, and reads them back.
class DrawingTest : protected WithGraphics, public EngineTest {
 protected:
  DrawingTest() {
    Resize(40, 30);
    listener = Log::Listen([this](LogKind kind, std::string_view text) {
      if (kind == LogKind::Error) errors.emplace_back(text);
    });
  }
  ~DrawingTest() override { Log::Forget(listener); }

  Renderer& renderer() { return *running->renderer; }
  void Resize(int width, int height) {
    graphics.Resize(width, height);
    running->Resize(width, height);
  }
  // Starts again with what has been written into the package.
  void Reload() {
    Restart();
    Resize(40, 30);
  }

  // Draws one frame with these flat things, in pixels with the origin bottom left.
  template <class Draw>
  void DrawFlat(Draw draw) {
    renderer().drawUi = [&](Batcher& batcher) {
      const auto width = static_cast<float>(running->Width()),
                 height = static_cast<float>(running->Height());
      Mat4 pixels(1);
      pixels[0][0] = 2 / width;
      pixels[1][1] = 2 / height;
      pixels[3] = {-1, -1, 0, 1};
      batcher.Begin(pixels);
      draw(batcher);
      batcher.End();
      calls = batcher.DrawCalls();
    };
    renderer().DrawFrame();
    renderer().drawUi = nullptr;
    picture = renderer().ReadPixels(pictureWidth, pictureHeight);
  }

  static std::array<Vertex2D, 4> Quad(const Box& at, const Color& color = {}) {
    return {{{{at.min.x, at.max.y, 0}, {0, 0}, color},
             {{at.max.x, at.max.y, 0}, {1, 0}, color},
             {{at.max.x, at.min.y, 0}, {1, 1}, color},
             {{at.min.x, at.min.y, 0}, {0, 1}, color}}};
  }

  // The pixel's colour as text, origin top left: "FF8000".
  std::string Pixel(int x, int y) const {
    const std::uint8_t* at = &picture[static_cast<std::size_t>((y * pictureWidth + x) * 4)];
    char text[8];
    std::snprintf(text, sizeof text, "%02X%02X%02X", at[0], at[1], at[2]);
    return text;
  }

  static std::shared_ptr<Texture> Plain(std::uint32_t abgr) {
    return Texture::Make(1, 1, Texture::Format::Rgba8, &abgr);
  }

  std::vector<std::string> errors;
  std::vector<std::uint8_t> picture;
  int pictureWidth = 0, pictureHeight = 0, calls = 0, listener = 0;
};

}  // namespace skip
