/*
 * Gives controls their pressed look: a press selects the object, shades a graphic and scales a
 * body, and a release or disabling undoes shade and scale.
 */
#include "engine/ui/Selectable.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/ui/UiSystem.h"

namespace skip {

struct Selectable::Authoring {
  static inline const Registered<Selectable> type{
      "Selectable",
      {Field("look", &Selectable::look), Field("give", &Selectable::give),
       Field("body", &Selectable::body), Field("escape", &Selectable::escape)}};
};

namespace {
constexpr float kPressedShade = 0.8f;
constexpr float kDown = 0.07f, kUp = 0.22f;  // seconds
}  // namespace

void Selectable::OnPress(const PointerEvent&) {
  engine().ui->Select(&object());
  SetPressed(true);
}

void Selectable::OnRelease(const PointerEvent&) { SetPressed(false); }

// Its release is told to nobody then.
void Selectable::OnDisabled() { SetPressed(false); }

void Selectable::SetPressed(bool now) {
  // Disabling a control that is not pressed ends here and starts no tween.
  if (pressed == now) return;
  pressed = now;
  Graphic* shaded = look ? look.Get() : object().Get<Graphic>();
  if (shaded) shaded->shade = pressed ? kPressedShade : 1;
  // The shade changes at once, the scale over time. Letting go scales to 1, not to an earlier
  // scale, so the body should rest at 1.
  if (give == 1) return;
  Object& giving = body ? *body : object();
  if (pressed)
    ScaleTo(giving, give, kDown).In(Ease::OutQuad);
  else
    ScaleTo(giving, 1, kUp).In(Ease::OutBack);
}

}  // namespace skip
