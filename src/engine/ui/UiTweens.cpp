/*
 * Starts the usual interface animations by handing the tween system a target, a duration and the
 * means to read and write one value. The lambdas hold references to what they move, and each tween
 * is tied to the component or object concerned.
 */
#include "engine/ui/UiTweens.h"

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollArea.h"

namespace skip {

Tween FadeTo(AlphaGroup& group, float alpha, float seconds) {
  return Animate(group, group.alpha, alpha, seconds);
}

void EndFade(Object& shown) {
  AlphaGroup* group = shown.Get<AlphaGroup>();
  if (!group) return;
  // Killed first, or a fade still running would overwrite the full alpha at its next step.
  engine().tweens->KillAll(*group);
  group->alpha = 1;
}

Tween FadeTo(Graphic& graphic, float alpha, float seconds) {
  return Animate(
      graphic, [&graphic] { return graphic.GetColor().a; },
      [&graphic](float value) { graphic.SetAlpha(value); }, alpha, seconds);
}

Tween ColorTo(Graphic& graphic, const Color& color, float seconds) {
  return Animate(
      graphic, [&graphic] { return graphic.GetColor(); },
      [&graphic](const Color& value) { graphic.SetColor(value); }, color, seconds);
}

Tween FillTo(Image& image, float amount, float seconds) {
  return Animate(
      image, [&image] { return image.FillAmount(); },
      [&image](float value) { image.SetFillAmount(value); }, amount, seconds);
}

Tween SlideTo(Object& object, const Vec2& anchoredPosition, float seconds) {
  Rect& rect = object.EnsureRect();
  return engine().tweens->Start<Vec2>(
      object, [&rect] { return rect.AnchoredPosition(); },
      [&rect](const Vec2& place) { rect.SetAnchoredPosition(place); }, anchoredPosition, seconds);
}

Tween ScrollTo(ScrollArea& area, int axis, float position, float seconds) {
  // `axis` is captured by value because the parameter is gone once this returns, while `area` is
  // referred to.
  return Animate(
      area, [&area, axis] { return area.Position(axis); },
      [&area, axis](float value) { area.SetPosition(axis, value); }, position, seconds);
}

}  // namespace skip
