#pragma once

#include <memory>

#include "engine/render/Texture.h"
#include "engine/ui/Graphic.h"

namespace skip {

enum class ImageFill { None, Horizontal, Vertical, Radial };

// A sprite in a rectangle. Sprites with borders keep their corners and stretch
// between them; without a sprite the rectangle is filled with the colour.
class Image : public Graphic, public LayoutSource {
 public:
  const SpriteRef& GetSprite() const { return sprite; }
  void SetSprite(SpriteRef value);
  // Of that name; a missing one shows as such.
  void SetSprite(std::string_view name);
  Vec2 SpriteSize() const;  // of the picture that it has, without the glow around it

  // The part that shows, 0 to 1, when `fill` is not None.
  float FillAmount() const { return amount; }
  void SetFillAmount(float value);

  LayoutWish Wish(int axis) const override;

 protected:
  void Build(UiMesh& mesh) override;

 private:
  struct Authoring;
  Box Place() const;
  void BuildWhole(UiMesh& mesh, const Box& place) const;
  void BuildSlices(UiMesh& mesh, const Box& place) const;
  void BuildRadial(UiMesh& mesh, const Box& place) const;
  void CutToAmount(UiMesh& mesh, const Box& place) const;

  SpriteRef sprite;
  bool keepAspect = false;
  ImageFill fill = ImageFill::None;
  float amount = 1;
};

// A whole texture, such as a cover of the player's own or what a camera has drawn.
class RawImage : public Graphic {
 public:
  const std::shared_ptr<Texture>& GetTexture() const { return texture; }
  void SetTexture(std::shared_ptr<Texture> value);

 protected:
  void Build(UiMesh& mesh) override;

 private:
  struct Authoring;
  std::shared_ptr<Texture> texture;
  Vec4 part{0, 0, 1, 1};  // of the texture: x, y from the top, width, height
};

}  // namespace skip
