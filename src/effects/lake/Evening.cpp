#include "effects/lake/Evening.h"

#include "engine/core/Registered.h"

namespace skip {

void Evening::OnEnabled() {
  if (!painter) return;
  if (!painter->target)
    painter->target = RenderTexture::Make(static_cast<int>(size.x), static_cast<int>(size.y));
  for (const MaterialRef& material : shownBy)
    if (material) material->Set("evening", std::shared_ptr<Texture>(painter->target));
}

void Evening::OnLateStep() {
  // Frames may pass without being drawn; the painter waits for one that is.
  if (painting && painting->IsVisible()) rest = 3;
  if (painter) painter->SetEnabled(--rest <= 0);
}

static const Registered<Evening> registered{
    "Evening",
    {Field("size", &Evening::size), Field("painter", &Evening::painter),
     Field("painting", &Evening::painting), Field("shownBy", &Evening::shownBy)}};

}  // namespace skip
