/*
 * Hands a mesh to the view, part by part, if it can be seen there. Show puts the ball around the
 * mesh into the world, leaves out what the view does not see and takes the simpler shape for what
 * looks small; AddTo then finds the material and overrides for each part.
 */
#include "engine/render/MeshRenderer.h"

#include <algorithm>

#include "engine/core/Registered.h"
#include "engine/render/SceneView.h"

namespace skip {

namespace {
// Share of half the picture's height below which nobody misses a corner.
constexpr float kSmall = 0.28f;
}  // namespace

MeshRenderer::Ball MeshRenderer::Bounds() const {
  const Mat4& world = object().WorldMatrix();
  // The columns' lengths are the scales along the axes. The largest counts, so a radius of 0.5
  // scaled by 1, 3 and 2 becomes 1.5. Needs a mesh.
  const float stretch = std::max(
      {glm::length(Vec3(world[0])), glm::length(Vec3(world[1])), glm::length(Vec3(world[2]))});
  return {world * Vec4(mesh->Center(), 1), mesh->Radius() * stretch};
}

void MeshRenderer::Show(SceneView& view) {
  if (!mesh) return;
  const auto [center, radius] = Bounds();
  // Where the object stands says nothing about where this is drawn, so it is not tested.
  if (surrounds) return AddTo(view, *mesh, center);
  if (!view.Sees(center, radius)) return;
  AddTo(view, mesh->far && view.SizeOf(center, radius) < kSmall ? *mesh->far : *mesh, center);
}

void MeshRenderer::AddTo(SceneView& view, const Mesh& shown, const Vec3& center) {
  const Mat4& world = object().WorldMatrix();
  MarkVisible();
  static const Material plain;
  for (std::size_t part = 0; part < shown.Parts().size(); ++part) {
    // Three parts with two materials use slots 0, 1 and 1.
    const std::size_t slot = materials.empty() ? 0 : std::min(part, materials.size() - 1);
    const Material* material = slot < materials.size() ? materials[slot].get() : nullptr;
    view.AddMesh(shown, static_cast<int>(part), material ? *material : plain, FindOverrides(slot),
                 world, center, order);
  }
}

static const Registered<MeshRenderer> registered{
    "MeshRenderer",
    {Field("mesh", &MeshRenderer::mesh), Field("materials", &MeshRenderer::materials),
     Field("order", &MeshRenderer::order), Field("surrounds", &MeshRenderer::surrounds)}};

}  // namespace skip
