#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

namespace skip {

// Fades its object and all below it. Touches still arrive, however faint it is.
class AlphaGroup : public Component {
 public:
  float alpha = 1;
};

// Switched off, it keeps touches from its object and all below it.
class RayCaster : public Component, public HitFilter {
 public:
  bool LetsThrough(const Vec2&) const override { return IsEnabled(); }
};

// Keeps touches away for its first moment, until it could be seen.
class TouchDelay : public Component, public HitFilter {
 public:
  void OnCreated() override;
  bool LetsThrough(const Vec2&) const override;

 private:
  double until = 0;  // seconds
};

// Shows what lies below its object only within the object's rectangle; the rest
// takes no touches either.
class RectMask : public Component, public HitFilter {
 public:
  // Units over which everything fades towards the lower, the upper and both side edges.
  float fadeBelow = 0, fadeAbove = 0, fadeAside = 0;
  // How much of that at the left and at the right, as it is seen.
  Vec2 sides{1};
  Pane Seen() const;
  bool LetsThrough(const Vec2& position) const override;
};

// Touches pass through the rectangle as if nothing were there; all around it
// they are held back. For lessons that point at one control.
class HitHole : public Component, public HitFilter {
 public:
  bool LetsThrough(const Vec2& position) const override;
};

// Do touches at that place reach the object, past all filters on it and above it?
bool LetsThrough(const Object& object, const Vec2& position);
// Is the point (pixels) within the object's rectangle, however it is turned?
bool Covers(const Object& object, const Vec2& position);

}  // namespace skip
