/*
 * Moves two kinds of stone frame by frame while the song's clock runs: one slides across the road
 * and back, the other keeps under the pebble at its own height.
 */
#include "gameplay/road/StoneMotion.h"

#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "shell/util/VectorUtil.h"

namespace skip {

static const Registered<KuaiSideMove> registeredMove{"KuaiSideMove"};
static const Registered<BallXFollow> registeredFollow{"BallXFollow"};

namespace {

constexpr float kReach = 2.3f;  // to both sides of the middle
constexpr float kSpeed = 2;
}  // namespace

void KuaiSideMove::OnFrame() {
  if (!GameScene::Plays()) return;
  const float x = object().LocalPosition().x;
  // The side decides the direction, so a stone that a long frame carried past the edge still heads
  // back in and does not flip to and fro there.
  if (std::abs(x) >= kReach) direction = x > 0 ? -1 : 1;
  object().SetLocalX(x + direction * kSpeed * engine().clock.FrameTime());
}

float KuaiSideMove::RefX(float seconds) const {
  // Laid out straight, the way there and back is a line of four reaches.
  const float x = object().LocalPosition().x;
  // From x 1.3 on the way left this is 5.6; one second adds 2, and 7.6 folds back to -0.7.
  const float from = direction > 0 ? x + kReach : 3 * kReach - x;
  const float at = std::fmod(from + seconds * kSpeed, 4 * kReach);
  return at < 2 * kReach ? at - kReach : 3 * kReach - at;
}

void BallXFollow::OnFrame() {
  if (!GameScene::Plays()) return;
  const Vec3 pebble = BallCtrl::Instance().object().Position();
  object().SetPosition(VectorUtil::ChangeY(pebble, object().Position().y));
}

}  // namespace skip
