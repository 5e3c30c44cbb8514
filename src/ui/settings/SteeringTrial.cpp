#include "ui/settings/SteeringTrial.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "effects/riders/Rotators.h"
#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Registered.h"
#include "engine/ui/Rect.h"
#include "gameplay/ball/DragSteering.h"
#include "gameplay/ball/RotateController.h"
#include "resources/loaders/WeaponModelLoader.h"
#include "shell/util/TransformUtil.h"

namespace skip {

static const Registered<SteeringTrial> registered{"SteeringTrial",
                                                  {Field("pebble", &SteeringTrial::pebble)}};

namespace {
constexpr float kRoadAcross = 14;  // units of the road that a song shows beside the pebble
constexpr float kRadius = 120;     // of the pebble, in units of the page
}  // namespace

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
  steered->Stop();
}

void SteeringTrial::OnFrame() {
  for (const Touch& touch : engine().input->Touches())
    if (touch.finger == finger) steered->Move(touch.delta.x / DragSteering::RoadWidth());
  // As far as in a song, whose road keeps its size in a wide window, too.
  const float across = Rect::canvasSize.x, width = static_cast<float>(engine().Width());
  const float unit = across * DragSteering::RoadWidth() / width / kRoadAcross;
  const float edge = (across / 2 - kRadius) / unit;  // the whole pebble stays in the picture
  const float road = std::clamp(steered->object().LocalPosition().x, -edge, edge);
  steered->object().SetLocalX(road);
  // With the finger, also where a page is read from the right.
  TransformUtil::SetAnchoredPosX(*pebble->GetRect(), (Rect::Mirrored() ? -road : road) * unit);
}

}  // namespace skip
