/*
 * Bends a mesh on the processor: Bones() grows one object per bone, Show() has the shape worked
 * out at most once a frame, and Bend() moves a copy of the resting vertices by where those objects
 * stand now. Without a skin it draws as its base class does.
 */
#include "engine/render/SkinnedMeshRenderer.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>
#include <string>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/SceneView.h"

namespace skip {

static const Registered<SkinnedMeshRenderer> registered{
    "SkinnedMeshRenderer",
    {Field("mesh", &SkinnedMeshRenderer::mesh), Field("materials", &SkinnedMeshRenderer::materials),
     Field("order", &SkinnedMeshRenderer::order)}};

namespace {
// Bent it may stand out from the ball that holds it at rest.
constexpr float kReach = 1.5f;
}  // namespace

const std::vector<Ref<Object>>& SkinnedMeshRenderer::Bones() {
  if (!mesh || !mesh->skin || !bones.empty()) return bones;
  // Parents must come before their children in the list, as bones[parent] is read while it grows.
  for (const MeshData::Bone& bone : mesh->skin->bones) {
    const auto parent = static_cast<std::size_t>(bone.parent);
    const bool first = bone.parent < 0;
    Object& grown = Object::Create("bone" + std::to_string(bones.size()),
                                   first ? &object() : bones[parent].Get());
    grown.SetLocalPosition(first ? bone.at : bone.at - mesh->skin->bones[parent].at);
    bones.push_back(&grown);
  }
  return bones;
}

void SkinnedMeshRenderer::Show(SceneView& view) {
  if (!mesh || !mesh->skin) return MeshRenderer::Show(view);
  const auto [center, radius] = Bounds();
  if (!view.Sees(center, radius * kReach)) return;
  const std::int64_t now = engine().clock.FrameNumber();
  if (std::exchange(bentInFrame, now) != now) Bend();
  AddTo(view, *bent, center);
}

void SkinnedMeshRenderer::Bend() {
  const MeshData& rest = *mesh->skin;
  const Mat4 home = glm::inverse(object().WorldMatrix());
  ways.assign(rest.bones.size(), Mat4(1));
  // Shared bones may differ in number from those of this mesh; where one is missing, its way stays
  // the identity and its vertices keep their resting place.
  for (std::size_t i = 0; i < std::min(bones.size(), ways.size()); ++i)
    if (bones[i]) ways[i] = glm::translate(home * bones[i]->WorldMatrix(), -rest.bones[i].at);

  shape = rest.vertices;
  for (std::size_t i = 0; i < shape.size(); ++i) {
    const MeshData::Hold& hold = rest.holds[i];
    Mat4 way(0);
    // Shares are parts of 255 and must add up to it: 153 and 102 give 0.6 and 0.4. The first zero
    // ends the list, so used ones stand in front.
    for (int n = 0; n < 4 && hold.share[n]; ++n)
      way += ways[hold.bone[n]] * (static_cast<float>(hold.share[n]) / 255);
    shape[i].position = way * Vec4(shape[i].position, 1);
    shape[i].normal = way * Vec4(shape[i].normal, 0);
  }
  if (bent)
    bent->Reshape(shape);
  else
    bent = Mesh::Make(shape, rest.indices, rest.parts);
}

}  // namespace skip
