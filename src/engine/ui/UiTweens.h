#pragma once

#include "engine/core/Tween.h"

namespace skip {

class AlphaGroup;
class Graphic;
class Image;
class ScrollArea;

// The usual moves of what stands on a screen.
Tween FadeTo(AlphaGroup& group, float alpha, float seconds);
// What is shown again stands there at once, however it was fading.
void EndFade(Object& shown);
Tween FadeTo(Graphic& graphic, float alpha, float seconds);
Tween ColorTo(Graphic& graphic, const Color& color, float seconds);
Tween FillTo(Image& image, float amount, float seconds);
// The offset of a rectangle from its anchors.
Tween SlideTo(Object& object, const Vec2& anchoredPosition, float seconds);
Tween ScrollTo(ScrollArea& area, int axis, float position, float seconds);

}  // namespace skip
