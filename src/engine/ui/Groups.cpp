#include "engine/ui/Groups.h"

#include "engine/core/Registered.h"

namespace skip {

static const Registered<AlphaGroup> alphaGroup{"AlphaGroup", {Field("alpha", &AlphaGroup::alpha)}};
static const Registered<RayCaster> rayCaster{"RayCaster"};
static const Registered<RectMask> rectMask{"RectMask"};
static const Registered<HitHole> hitHole{"HitHole"};

bool Covers(const Object& object, const Vec2& position) {
  const Rect* rect = object.GetRect();
  if (!rect) return false;
  const Mat4& world = object.WorldMatrix();
  const glm::mat2 turn{Vec2(world[0]), Vec2(world[1])};
  if (std::abs(glm::determinant(turn)) < 1e-9f) return false;
  return rect->Local().Contains(glm::inverse(turn) * (position - Vec2(world[3])));
}

bool LetsThrough(const Object& object, const Vec2& position) {
  for (const Object* at = &object; at; at = at->Parent())
    for (const auto& component : at->Components())
      if (const auto* filter = dynamic_cast<const HitFilter*>(component.get()))
        if (!filter->LetsThrough(position)) return false;
  return true;
}

bool RectMask::LetsThrough(const Vec2& position) const {
  return !IsActiveAndEnabled() || Covers(object(), position);
}

Box RectMask::Pixels() const {
  const Box local = object().GetRect() ? object().GetRect()->Local() : Box{};
  const Mat4& world = object().WorldMatrix();
  const Vec2 a = world * Vec4(local.min, 0, 1), b = world * Vec4(local.max, 0, 1);
  return {glm::min(a, b), glm::max(a, b)};
}

bool HitHole::LetsThrough(const Vec2& position) const {
  return !IsActiveAndEnabled() || !Covers(object(), position);
}

}  // namespace skip
