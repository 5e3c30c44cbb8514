#include "ui/parts/StillWater.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Groups.h"

namespace skip {

static const Registered<StillWater> registered{"StillWater"};

void StillWater::OnLateStep() {
  // All windows fade for a house card, and that shows the lake.
  for (const Object* at = &object(); at; at = at->Parent())
    if (const auto* group = at->Get<AlphaGroup>(); group && group->alpha < 1) return;
  engine().renderer->KeepScene();
}

}  // namespace skip
