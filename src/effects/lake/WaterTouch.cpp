/*
 * Turns a press into a ring on the water and a note, as long as the lake's camera is active.
 */
#include "effects/lake/WaterTouch.h"

#include <algorithm>

#include "effects/lake/CalmLake.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"

namespace skip {

static const Registered<WaterTouch> registered{
    "WaterTouch",
    {Field("ring", &WaterTouch::ring), Field("voice", &WaterTouch::voice),
     Field("pitches", &WaterTouch::pitches)}};

void WaterTouch::OnPress(const PointerEvent& event) {
  const auto* lake = engine().world->FindComponent<CalmLake>();
  if (!lake || !lake->camera || !lake->camera->IsActiveAndEnabled()) return;
  const Vec3 eye = lake->camera->object().Position();
  const Vec3 way = lake->camera->ScreenToWorld(Vec3(event.position, 1)) - eye;
  constexpr float kHorizon = -0.02f;  // the sky does not answer
  // This also keeps the division below from a way.y of 0.
  if (way.y > kHorizon) return;
  // Follows the ray down to height 0: from a height of 2, with way.y at -0.5, it goes 4 times way.
  engine().pool->Spawn(ring, nullptr, eye - way * (eye.y / way.y));

  if (!voice || pitches.empty()) return;
  const float share = Clamp01(event.position.x / static_cast<float>(engine().Width()));
  const auto place = static_cast<std::size_t>(share * static_cast<float>(pitches.size()));
  // At the right edge share is 1 and place equals the size, one too many.
  voice->pitch = pitches[std::min(place, pitches.size() - 1)];
  voice->Play();
}

}  // namespace skip
