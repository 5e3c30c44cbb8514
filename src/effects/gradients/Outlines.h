#pragma once

#include "effects/gradients/MeshEffect.h"

namespace skip {

// A line around a text: eight copies of its letters lie under it.
class BetterOutline : public MeshEffect {
 public:
  Color effectColor{0, 0, 0, 0.5f};
  Vec2 effectDistance{1, -1};
  bool useGraphicAlpha = true;
  void ModifyMesh(UiMesh& mesh) override;
};

// A line around a picture or a text, drawn by a shader: each quad grows by its
// width, and the shader knows where the letter itself lies.
class OutlineEx : public MeshEffect {
 public:
  Color OutlineColor;
  int OutlineWidth = 0;

  void OnStarted() override;  // here it gets its material
  void ModifyMesh(UiMesh& mesh) override;

 private:
  MaterialRef material;
};

}  // namespace skip
