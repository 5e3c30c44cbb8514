#include "ui/settings/SteeringTrial.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "effects/scenery/Rotators.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "gameplay/ball/DragSteering.h"
#include "gameplay/ball/RotateController.h"
#include "resources/loaders/WeaponModelLoader.h"

namespace skip {

static const Registered<SteeringTrial> registered{"SteeringTrial",
                                                  {Field("pebble", &SteeringTrial::pebble)}};

namespace {
constexpr float kRoadAcross = 14;  // units of the road that a song shows beside the pebble
}

void SteeringTrial::OnCreated() {
  steered = &Object::Create("steered").Add<RotateController>();
  const WeaponRef worn = WeaponTable::Instance().GetItem(gameState().mAccount->SelectedWeaponId);
  const Template model = worn ? ModelOf(*worn) : nullptr;
  if (!model) return;
  Object& shown = model->Instantiate(&*pebble);
  if (auto* turning = shown.GetBelow<Rotator>()) turning->ShopRun();
}

void SteeringTrial::OnDestroyed() {
  if (steered) steered->object().Destroy();
}

void SteeringTrial::OnPress(const PointerEvent& event) {
  finger = event.finger;
  lastX = event.position.x;
  steered->Stop();
}

void SteeringTrial::OnFrame() {
  for (const Touch& touch : engine().input->Touches()) {
    if (touch.finger != finger) continue;
    steered->Move((touch.position.x - lastX) / DragSteering::RoadWidth());
    lastX = touch.position.x;
  }
  const float x = steered->object().LocalPosition().x / kRoadAcross * Rect::canvasSize.x;
  pebble->GetRect()->SetAnchoredPosition({x, pebble->GetRect()->AnchoredPosition().y});
}

}  // namespace skip
