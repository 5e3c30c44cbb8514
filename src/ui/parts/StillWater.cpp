#include "ui/parts/StillWater.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Groups.h"

namespace skip {

static const Registered<StillWater> registered{"StillWater"};

void StillWater::OnLateStep() {
  const auto* group = object().Get<AlphaGroup>();
  if (!group || group->alpha >= 1) engine().renderer->KeepScene();
}

}  // namespace skip
