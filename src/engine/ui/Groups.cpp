/*
 * Decides whether a touch may reach an object, and which area a mask leaves to be seen.
 * LetsThrough climbs from the object through its parents and stops at the first filter that
 * refuses, so a filter governs its object and all below it. Positions come in pixels; Covers turns
 * them into the rectangle's own space.
 */
#include "engine/ui/Groups.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<AlphaGroup> alphaGroup{"AlphaGroup", {Field("alpha", &AlphaGroup::alpha)}};
static const Registered<RayCaster> rayCaster{"RayCaster"};
static const Registered<TouchDelay> touchDelay{"TouchDelay"};
static const Registered<RectMask> rectMask{
    "RectMask",
    {Field("fadeBelow", &RectMask::fadeBelow), Field("fadeAbove", &RectMask::fadeAbove),
     Field("fadeAside", &RectMask::fadeAside)}};
static const Registered<HitHole> hitHole{"HitHole"};

void TouchDelay::OnCreated() {
  constexpr double kSeen = 0.5;
  // Counted in real time from creation; switching the component off and on does not start it
  // again.
  until = engine().clock.RealNow() + kSeen;
}

bool TouchDelay::LetsThrough(const Vec2&) const { return engine().clock.RealNow() >= until; }

bool Covers(const Object& object, const Vec2& position) {
  const Rect* rect = object.GetRect();
  return rect && rect->Local().Contains(rect->FromPixels(position));
}

bool LetsThrough(const Object& object, const Vec2& position) {
  // Filters are asked even while disabled, so each has to look at its own state, as RectMask and
  // HitHole do.
  for (const Object* at = &object; at; at = at->Parent())
    for (const auto& component : at->Components())
      if (const auto* filter = component->As<HitFilter>())
        if (!filter->LetsThrough(position)) return false;
  return true;
}

Pane RectMask::Seen() const {
  // Pixels of one unit, from the object's upward axis: at 2, a fadeBelow of 10 becomes 20 pixels.
  const float unit = object().WorldMatrix()[1].y;  // pixels
  const Vec2 aside = sides * fadeAside * unit;
  return {object().EnsureRect().Pixels(), fadeBelow * unit, fadeAbove * unit, aside.x, aside.y};
}

bool RectMask::LetsThrough(const Vec2& position) const {
  return !IsActiveAndEnabled() || Covers(object(), position);
}

bool HitHole::LetsThrough(const Vec2& position) const {
  return !IsActiveAndEnabled() || !Covers(object(), position);
}

}  // namespace skip
