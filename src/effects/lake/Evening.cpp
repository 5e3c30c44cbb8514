#include "effects/lake/Evening.h"

#include "effects/colors/ColorController.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<Evening> registeredEvening{
    "Evening",
    {Field("size", &Evening::size), Field("painter", &Evening::painter),
     Field("painting", &Evening::painting), Field("shownBy", &Evening::shownBy)}};
static const Registered<EveningMirror> registeredMirror{"EveningMirror"};

Evening* Evening::Instance() { return engine().Own<Ref<Evening>>().Get(); }

void Evening::ShowOn(Material& material) const {
  if (painter && painter->target)
    material.Set("evening", std::shared_ptr<Texture>(painter->target));
}

void Evening::OnEnabled() {
  engine().Own<Ref<Evening>>() = this;
  if (painter && !painter->target)
    painter->target = RenderTexture::Make(static_cast<int>(size.x), static_cast<int>(size.y));
  for (const MaterialRef& material : shownBy)
    if (material) ShowOn(*material);
}

void Evening::OnLateStep() {
  // Frames may pass without being drawn; the painter waits for one that is.
  if (painting && painting->IsVisible()) rest = 3;
  if (!painter) return;
  const ColorController* colors = ColorController::Instance();
  painter->every = colors && colors->IsChanging() ? 3 : 12;
  painter->SetEnabled(--rest <= 0);
}

void EveningMirror::OnEnabled() {
  const Evening* evening = Evening::Instance();
  const auto* drawable = object().Get<Drawable>();
  if (!evening || !drawable) return;
  for (const MaterialRef& material : drawable->materials)
    if (material) evening->ShowOn(*material);
}

}  // namespace skip
