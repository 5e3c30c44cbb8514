#include "gameplay/ball/DragSteering.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "gameplay/ball/RotateController.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

class TouchResumeWnd;

// Before the pebble flies, so that it follows the finger in the same frame.
static const Registered<DragSteering> registered{"DragSteering", {}, -20};

float DragSteering::RoadWidth() {
  return std::min(static_cast<float>(engine().Width()),
                  static_cast<float>(engine().Height()) * GameTuning::Width / GameTuning::Height);
}

void DragSteering::OnInstance() {
  engine().messages->Listen(MessageNames::InputIsEnable, *this, [this](bool on) { enabled = on; });
}

void DragSteering::OnFrame() {
  if (!enabled || !GameScene::Plays()) {
    resting = true;  // what the finger does meanwhile is not made up for later
    return;
  }
  if (const Touch* touch = FollowedTouch())
    Follow(*touch);
  else
    finger = kNone;
}

float DragSteering::FingerFor(float drag) const {
  const float middle = static_cast<float>(engine().Width()) / 2;
  return finger == kNone || resting ? middle : lastX + drag * RoadWidth();
}

const Touch* DragSteering::FollowedTouch() {
  for (const Touch& touch : engine().input->Touches()) {
    if (finger == kNone && (touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved)) {
      finger = touch.finger;
      resting = true;
    }
    if (touch.finger == finger) return &touch;
  }
  return nullptr;
}

void DragSteering::Follow(const Touch& touch) {
  if (resting && steered) steered->Stop();  // an old drag does not run out now
  if (resting || touch.phase == TouchPhase::Began) lastX = touch.position.x;
  resting = false;
  const float drag = (touch.position.x - lastX) / RoadWidth();
  lastX = touch.position.x;
  // A leap across the whole road is another hand, not a drag.
  if (steered && std::abs(drag) <= 1) steered->Move(drag);
  if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled) return;
  finger = kNone;
  if (DebugSettings::Instance().waitsForFinger && GameScene::Plays())
    GameFlow::OpenWnd<TouchResumeWnd>();
}

}  // namespace skip
