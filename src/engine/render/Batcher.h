#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>

#include "engine/core/Math.h"
#include "engine/render/Material.h"
#include "engine/ui/Rect.h"

namespace skip {

class Shaders;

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
// as can be: one call holds six textures and two of glyphs, plain and additive
// colours and any clips; only another material begins a new one.
//
// Textures and materials are used when the call is drawn, at End at the latest.
class Batcher {
 public:
  explicit Batcher(const Shaders& shaders);
  ~Batcher();

  // Draws into the target of the current pass. With depth, solid things that
  // are already there hide what lies behind them.
  void Begin(const Mat4& viewProjection, bool depth = false);
  void SetClip(std::optional<Pane> pixels);  // none: everything is seen
  const std::optional<Pane>& Clip() const { return clip; }
  // Quads come as four corners: top left, top right, bottom right, bottom left.
  // No texture: plain colour. No material: the standard one.
  void Quads(const Texture* texture, Ink ink, std::span<const Vertex2D> corners,
             const Material* material = nullptr);
  void Triangles(const Texture* texture, Ink ink, std::span<const Vertex2D> vertices,
                 std::span<const std::uint16_t> indices, const Material* material = nullptr);
  // Draws what waits, so that something else can be drawn over it.
  void Flush();
  void End();

  int DrawCalls() const { return drawCalls; }  // since Begin

  // Share of its alpha that everything added from now on keeps.
  float fade = 1;
  // The target still has what was drawn last time: all of the same once more is left out.
  bool keepsSame = false;
  bool LeftOut() const { return leftOut; }
  // Gives what one sees through glass; asked when a panel of glass comes.
  std::function<const Texture*()> behind;

 private:
  struct State;
  std::unique_ptr<State> state;
  std::optional<Pane> clip;  // pixels
  int drawCalls = 0;
  bool flushed = false, leftOut = false;  // since Begin
};

}  // namespace skip
