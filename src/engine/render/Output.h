#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/render/RenderTexture.h"

namespace skip {

class ScreenPainter;

// What the player sees: the window or, where there is none, a picture of its size.
class Output {
 public:
  Output();
  void Resize(int newWidth, int newHeight);
  int Width() const { return width; }
  int Height() const { return height; }

  // To draw into; from Bind on everything is.
  const RenderTexture& Picture();
  void Bind() { Picture().Bind(); }
  // Fills it with the whole of a texture, which may be smaller; or another picture
  // that is on its way here.
  void Show(const RenderTexture& picture, const RenderTexture* in = nullptr);
  // Fills a texture with the whole of it.
  void CopyTo(const RenderTexture& to);
  // The picture is complete.
  void End(ScreenPainter& painter);
  // RGBA, top row first.
  std::vector<std::uint8_t> Read();

  unsigned Framebuffer() { return Picture().Framebuffer(); }
  bool TopFirst() const { return !hasWindow || aside; }
  // A window shows its last picture until the next one comes.
  bool HasWindow() const { return hasWindow; }
  // Solid things need it to hide what is behind them.
  bool HasDepth() const { return hasDepth; }

 private:
  int width = 1, height = 1;
  bool hasWindow = false, hasDepth = true;
  bool aside = false;  // drawn beside the window, and put there at its end
  std::shared_ptr<RenderTexture> picture;
};

}  // namespace skip
