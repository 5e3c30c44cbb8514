/*
 * Shows one bool as two objects, of which one is active, and as a knob on either side of its
 * anchor.
 */
#include "ui/parts/Switcher.h"

#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "engine/ui/UiTweens.h"

namespace skip {

struct Switcher::Authoring {
  static inline const Registered<Switcher> type{
      "Switcher",
      {Field("turnOn", &Switcher::turnOn), Field("turnOff", &Switcher::turnOff),
       Field("knob", &Switcher::knob), Field("_IsOn", &Switcher::_IsOn)}};
};

void Switcher::SetIsOn(bool on) {
  _IsOn = on;
  SetState();
}

void Switcher::SetState() {
  if (turnOn) turnOn->SetActive(_IsOn);
  if (turnOff) turnOff->SetActive(!_IsOn);
  if (!knob) return;
  // Kept from the first call, since later the knob may stand on the other side: (30, 4) for on
  // gives (-30, 4) for off.
  if (!knobWhenOn) knobWhenOn = knob->EnsureRect().AnchoredPosition();
  const Vec2 place(_IsOn ? knobWhenOn->x : -knobWhenOn->x, knobWhenOn->y);
  if (slides)
    SlideTo(*knob, place, 0.12f);
  else
    knob->GetRect()->SetAnchoredPosition(place);
}

}  // namespace skip
