#include "effects/lake/WaterTouch.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<WaterTouch> registered{
    "WaterTouch",
    {Field("camera", &WaterTouch::camera), Field("ring", &WaterTouch::ring),
     Field("level", &WaterTouch::level), Field("voice", &WaterTouch::voice),
     Field("pitches", &WaterTouch::pitches)}};

void WaterTouch::OnPress(const PointerEvent& event) {
  if (!camera) return;
  const Vec3 eye = camera->object().Position();
  const Vec3 way = camera->ScreenToWorld(Vec3(event.position, 1)) - eye;
  constexpr float kHorizon = -0.02f;  // the sky does not answer
  if (way.y > kHorizon) return;
  engine().pool->Spawn(ring, nullptr, eye + way * ((level - eye.y) / way.y));
  if (!voice || pitches.empty()) return;
  const float share = Clamp01(event.position.x / static_cast<float>(engine().Width()));
  const auto place = static_cast<std::size_t>(share * static_cast<float>(pitches.size()));
  voice->pitch = pitches[std::min(place, pitches.size() - 1)];
  voice->Play();
}

}  // namespace skip
