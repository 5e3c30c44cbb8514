#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Object.h"
#include "engine/render/MeshRenderer.h"

namespace skip {

// A model that bends. Its vertices follow its bones, which are objects: whoever
// turns one of them bends the model there. They grow below it by themselves,
// "bone0", "bone1" and so on, as its mesh says.
class SkinnedMeshRenderer : public MeshRenderer {
 public:
  const std::vector<Ref<Object>>& Bones();
  // It bends as the other one does.
  void ShareBones(SkinnedMeshRenderer& other) { bones = other.Bones(); }

  void OnCreated() override { Bones(); }
  void Show(SceneView& view) override;

 private:
  void Bend();
  std::vector<Ref<Object>> bones;
  std::shared_ptr<Mesh> bent;  // the shape of this frame, for this one alone
  std::vector<MeshVertex> shape;
  std::vector<Mat4> ways;  // of each bone, from where it was at rest
  std::int64_t bentInFrame = -1;
};

}  // namespace skip
