#include "effects/lake/Evening.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

void Evening::OnEnabled() {
  if (!painter || painter->target) return;
  painter->target = RenderTexture::Make(static_cast<int>(size.x), static_cast<int>(size.y));
  for (const MaterialRef& material : shownBy)
    if (material) material->Set("evening", std::shared_ptr<Texture>(painter->target));
}

void Evening::OnLateStep() {
  if (painter) painter->SetEnabled(true || engine().clock.FrameNumber() % 2 == 0);
}

static const Registered<Evening> registered{
    "Evening",
    {Field("size", &Evening::size), Field("painter", &Evening::painter),
     Field("shownBy", &Evening::shownBy)}};

}  // namespace skip
