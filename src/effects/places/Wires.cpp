/*
 * Draws a model as the edges of its triangles, by adding a child object named "wires" that carries
 * a rebuilt copy of the mesh. Both components go through AddWires, which builds that copy and
 * picks a plain or a bending renderer to match the original. WireframeMesh does this once at its
 * start and leaves the model visible. WireframeRenderer keeps references to both renderers and
 * switches them as it is enabled, disabled or given new settings.
 */
#include "effects/places/Wires.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"
#include "engine/render/SkinnedMeshRenderer.h"

namespace skip {

static const Registered<WireframeMesh> registeredMesh{
    "WireframeMesh", {Field("wireframeMaterial", &WireframeMesh::wireframeMaterial)}};
static const Registered<WireframeRenderer> registeredRenderer{
    "WireframeRenderer",
    {Field("ShowBackFaces", &WireframeRenderer::ShowBackFaces),
     Field("LineColor", &WireframeRenderer::LineColor),
     Field("Shaded", &WireframeRenderer::Shaded)}};

namespace {

constexpr const char* kWires = "lake/Wires";
constexpr std::uint32_t kMostCorners = 65535;  // of a model that lines take the place of

std::uint32_t CornersOf(const Mesh& mesh) {
  std::uint32_t corners = 0;
  for (const Mesh::Part& part : mesh.Parts()) corners += part.indexCount;
  return corners;
}

// No two triangles share a corner, and each knows by its picture's place where
// its edges are; the shader draws them from that.
std::shared_ptr<Mesh> BuildWireMesh(const Mesh& mesh) {
  // The corners are loaded again by the mesh's name, so the name has to be one that MeshData::Load
  // can find.
  const MeshData source = MeshData::Load(mesh.name);
  constexpr Vec2 kCorners[] = {{0, 0}, {1, 0}, {0, 1}};
  MeshData wires;
  wires.bones = source.bones;
  for (const std::uint32_t index : source.indices) {
    // Each index is the count of vertices so far, so the indices run 0, 1, 2 and on. Index 7 gives
    // 7 % 3 = 1 and so the place {1, 0}, the second corner of the third triangle.
    wires.indices.push_back(static_cast<std::uint32_t>(wires.vertices.size()));
    wires.vertices.push_back(source.vertices[index]);
    wires.vertices.back().uv = kCorners[wires.indices.back() % 3];
    // `holds` runs parallel to `vertices`, so a corner that is copied several times takes its hold
    // along each time.
    if (!source.bones.empty()) wires.holds.push_back(source.holds[index]);
  }
  const std::shared_ptr<Mesh> made = Mesh::Make(wires.vertices, wires.indices);
  // The parts come from the new mesh, since the corners were laid out anew; they must be set
  // before `wires` is moved into the skin.
  wires.parts = made->Parts();
  if (!wires.bones.empty()) made->skin = std::make_shared<MeshData>(std::move(wires));
  return made;
}

// A model that bends gets lines that share its bones, so that they follow its movement.
MeshRenderer& AddAlike(Object& to, MeshRenderer& original) {
  auto* bends = original.As<SkinnedMeshRenderer>();
  if (!bends) return to.Add<MeshRenderer>();
  auto& renderer = to.Add<SkinnedMeshRenderer>();
  renderer.ShareBones(*bends);
  return renderer;
}

MeshRenderer& AddWires(MeshRenderer& original, MaterialRef material) {
  Object& lines = Object::Create("wires", &original.object());
  lines.SetLayer(original.object().Layer());
  MeshRenderer& renderer = AddAlike(lines, original);
  renderer.mesh = BuildWireMesh(*original.mesh);
  renderer.materials = {std::move(material)};
  renderer.order = original.order + 1;
  return renderer;
}

}  // namespace

void WireframeMesh::OnStarted() {
  if (!wireframeMaterial) Log::Error("the lines of " + object().Name() + " have no material");
  auto* model = object().Get<MeshRenderer>();
  if (!model || !model->mesh) return Log::Error(object().Name() + " has no model to draw in lines");
  AddWires(*model, wireframeMaterial);
}

void WireframeRenderer::OnCreated() {
  originalRenderer = object().GetBelow<MeshRenderer>(true);
  if (!originalRenderer || !originalRenderer->mesh) {
    Log::Error(object().Name() + " has no model to draw in lines");
    return SetEnabled(false);
  }
  const Mesh& model = *originalRenderer->mesh;
  // Here the component stays enabled but `wireframeRenderer` stays empty; the methods below test
  // for that and leave the model as it is.
  if (CornersOf(model) >= kMostCorners)
    return Log::Error("the model " + model.name + " has too many triangles for lines");
  wireframeRenderer = &AddWires(*originalRenderer, engine().renderer->materials.LoadFresh(kWires));
  ApplySettings();
}

void WireframeRenderer::SetLineColor(const Color& color) {
  LineColor = color;
  if (wireframeRenderer) wireframeRenderer->SharedMaterial()->Set("color", LineColor);
}

void WireframeRenderer::ApplySettings() {
  if (!wireframeRenderer) return;
  wireframeRenderer->SharedMaterial()->Set("backFaces", ShowBackFaces ? 1.0f : 0.0f);
  SetLineColor(LineColor);
  // The model is hidden just when the lines replace it: enabled and not `Shaded`. A disabled
  // component shows the model whatever `Shaded` says.
  originalRenderer->SetEnabled(Shaded || !IsEnabled());
}

void WireframeRenderer::ShowWires(bool shown) {
  if (!wireframeRenderer) return;
  wireframeRenderer->SetEnabled(shown);
  originalRenderer->SetEnabled(!shown || Shaded);
}

void WireframeRenderer::OnEnabled() { ShowWires(true); }
void WireframeRenderer::OnDisabled() { ShowWires(false); }

}  // namespace skip
