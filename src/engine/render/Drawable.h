#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Material.h"

namespace skip {

class SceneView;
class Batcher;

// Something in the world that cameras can see: its materials, one for each
// slot, and what it puts over them.
//
// A write to a shared material reaches all that use it. OwnMaterial gives this
// one its own copy, at the first call.
class Drawable : public Component {
 public:
  std::vector<MaterialRef> SharedMaterials() const { return materials; }
  void SetSharedMaterials(std::vector<MaterialRef> list);
  MaterialRef SharedMaterial(int slot = 0) const;  // none where the slot is empty
  void SetSharedMaterial(MaterialRef material, int slot = 0);
  Material& OwnMaterial(int slot = 0);
  // Values that count for this one only, whatever its material says.
  Properties& Overrides(int slot = 0);

  // Among see-through things: lower first, and only then far before near.
  int order = 0;

  // Whether a camera has drawn it in the last frame.
  bool IsVisible() const;

  void OnEnabled() override;
  void OnDisabled() override;

  // --- for the renderer
  virtual void Step(float) {}
  // Adds what the camera sees of it.
  virtual void Show(SceneView& view) = 0;
  // Flat things draw themselves: `right` and `up` span the picture.
  virtual void DrawFlat(Batcher&, const Vec3& /*right*/, const Vec3& /*up*/) {}

  std::vector<MaterialRef> materials;

 protected:
  // For flat things: its material or, without one, a plain look, which may add to what is there.
  const Material* FlatLook(bool additive) const;
  const Properties* FindOverrides(std::size_t slot) const;
  void MarkVisible();

 private:
  std::vector<bool> own;  // slots whose material is this one's copy
  std::vector<Properties> overrides;
  std::int64_t seenInFrame = -1;
};

}  // namespace skip
