/*
 * Writes the start time and strength of the rings into the drawable's overrides each time the
 * object is enabled.
 */
#include "effects/hits/WaterRings.h"

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<WaterRings> registered{
    "WaterRings", {Field("reach", &WaterRings::reach), Field("bright", &WaterRings::bright)}};

void WaterRings::OnEnabled() {
  auto* rings = object().Get<Drawable>();
  if (!rings) return;
  static const PropertyName born = "born", reachName = "reach", brightName = "bright";
  Properties& values = rings->Overrides();
  // Taken anew each time, so an object shown again begins its rings from the start.
  values.Set(born, static_cast<float>(engine().clock.Now()));
  values.Set(reachName, reach);
  values.Set(brightName, bright);
}

}  // namespace skip
