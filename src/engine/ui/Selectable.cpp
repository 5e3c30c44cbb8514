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

void Selectable::OnEnabled() { ShowPressed(false); }
void Selectable::OnDisabled() { ShowPressed(false); }

void Selectable::OnPress(const PointerEvent&) {
  engine().ui->Select(&object());
  ShowPressed(true);
  if (give != 1) ScaleTo(body ? *body : object(), give, kDown).In(Ease::OutQuad);
}

void Selectable::OnRelease(const PointerEvent&) {
  ShowPressed(false);
  if (give != 1) ScaleTo(body ? *body : object(), 1, kUp).In(Ease::OutBack);
}

void Selectable::ShowPressed(bool now) {
  pressed = now;
  Graphic* shaded = look ? look.Get() : object().Get<Graphic>();
  if (shaded) shaded->shade = pressed ? kPressedShade : 1;
}

}  // namespace skip
