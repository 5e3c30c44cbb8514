/*
 * Lets a closed screen fade out as a mere picture. What cannot be seen is destroyed at once;
 * otherwise its tweens are killed, its graphics stop taking touches, components that are not part
 * of the picture are destroyed, and the rest fades before the object itself goes.
 */
#include "ui/windows/FadeAway.h"

#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UiTweens.h"

namespace skip {

namespace {

constexpr float kFade = 0.15f;

template <class... Kinds>
bool IsOneOf(const Component* part) {
  return (part->As<Kinds>() || ...);
}

// Models go at once: no group makes them fainter.
bool IsPicture(const Component* part) {
  return IsOneOf<Graphic, MeshModifier, AlphaGroup, RectMask, Canvas, LayoutElement, LayoutSource,
                 ContentFitter>(part);
}

}  // namespace

void FadeAway(Object& screen) {
  const auto* group = screen.Get<AlphaGroup>();
  const bool seen = screen.IsActive() && screen.Layer() != RenderLayer::Hidden;
  if (!seen || (group && group->alpha == 0)) return screen.Destroy();
  // This comes before the closing fade is started, so that it cannot end that one too.
  engine().tweens->KillAllBelow(screen);
  std::vector<Component*> parts;
  screen.CollectBelow(parts, /*includeInactive=*/true);
  for (Component* part : parts)
    if (auto* graphic = part->As<Graphic>()) graphic->hit = false;
  // The graphics leave the list here, so their touches have to be switched off before.
  std::erase_if(parts, IsPicture);
  // As they stop they may still ask one another.
  for (Component* part : parts) part->SetEnabled(false);
  for (Component* part : parts) part->Destroy();
  FadeTo(screen.Ensure<AlphaGroup>(), 0, kFade).OnComplete([screen = Ref(&screen)] {
    screen->Destroy();
  });
}

}  // namespace skip
