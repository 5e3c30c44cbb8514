#pragma once

#include <memory>

#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/RenderTexture.h"

namespace skip {

class Shaders;

// Draws whole pictures into whole pictures: effects over the scene, smaller
// and blurred copies.
class ScreenPainter {
 public:
  explicit ScreenPainter(const Shaders& shaders);
  ~ScreenPainter();

  // Draws `source` through the material into what is bound.
  void Paint(const Texture& source, const Material& material);
  // The same into a texture.
  void Paint(const Texture& source, const RenderTexture& to, const Material& material);

 private:
  const Shaders& shaders;
  unsigned layout = 0, corners = 0;
  const bool inSoftware = Graphics::InSoftware();
};

}  // namespace skip
