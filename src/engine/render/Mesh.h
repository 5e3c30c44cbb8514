#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

struct MeshVertex {
  Vec3 position{0};
  Vec3 normal{0, 1, 0};
  Vec2 uv{0};
  std::uint8_t color[4] = {255, 255, 255, 255};
};

// The shape of a thing: triangles in parts, one part for each material slot.
class Mesh {
 public:
  struct Part {
    std::uint32_t firstIndex = 0, indexCount = 0;
  };

  // Without parts all triangles are one.
  static std::shared_ptr<Mesh> Make(std::span<const MeshVertex> vertices,
                                    std::span<const std::uint32_t> indices,
                                    std::vector<Part> parts = {});
  // From the bytes of a mesh file (.mesh); fails with std::runtime_error.
  static std::shared_ptr<Mesh> Read(const std::vector<std::uint8_t>& file);
  ~Mesh();

  const std::vector<Part>& Parts() const { return parts; }
  const Vec3& Center() const { return center; }
  float Radius() const { return radius; }  // of a ball around the centre that holds it all
  unsigned Layout() const { return layout; }

  std::string name;
  // A simpler one that takes its place where it is small; may be none.
  std::shared_ptr<Mesh> far;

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

 private:
  std::map<std::string, std::shared_ptr<Mesh>> loaded;
};

class Authored;
void ReadAuthored(const Authored& from, std::shared_ptr<Mesh>& to);  // by name; null is none

}  // namespace skip
