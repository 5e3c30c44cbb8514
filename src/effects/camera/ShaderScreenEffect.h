#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Material.h"

namespace skip {

// Shows the whole picture through a shader: a place drawn in ink. In a place it
// goes to the song's camera by itself, and leaves with the place.
class ShaderScreenEffect : public ImageHook {
 public:
  MaterialRef screenShader;

  void OnStarted() override;
  bool Wants() const override;
  void OnImage(const Texture& source, const RenderTexture& destination) override;
};

}  // namespace skip
