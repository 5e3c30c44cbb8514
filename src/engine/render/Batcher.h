#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Material.h"
#include "engine/ui/Rect.h"

namespace skip {

struct Vertex2D {
  Vec3 position{0};
  Vec2 uv{0};
  Color color;    // straight
  Vec2 extra{0};  // for materials that need a second coordinate
};

// How the batcher reads a texture.
enum class Ink : std::uint8_t {
  Picture,   // premultiplied colours
  Coverage,  // one channel: glyphs
};

// Takes flat pictures and text in drawing order and draws them in as few calls
// as can be: one call holds many textures, and only another material, blend or
// clip begins a new one.
class Batcher {
 public:
  Batcher();
  ~Batcher();

  void Begin(const Mat4& viewProjection);
  // In clip space of the canvas: pixels of the target, origin bottom left. None: no clip.
  void SetClip(std::optional<Box> pixels);
  // Quads come as four corners: top left, top right, bottom right, bottom left.
  // No texture: plain colour. No material: the standard one.
  void Quads(const Texture* texture, Ink ink, std::span<const Vertex2D> corners,
             const Material* material = nullptr);
  void Triangles(const Texture* texture, Ink ink, std::span<const Vertex2D> vertices,
                 std::span<const std::uint16_t> indices, const Material* material = nullptr);
  void End();

  int DrawCalls() const { return drawCalls; }  // of the last Begin … End

 private:
  struct State;
  std::unique_ptr<State> state;
  int drawCalls = 0;
};

}  // namespace skip
