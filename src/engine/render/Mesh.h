#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

struct MeshVertex {
  Vec3 position{0};
  Vec3 normal{0, 1, 0};
  Vec2 uv{0};
  std::uint8_t color[4] = {255, 255, 255, 255};
};

// What a mesh is made of, as its file (.mesh) holds it.
struct MeshData {
  struct Part {
    std::uint32_t firstIndex = 0, indexCount = 0;
  };
  // Where a bone begins while nothing is bent; at first none of them is turned.
  struct Bone {
    Vec3 at{0};
    std::int32_t parent = -1;  // one before it
  };
  // Which bones move a vertex, and how much of 255 each of them does.
  struct Hold {
    std::uint8_t bone[4] = {}, share[4] = {255, 0, 0, 0};
  };
  std::vector<MeshVertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Part> parts;
  std::vector<Bone> bones;
  std::vector<Hold> holds;  // one for each vertex if there are bones

  // Fails with std::runtime_error.
  static MeshData Read(const std::vector<std::uint8_t>& file);
  // Of the package's model of that name, read once more: meshes keep only what is drawn.
  static MeshData Load(const std::string& path);
};

// The shape of a thing: triangles in parts, one part for each material slot.
class Mesh {
 public:
  using Part = MeshData::Part;

  // Without parts all triangles are one.
  static std::shared_ptr<Mesh> Make(std::span<const MeshVertex> vertices,
                                    std::span<const std::uint32_t> indices,
                                    std::vector<Part> parts = {});
  ~Mesh();
  // Other places and normals for the same vertices.
  void Reshape(std::span<const MeshVertex> vertices);

  const std::vector<Part>& Parts() const { return parts; }
  const Vec3& Center() const { return center; }
  float Radius() const { return radius; }  // of a ball around the centre that holds it all
  unsigned Layout() const { return layout; }

  std::string name;
  // A simpler one that takes its place where it is small; may be none.
  std::shared_ptr<Mesh> far;
  // Of one with bones: all of it, for those who bend it.
  std::shared_ptr<const MeshData> skin;

 private:
  Mesh() = default;
  std::vector<Part> parts;
  Vec3 center{0};
  float radius = 0;
  unsigned layout = 0, vertexBuffer = 0, indexBuffer = 0;
};

// The package's models by name, "Stone". With a model "StoneFar" beside it that
// one is its simpler shape for far places. A missing or broken one is logged
// once and shows as a cube.
class Meshes {
 public:
  std::shared_ptr<Mesh> Load(const std::string& path);
  void Forget(std::string_view folder);

 private:
  std::map<std::string, std::shared_ptr<Mesh>> loaded;
};

class Authored;
void ReadAuthored(const Authored& from, std::shared_ptr<Mesh>& to);  // by name; null is none

}  // namespace skip
