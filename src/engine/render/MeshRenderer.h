#pragma once

#include "engine/render/Drawable.h"
#include "engine/render/Mesh.h"

namespace skip {

// A model in the world. Each part of its mesh has a material slot; parts
// beyond the last slot take that one's material.
class MeshRenderer : public Drawable {
 public:
  std::shared_ptr<Mesh> mesh;
  bool surrounds = false;  // its shader puts it around the viewer, wherever that is

  void Show(SceneView& view) override;

  struct Ball {
    Vec3 center;
    float radius;
  };
  Ball Bounds() const;  // in the world; holds all of the mesh

 protected:
  void AddTo(SceneView& view, const Mesh& shown, const Vec3& center);
};

}  // namespace skip
