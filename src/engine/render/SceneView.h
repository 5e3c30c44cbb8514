#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Drawable.h"
#include "engine/render/Graphics.h"
#include "engine/render/Mesh.h"

namespace skip {

class Shaders;

// What one camera sees in this frame. Everything in sight adds itself; then
// solid things are drawn from near to far, and see-through ones over them from
// far to near. Neighbours of one shape that differ only in what their shader
// takes per instance go into one call.
class SceneView {
 public:
  explicit SceneView(const Shaders& shaders);
  ~SceneView();

  void Begin(const Mat4& view, const Mat4& projection, const Vec3& eye);
  bool Sees(const Vec3& center, float radius) const;
  // How large a ball is in the picture, as a share of half its height.
  float SizeOf(const Vec3& center, float radius) const;
  void AddMesh(const Mesh& mesh, int part, const Material& material, const Properties* overrides,
               const Mat4& world, const Vec3& center, int order);
  // Flat things, which draw themselves through a Batcher.
  void AddFlat(Drawable& drawable, const Vec3& center, int order);
  // What lies behind everything may be drawn by itself first: solid things without
  // depth, such as a sky, and see-through ones up to this order. False when there are none.
  static constexpr int kBackground = -40;
  bool DrawBackground(Batcher& batcher);
  bool SkipBackground();        // leaves it out; there is a picture of it
  void Draw(Batcher& batcher);  // all that has not been drawn yet
  // Whether anything that was added asks how deep the picture is.
  bool TestsDepth() const;

  int DrawCalls() const { return drawCalls; }
  int Triangles() const { return triangles; }

 private:
  struct Item {
    bool solid;
    int order;
    float distance;
    std::size_t age;  // among equals the one that came first
    Drawable* flat;   // else a mesh
    const Mesh* mesh;
    int part;
    const Material* material;
    const Properties* overrides;
    const Mat4* world;
  };
  struct Group {  // of meshes that one call draws
    std::size_t first, count, data;
  };
  bool Alike(const Item& a, const Item& b) const;
  void Arrange();
  void Gather();
  void DrawUpTo(std::size_t end, Batcher& batcher);
  void DrawGroup(const Group& group);

  const Shaders& shaders;
  const bool inSoftware = Graphics::InSoftware();
  std::vector<Item> items;
  std::size_t drawn = 0, background = 0;  // items, from the first one on
  std::vector<Group> groups;
  std::vector<Vec4> instances;  // the place and the properties of each copy
  Mat4 viewProjection{1};
  Vec3 eye{0}, right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};
  Vec4 sides[4];  // of the picture's pyramid, pointing inwards
  unsigned instanceBuffer = 0;
  std::size_t alignment = 16;  // at which a group's instances may begin
  int drawCalls = 0, triangles = 0;
};

}  // namespace skip
