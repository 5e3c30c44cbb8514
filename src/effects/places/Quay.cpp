/*
 * Moves harbour scenery by contacts. A Building is pushed along its own z axis and keeps its goal
 * in `wanted`; EndBuilding sends its buildings home and shifts their row by 150 units, and
 * EndEffect shifts its lights by 220. Going back in the song also sends each Building home.
 */
#include "effects/places/Quay.h"

#include "effects/road/StepBack.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/util/ComponentUtil.h"

namespace skip {

static const Registered<Building> registeredBuilding{
    "Building", {Field("m_leftRight", &Building::m_leftRight)}};
static const Registered<EndBuilding> registeredEnd{
    "EndBuilding", {Field("m_buildings", &EndBuilding::m_buildings)}};
static const Registered<EndEffect> registeredLights{"EndEffect"};

namespace {

constexpr const char* kSoft = "SoundRoad";
constexpr const char* kHard = "ObstacleRoad";
constexpr const char* kPasser = "Player";
constexpr float kSoftPush = 3, kHardPush = 5.5f, kSwing = 0.6f;  // units, units, seconds
constexpr Vec3 kRowStep{-150, 0, 0}, kLightsStep{0, 0, 220};     // after which they repeat
constexpr float kLightsComeOn = 0.8f;

}  // namespace

void Building::OnStarted() {
  home = wanted = object().LocalPosition();
  EventBus::Subscribe(EventNames::restoration, *this, &Building::SetOriPos);
  engine().messages->Listen(MessageNames::LevelGoBack, *this, [this](float) { SetOriPos(); });
}

void Building::OnContactBegin(Collider& other) {
  const std::string& tag = other.object().tag;
  // Other tags give 0 and leave before they are counted.
  const float range = tag == kSoft ? kSoftPush : tag == kHard ? kHardPush : 0;
  if (range == 0) return;
  ++hits;
  if (m_leftRight == 1 || m_leftRight == 2) {
    // The push falls with the square of the count: soft touches give 3, then 0.75, then about 0.33
    // units, before the scale.
    const float way = range / static_cast<float>(hits * hits) * (m_leftRight == 1 ? -1.0f : 1.0f);
    // Added to the goal and not to the present position, so a touch in the middle of a swing loses
    // nothing of the one before.
    wanted += object().LocalRotation() * Vec3(0, 0, way * object().LocalScale().z);
    MoveTo(object(), wanted, kSwing).In(Ease::OutQuad);
  }
  // The first touch after SetOriPos sets the call that clears `hits`; later ones leave here.
  if (std::exchange(pushed, true)) return;
  In(0, [this] { hits = 0; });
}

void Building::SetOriPos() {
  // A swing still under way would otherwise carry the building off from home again.
  engine().tweens->KillAll(object());
  object().SetLocalPosition(wanted = home);
  pushed = false;
}

void EndBuilding::OnStarted() { StepBackWithPebble(*this, kRowStep); }

void EndBuilding::OnContactBegin(Collider& other) {
  if (other.object().tag != kPasser || !object().Parent()) return;
  const auto touch = [this](bool on) {
    for (const Ref<Building>& building : m_buildings)
      if (building) ComponentUtil::EnableCollider(building->object(), on);
  };
  // With their colliders off, the buildings cannot be touched while they jump, which would push
  // them anew. The colliders must come on again after the row has moved.
  touch(false);
  for (const Ref<Building>& building : m_buildings)
    if (building) building->SetOriPos();
  object().Parent()->Translate(kRowStep);
  touch(true);
}

void EndEffect::OnStarted() {
  StepBackWithPebble(*this, kLightsStep);
  Object* lights = object().Parent();
  if (!lights) return;
  lights->SetActive(false);
  // The lights may be gone when the time comes, so a Ref is kept and asked before use.
  In(kLightsComeOn, [lights = Ref(lights)] {
    if (lights) lights->SetActive(true);
  });
}

void EndEffect::OnContactBegin(Collider& other) {
  if (other.object().tag == kPasser && object().Parent()) object().Parent()->Translate(kLightsStep);
}

}  // namespace skip
