/*
 * Collects what one camera sees, sorts it, and draws it with neighbouring copies of a mesh packed
 * into one instanced call. Begin takes the camera and empties the lists, AddMesh and AddFlat
 * append items, Arrange sorts them and Gather forms groups and fills one uniform buffer. DrawUpTo
 * then walks the items, and `drawn` remembers how far it came, so that Draw carries on where the
 * background ended. Items hold plain pointers: meshes, materials, overrides and matrices must stay
 * in place until Draw is done.
 */
#include "engine/render/SceneView.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/render/Batcher.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Shader.h"
#include "engine/render/ShaderParts.h"

namespace skip {

SceneView::SceneView(const Shaders& shaders) : shaders(shaders) {
  if (!Graphics::Ready()) return;
  glGenBuffers(1, &instanceBuffer);
  GLint bytes = 0;
  glGetIntegerv(GL_UNIFORM_BUFFER_OFFSET_ALIGNMENT, &bytes);
  // Counted in Vec4 of 16 bytes, so 256 bytes become 16. Less than 16 bytes would give 0, by which
  // Gather would divide; hence at least 1.
  alignment = std::max<std::size_t>(static_cast<std::size_t>(bytes) / sizeof(Vec4), 1);
}

SceneView::~SceneView() {
  if (instanceBuffer && Graphics::Ready()) glDeleteBuffers(1, &instanceBuffer);
}

void SceneView::Begin(const Mat4& view, const Mat4& projection, const Vec3& from) {
  items.clear();
  groups.clear();
  drawn = 0;
  drawCalls = triangles = 0;
  viewProjection = projection * view;
  eye = from;
  right = {view[0][0], view[1][0], view[2][0]};
  up = {view[0][1], view[1][1], view[2][1]};
  forward = {view[0][2], view[1][2], view[2][2]};
  const Mat4 rows = glm::transpose(viewProjection);
  for (int i = 0; i < 4; ++i) {
    // In the picture, x and y lie between -w and w. For i = 0 to 3 this makes w + x, w - x, w + y
    // and w - y; near and far have no side. The division below turns results into world units,
    // which Sees can compare with a radius.
    sides[i] = rows[3] + (i % 2 ? -rows[i / 2] : rows[i / 2]);
    sides[i] /= glm::length(Vec3(sides[i]));
  }
}

bool SceneView::Sees(const Vec3& center, float radius) const {
  // With radius 2, a centre 1.5 outside a side still passes and one 2 outside does not. Near a
  // corner a ball may pass without touching the picture, which merely costs a draw.
  return std::all_of(std::begin(sides), std::end(sides),
                     [&](const Vec4& side) { return glm::dot(side, Vec4(center, 1)) > -radius; });
}

float SceneView::SizeOf(const Vec3& center, float radius) const {
  const Mat4 rows = glm::transpose(viewProjection);
  const float away = glm::dot(rows[3], Vec4(center, 1));
  // The second row's length is the scale of heights: at scale 1, a radius of 1 with `away` at 10
  // gives 0.1. At the eye or behind it there is no useful quotient, so the ball counts as huge.
  return away > 0 ? radius * glm::length(Vec3(rows[1])) / away : 1e9f;
}

void SceneView::AddMesh(const Mesh& mesh, int part, const Material& material,
                        const Properties* overrides, const Mat4& world, const Vec3& center,
                        int order) {
  items.push_back({material.blend == Blend::Opaque, material.order + order,
                   glm::dot(center - eye, forward), items.size(), nullptr, &mesh, part, &material,
                   overrides, &world});
}

void SceneView::AddFlat(Drawable& drawable, const Vec3& center, int order) {
  items.push_back({false, order, glm::dot(center - eye, forward), items.size(), &drawable, nullptr,
                   0, nullptr, nullptr, nullptr});
}

bool SceneView::TestsDepth() const {
  return std::ranges::any_of(
      items, [](const Item& item) { return item.material && item.material->depthTest; });
}

bool SceneView::Alike(const Item& a, const Item& b) const {
  if (a.mesh != b.mesh || a.part != b.part) return false;
  const Material &x = *a.material, &y = *b.material;
  if (&x == &y && !a.overrides && !b.overrides) return true;
  return x.shader == y.shader && x.blend == y.blend && x.depthTest == y.depthTest &&
         x.depthWrite == y.depthWrite &&
         shaders.Fitting(x.shader, Shader::Kind::Mesh)
             .SameUniforms(x.Values(), a.overrides, y.Values(), b.overrides);
}

// Brings together what one call can draw, and what all copies bring along.
void SceneView::Gather() {
  groups.clear();
  instances.clear();
  for (std::size_t i = 0; i < items.size(); ++i) {
    const Item& item = items[i];
    if (item.flat) continue;
    const Shader& shader = shaders.Fitting(item.material->shader, Shader::Kind::Mesh);
    const auto size = static_cast<std::size_t>(ShaderParts::kPlace + shader.InstanceSize());
    // A first item and one after a flat item open a group before groups.back() is asked, which may
    // not exist yet. The break at `background` lets DrawUpTo stop there without cutting a group in
    // two. The last test keeps a group within one block: with 4 vectors per copy and room for 256,
    // the 65th copy would open the next.
    if (i == 0 || i == background || items[i - 1].flat || !Alike(items[i - 1], item) ||
        (groups.back().count + 1) * size > ShaderParts::kInstances) {
      // Rounds up to where a buffer range may begin: with an alignment of 16, a length of 21
      // becomes 32.
      instances.resize((instances.size() + alignment - 1) / alignment * alignment);
      groups.push_back({i, 0, instances.size()});
    }
    ++groups.back().count;
    const std::size_t at = instances.size();
    instances.resize(at + size);
    const Mat4 rows = glm::transpose(*item.world);
    for (int row = 0; row < ShaderParts::kPlace; ++row)
      instances[at + static_cast<std::size_t>(row)] = rows[row];
    shader.WriteInstance(&instances[at + ShaderParts::kPlace], item.material->Values(),
                         item.overrides);
  }
  if (groups.empty()) return;
  instances.resize(groups.back().data + ShaderParts::kInstances);  // shaders see all of a block
  glBindBuffer(GL_UNIFORM_BUFFER, instanceBuffer);
  glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(instances.size() * sizeof(Vec4)),
               instances.data(), GL_STREAM_DRAW);
}

void SceneView::DrawGroup(const Group& group) {
  const Item& item = items[group.first];
  Shader& shader = shaders.Fitting(item.material->shader, Shader::Kind::Mesh);
  // The first item speaks for the whole group, since Alike found the others' uniforms to be the
  // same.
  shader.Use(item.material->Values(), item.overrides);
  shader.SetDrawing(item.material->blend, item.material->depthTest, item.material->HidesOthers());
  glBindVertexArray(item.mesh->Layout());
  glBindBufferRange(GL_UNIFORM_BUFFER, 0, instanceBuffer,
                    static_cast<GLintptr>(group.data * sizeof(Vec4)),
                    ShaderParts::kInstances * sizeof(Vec4));
  const Mesh::Part& part = item.mesh->Parts()[static_cast<std::size_t>(item.part)];
  glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(part.indexCount), GL_UNSIGNED_INT,
                          reinterpret_cast<const void*>(part.firstIndex * sizeof(std::uint32_t)),
                          static_cast<GLsizei>(group.count));
  glBindVertexArray(0);
  ++drawCalls;
  triangles += static_cast<int>(part.indexCount / 3 * group.count);
}

void SceneView::Arrange() {
  std::sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
    if (a.solid != b.solid) return a.solid;
    if (a.order != b.order) return a.order < b.order;
    // Turned round for see-through things: of distances 2 and 5, solid items draw 2 first, the
    // others 5.
    if (a.distance != b.distance) return a.solid == (a.distance < b.distance);
    // std::sort may swap equals; the age keeps them from changing places between frames.
    return a.age < b.age;
  });
  const auto other = std::find_if_not(items.begin(), items.end(), [](const Item& item) {
    return item.solid ? !item.material->depthTest : item.order <= kBackground;
  });
  background = static_cast<std::size_t>(other - items.begin());
  // Needs the final order and `background`, as groups refer to positions and break there.
  Gather();
}

bool SceneView::DrawBackground(Batcher& batcher) {
  Arrange();
  DrawUpTo(background, batcher);
  return background > 0;
}

bool SceneView::SkipBackground() {
  Arrange();
  drawn = background;
  return background > 0;
}

void SceneView::Draw(Batcher& batcher) {
  // Above zero, the background is done and the order stands: an item added after that would be in
  // no group.
  if (drawn == 0) Arrange();
  // Sky and ground are most of the work. A software renderer begins with it while the rest of
  // the frame is put together.
  if (drawn < background && inSoftware) {
    DrawUpTo(background, batcher);
    glFlush();
  }
  DrawUpTo(items.size(), batcher);
}

void SceneView::DrawUpTo(std::size_t end, Batcher& batcher) {
  Pass pass = Pass::Current();
  pass.eye = eye;
  pass.Begin();
  batcher.Begin(viewProjection, /*depth=*/true);
  batcher.fade = pass.light.a;
  // `drawn` stops between groups, not inside one, so the first group from there on is the next to
  // draw.
  auto group = std::find_if(groups.begin(), groups.end(),
                            [this](const Group& one) { return one.first >= drawn; });
  while (drawn < end) {
    if (items[drawn].flat) {
      Drawable& flat = *items[drawn++].flat;
      Guarded(flat.TypeName(), [&] { flat.DrawFlat(batcher, right, up); });
      continue;
    }
    // Flat things wait in the batcher and must reach the picture before a mesh that comes after
    // them.
    batcher.Flush();
    DrawGroup(*group);
    drawn += group++->count;
  }
  batcher.End();
  drawCalls += batcher.DrawCalls();
}

}  // namespace skip
