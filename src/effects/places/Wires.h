#pragma once

#include "engine/core/Math.h"
#include "engine/render/MeshRenderer.h"

namespace skip {

// Models drawn in lines of light: each triangle shows its edges.

// Lays the lines over the model of its object.
class WireframeMesh : public Component {
 public:
  MaterialRef wireframeMaterial;
  void OnStarted() override;
};

// Shows the lines in place of the model, or with `Shaded` upon it.
class WireframeRenderer : public Component {
 public:
  bool ShowBackFaces = false;
  Color LineColor{0, 0, 0, 1};
  bool Shaded = false;

  void SetLineColor(const Color& color);
  void ApplySettings();  // after a change of the fields above

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowWires(bool shown);
  Ref<MeshRenderer> originalRenderer, wireframeRenderer;
};

}  // namespace skip
