/*
 * Draws each look whose shader has not yet drawn in that state, by the same Batcher, SceneView or
 * ScreenPainter that takes such looks elsewhere. The shapes have no area, and screen effects go to
 * a tiny target kept aside. The helper objects are made at first need and kept for later runs.
 */
#include "engine/render/WarmUp.h"

#include <utility>

#include "engine/render/Batcher.h"
#include "engine/render/SceneView.h"
#include "engine/render/ScreenPainter.h"
#include "engine/render/Shader.h"

namespace skip {

void WarmUp::Run(const std::vector<MaterialRef>& looks, Batcher& batcher, SceneView& view,
                 ScreenPainter& painter) {
  if (looks.empty()) return;
  // The look without a material is in no list, so the first run that has any looks draws it as
  // well.
  if (!std::exchange(begun, true)) DrawFlat(nullptr, batcher);
  for (const MaterialRef& material : looks) {
    const Shader* shader = material->shader.get();
    if (!shader) continue;
    const bool mesh = shader->GetKind() == Shader::Kind::Mesh;
    // Depth settings count for meshes alone; for other kinds they are passed as false, so that
    // they cause no second draw.
    if (shader->HasDrawn(material->blend, mesh && material->depthTest,
                         mesh && material->HidesOthers()))
      continue;
    switch (shader->GetKind()) {
      case Shader::Kind::Flat:
        DrawFlat(material.get(), batcher);
        break;
      case Shader::Kind::Mesh:
        DrawMesh(*material, batcher, view);
        break;
      case Shader::Kind::Screen:
        if (!aside) aside = RenderTexture::Make(1, 1);
        painter.Paint(*aside, *aside, *material);
        break;
    }
  }
}

// Once as on a screen and once as in a scene, where solid things hide it.
void WarmUp::DrawFlat(const Material* material, Batcher& batcher) {
  // All four corners are alike, so the quad covers nothing.
  const Vertex2D corners[4];
  for (const bool depth : {false, true}) {
    batcher.Begin(Mat4(1), depth);
    batcher.Quads(nullptr, Ink::Picture, corners, material);
    batcher.End();
  }
}

void WarmUp::DrawMesh(const Material& material, Batcher& batcher, SceneView& view) {
  if (!dot) dot = Mesh::Make(std::vector<MeshVertex>(3), std::vector<std::uint32_t>{0, 1, 2});
  // A matrix of zeros pulls every corner into one point.
  const Mat4 place(0);
  view.Begin(Mat4(1), Mat4(1), Vec3(0));
  view.AddMesh(*dot, 0, material, nullptr, place, Vec3(0), 0);
  view.Draw(batcher);
}

}  // namespace skip
