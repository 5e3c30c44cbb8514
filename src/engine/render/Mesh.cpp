/*
 * Reads mesh files and turns them into buffers that can be drawn. A model goes from Meshes::Load
 * through MeshData::Load and Read, which checks the content, to Mesh::Make, which measures and
 * uploads it. Without graphics a Mesh still has its parts, centre and radius, but its handles stay
 * 0, and Reshape and the destructor then do nothing.
 */
#include "engine/render/Mesh.h"

#include <algorithm>
#include <cstddef>
#include <cstring>
#include <stdexcept>

#include "engine/core/Authored.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"
#include "engine/render/ShaderParts.h"

namespace skip {

// 12 bytes of position, 12 of normal, 8 of uv and 4 of colour. Read copies whole vertices out of
// the file, so another size or order of members makes existing files unreadable.
static_assert(sizeof(MeshVertex) == 36, "mesh files hold vertices as they lie in memory");

std::shared_ptr<Mesh> Mesh::Make(std::span<const MeshVertex> vertices,
                                 std::span<const std::uint32_t> indices, std::vector<Part> parts) {
  std::shared_ptr<Mesh> made(new Mesh);
  if (parts.empty()) parts.push_back({0, static_cast<std::uint32_t>(indices.size())});
  made->parts = std::move(parts);

  // The limits start far outside, so that the first vertex replaces both. The centre is the middle
  // of the box, and the radius reaches to the farthest vertex: for a cube with corners at 0.5 and
  // -0.5 that is the root of 0.75, about 0.87.
  Vec3 low(1e30f), high(-1e30f);
  for (const MeshVertex& vertex : vertices) {
    low = glm::min(low, vertex.position);
    high = glm::max(high, vertex.position);
  }
  if (!vertices.empty()) made->center = (low + high) * 0.5f;
  for (const MeshVertex& vertex : vertices)
    made->radius = std::max(made->radius, glm::distance(vertex.position, made->center));
  if (!Graphics::Ready()) return made;

  glGenVertexArrays(1, &made->layout);
  glGenBuffers(1, &made->vertexBuffer);
  glGenBuffers(1, &made->indexBuffer);
  // Has to be bound before the index buffer and the attributes, because it is what remembers them.
  glBindVertexArray(made->layout);
  glBindBuffer(GL_ARRAY_BUFFER, made->vertexBuffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(),
               GL_STATIC_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, made->indexBuffer);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()),
               indices.data(), GL_STATIC_DRAW);
  const auto attribute = [](GLuint place, GLint size, GLenum type, std::size_t at) {
    glEnableVertexAttribArray(place);
    // Only bytes are scaled, so a colour of 255 reaches the shader as 1. The offset counts from
    // the start of the buffer bound to GL_ARRAY_BUFFER.
    glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(MeshVertex),
                          reinterpret_cast<const void*>(at));
  };
  attribute(ShaderParts::Position, 3, GL_FLOAT, offsetof(MeshVertex, position));
  attribute(ShaderParts::Uv, 2, GL_FLOAT, offsetof(MeshVertex, uv));
  attribute(ShaderParts::VertexColor, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, color));
  attribute(ShaderParts::Normal, 3, GL_FLOAT, offsetof(MeshVertex, normal));
  // Otherwise the next index buffer that somebody binds would become part of this mesh.
  glBindVertexArray(0);
  return made;
}

Mesh::~Mesh() {
  if (!layout || !Graphics::Ready()) return;
  glDeleteVertexArrays(1, &layout);
  glDeleteBuffers(1, &vertexBuffer);
  glDeleteBuffers(1, &indexBuffer);
}

void Mesh::Reshape(std::span<const MeshVertex> vertices) {
  // The buffer keeps its handle, so the layout stays valid. Indices, centre and radius are those
  // from Make: the new list must be as long as the old one, and one that moves far leaves the
  // ball.
  if (!vertexBuffer) return;
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(),
               GL_STREAM_DRAW);
}

MeshData MeshData::Load(const std::string& path) {
  const auto file = engine().package->Data("models/" + path);
  if (!file) throw std::runtime_error("there is no such model");
  return Read(*file);
}

MeshData MeshData::Read(const std::vector<std::uint8_t>& file) {
  std::uint32_t head[5];  // magic, vertices, indices, parts, bones
  if (file.size() < sizeof head || std::memcmp(file.data(), "SMSH", 4) != 0)
    throw std::runtime_error("it is no mesh file");
  std::memcpy(head, file.data(), sizeof head);
  // Counted in 64 bits, as 200 million vertices of 36 bytes would overflow 32. Three vertices,
  // three indices and one part without bones make 20 + 108 + 12 + 8 = 148 bytes. The check comes
  // before the lists are resized, so a wrong count cannot ask for memory the file does not fill.
  const std::uint64_t size =
      sizeof head + head[1] * std::uint64_t{sizeof(MeshVertex)} +
      head[2] * std::uint64_t{sizeof(std::uint32_t)} + head[3] * std::uint64_t{sizeof(Part)} +
      head[4] * std::uint64_t{sizeof(Bone)} + (head[4] ? head[1] * std::uint64_t{sizeof(Hold)} : 0);
  if (size != file.size()) throw std::runtime_error("its length does not fit its content");

  MeshData data;
  data.vertices.resize(head[1]);
  data.indices.resize(head[2]);
  data.parts.resize(head[3]);
  data.bones.resize(head[4]);
  if (head[4]) data.holds.resize(head[1]);
  const std::uint8_t* at = file.data() + sizeof head;
  // Copies the next list and moves on by its length, so the calls below must keep the order of the
  // file. An empty list may have no memory to point to and is not copied.
  const auto take = [&at](auto& list) {
    const std::size_t bytes = list.size() * sizeof list[0];
    if (bytes) std::memcpy(list.data(), at, bytes);
    at += bytes;
  };
  take(data.vertices);
  take(data.indices);
  take(data.parts);
  take(data.bones);
  take(data.holds);
  for (const std::uint32_t index : data.indices)
    if (index >= data.vertices.size()) throw std::runtime_error("a triangle has a corner too many");
  // In 32 bits a first index of 4294967295 and a count of 2 would add up to 1 and pass.
  for (const Part& part : data.parts)
    if (std::uint64_t{part.firstIndex} + part.indexCount > data.indices.size())
      throw std::runtime_error("a part reaches beyond its end");
  // With parents in front, one pass from first to last meets each bone after its parent. The first
  // bone can only have a negative one, which means none.
  for (std::size_t i = 0; i < data.bones.size(); ++i)
    if (data.bones[i].parent >= static_cast<int>(i))
      throw std::runtime_error("a bone hangs on one that comes later");
  // All four are checked, even those with a share of 0.
  for (const Hold& hold : data.holds)
    if (*std::max_element(hold.bone, hold.bone + 4) >= data.bones.size())
      throw std::runtime_error("a vertex is held by a bone too many");
  return data;
}

namespace {
// Each side has four vertices of its own, since normals and uv differ between sides: 24 vertices
// and 36 indices. The two other axes follow in a circle, so for axis 2 they are 0 and 1.
std::shared_ptr<Mesh> MakeCube() {
  std::vector<MeshVertex> vertices;
  std::vector<std::uint32_t> indices;
  for (int axis = 0; axis < 3; ++axis)
    for (const float side : {-0.5f, 0.5f}) {
      const auto first = static_cast<std::uint32_t>(vertices.size());
      for (const Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
        MeshVertex vertex;
        vertex.normal = Vec3(0);
        vertex.normal[axis] = side * 2;
        vertex.position[axis] = side;
        vertex.position[(axis + 1) % 3] = corner.x - 0.5f;
        vertex.position[(axis + 2) % 3] = corner.y - 0.5f;
        vertex.uv = corner;
        vertices.push_back(vertex);
      }
      for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    }
  return Mesh::Make(vertices, indices);
}
}  // namespace

std::shared_ptr<Mesh> Meshes::Load(const std::string& path) {
  const auto known = loaded.find(path);
  if (known != loaded.end()) return known->second;
  std::shared_ptr<Mesh> mesh;
  Guarded("models/" + path + ".mesh", [&] {
    MeshData data = MeshData::Load(path);
    mesh = Mesh::Make(data.vertices, data.indices, data.parts);
    // Moved only after Make has taken its copy of the parts and uploaded the rest.
    if (!data.bones.empty()) mesh->skin = std::make_shared<MeshData>(std::move(data));
  });
  if (!mesh) mesh = MakeCube();
  mesh->name = path;
  // Calls itself: "Stone" looks for "StoneFar", which looks for "StoneFarFar", until a name has no
  // model.
  if (engine().package->Exists("models/" + path + "Far")) mesh->far = Load(path + "Far");
  return loaded[path] = mesh;
}

void Meshes::Forget(std::string_view folder) { ForgetFolder(loaded, folder); }

void ReadAuthored(const Authored& from, std::shared_ptr<Mesh>& to) {
  to = from.IsNone() ? nullptr : engine().renderer->meshes.Load(from.Text());
}

}  // namespace skip
