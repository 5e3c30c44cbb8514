#include "engine/render/SceneView.h"

#include <algorithm>

#include "engine/render/Batcher.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Shader.h"
#include "engine/render/ShaderParts.h"

namespace skip {

namespace {
constexpr std::size_t kPlace = 12;  // numbers that say where a copy stands
}

SceneView::SceneView(const Shaders& shaders) : shaders(shaders) {
  if (Graphics::Ready()) glGenBuffers(1, &instanceBuffer);
}

SceneView::~SceneView() {
  if (instanceBuffer && Graphics::Ready()) glDeleteBuffers(1, &instanceBuffer);
}

void SceneView::Begin(const Mat4& view, const Mat4& projection, const Vec3& from) {
  items.clear();
  drawCalls = triangles = 0;
  viewProjection = projection * view;
  eye = from;
  right = {view[0][0], view[1][0], view[2][0]};
  up = {view[0][1], view[1][1], view[2][1]};
  forward = {view[0][2], view[1][2], view[2][2]};
  const Mat4 rows = glm::transpose(viewProjection);
  for (int i = 0; i < 4; ++i) {
    sides[i] = rows[3] + (i % 2 ? -rows[i / 2] : rows[i / 2]);
    sides[i] /= glm::length(Vec3(sides[i]));
  }
}

bool SceneView::Sees(const Vec3& center, float radius) const {
  return std::all_of(std::begin(sides), std::end(sides),
                     [&](const Vec4& side) { return glm::dot(side, Vec4(center, 1)) > -radius; });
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

bool SceneView::Alike(const Item& a, const Item& b) const {
  if (a.mesh != b.mesh || a.part != b.part) return false;
  const Material &x = *a.material, &y = *b.material;
  if (&x == &y && !a.overrides && !b.overrides) return true;
  return x.shader == y.shader && x.blend == y.blend && x.depthTest == y.depthTest &&
         x.depthWrite == y.depthWrite &&
         shaders.Fitting(x.shader, Shader::Kind::Mesh)
             .SameUniforms(x.Values(), a.overrides, y.Values(), b.overrides);
}

// Brings together what one call can draw, and the numbers of all copies.
void SceneView::Gather() {
  groups.clear();
  instances.clear();
  for (std::size_t i = 0; i < items.size(); ++i) {
    const Item& item = items[i];
    if (item.flat) continue;
    if (i == 0 || items[i - 1].flat || !Alike(items[i - 1], item))
      groups.push_back({i, 0, instances.size()});
    ++groups.back().count;
    const Shader& shader = shaders.Fitting(item.material->shader, Shader::Kind::Mesh);
    const std::size_t at = instances.size();
    instances.resize(at + kPlace + static_cast<std::size_t>(shader.InstanceSize()));
    const Mat4 rows = glm::transpose(*item.world);
    std::copy_n(&rows[0][0], kPlace, &instances[at]);
    shader.WriteInstance(&instances[at] + kPlace, item.material->Values(), item.overrides);
  }
  glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(instances.size() * sizeof(float)),
               instances.data(), GL_STREAM_DRAW);
}

void SceneView::DrawGroup(const Group& group) {
  const Item& item = items[group.first];
  Shader& shader = shaders.Fitting(item.material->shader, Shader::Kind::Mesh);
  shader.Use(item.material->Values(), item.overrides);
  SetDrawing(item.material->blend, item.material->depthTest,
             item.material->depthWrite || (item.solid && item.material->depthTest));

  glBindVertexArray(item.mesh->Layout());
  glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer);
  const auto stride = static_cast<GLsizei>(
      (kPlace + static_cast<std::size_t>(shader.InstanceSize())) * sizeof(float));
  GLuint attribute = ShaderParts::WorldX;
  std::size_t at = group.data;
  const auto bring = [&](GLint size) {
    glEnableVertexAttribArray(attribute);
    glVertexAttribDivisor(attribute, 1);
    glVertexAttribPointer(attribute++, size, GL_FLOAT, GL_FALSE, stride,
                          reinterpret_cast<const void*>(at * sizeof(float)));
    at += static_cast<std::size_t>(size);
  };
  for (int row = 0; row < 3; ++row) bring(4);
  for (const Shader::Input& input : shader.Inputs())
    if (input.perInstance) bring(input.type == Shader::Type::Vector ? 4 : 1);

  const Mesh::Part& part = item.mesh->Parts()[static_cast<std::size_t>(item.part)];
  glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(part.indexCount), GL_UNSIGNED_INT,
                          reinterpret_cast<const void*>(part.firstIndex * sizeof(std::uint32_t)),
                          static_cast<GLsizei>(group.count));
  // The next shader may bring fewer values; these would then point beyond the buffer.
  while (attribute > ShaderParts::Instance) glDisableVertexAttribArray(--attribute);
  glBindVertexArray(0);
  ++drawCalls;
  triangles += static_cast<int>(part.indexCount / 3 * group.count);
}

void SceneView::Draw(Batcher& batcher) {
  std::sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
    if (a.solid != b.solid) return a.solid;
    if (a.order != b.order) return a.order < b.order;
    if (a.distance != b.distance) return a.solid == (a.distance < b.distance);
    return a.age < b.age;
  });
  Gather();
  Pass pass = Pass::Current();
  pass.eye = eye;
  pass.Begin();
  batcher.Begin(viewProjection, /*depth=*/true);
  auto group = groups.begin();
  for (std::size_t i = 0; i < items.size();) {
    if (items[i].flat) {
      items[i++].flat->DrawFlat(batcher, right, up);
      continue;
    }
    batcher.Flush();
    DrawGroup(*group);
    i += group++->count;
  }
  batcher.End();
  drawCalls += batcher.DrawCalls();
}

}  // namespace skip
