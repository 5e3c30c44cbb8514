/*
 * Puts a spot over a named control and takes it away at the next touch. PointAt copies the overlay
 * into the guide layer and fits its hole to the control; a touch on the guard, a click on the
 * button or a change of the toggle destroys it. A name without an active control does nothing.
 */
#include "ui/developer/SpotLight.h"

#include "engine/ui/Button.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Toggle.h"
#include "shell/debug/Commands.h"
#include "ui/windows/UIRoot.h"

namespace skip {

static const Registered<SpotLight> registered{"SpotLight"};
static const RegisteredCommand command{80, "spot", SpotLight::PointAt};

void SpotLight::Initialize() {
  OnClick("guard", [this] { object().Destroy(); });
}

void SpotLight::PointAt(const std::string& name) {
  UIRoot& root = *UIRoot::Instance();
  Object* control = root.object().Control(name, /*includeInactive=*/false);
  if (!control) return;
  const Box pixels = control->EnsureRect().Pixels();
  Object& light = UIWidget::Copy("developer/Spot", &root.RootLayer(ECanvasLayer::Guide));
  const Rect& whole = light.EnsureRect();
  // The way through pixels is needed because control and overlay measure in spaces of their own.
  const Box place{whole.FromPixels(pixels.min), whole.FromPixels(pixels.max)};
  Object& hole = *light.Find("hole");
  hole.SetLocalPosition(Vec3(place.Center(), 0));
  hole.EnsureRect().SetSize(place.Size());
  if (auto* button = control->Get<Button>())
    button->clicked.Add(light, [&light] { light.Destroy(); });
  if (auto* tab = control->Get<Toggle>())
    tab->changed.Add(light, [&light](bool) { light.Destroy(); });
}

}  // namespace skip
