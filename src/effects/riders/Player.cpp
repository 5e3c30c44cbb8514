/*
 * Keeps a companion near the pebble and turns strokes and held notes into animation states. Until
 * PlayRun each late step pins it waitsBehind the pebble; afterwards it closes in gradually on a
 * point further back while the song plays. Which paws are down is not stored here: the stroke
 * methods ask the animation controller, so each new state depends on the one before it.
 */
#include "effects/riders/Player.h"

#include <algorithm>

#include "effects/riders/RunnerFollower.h"
#include "effects/riders/UnitManager.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"

namespace skip {

static const Registered<Player> registered{
    "Player", {Field("behind", &Player::behind), Field("waitsBehind", &Player::waitsBehind)}};

using enum CharacterState;

namespace {
constexpr float kFollows = 3;  // a share of the way a second
}

void Player::OnCreated() {
  follower = object().Get<RunnerFollower>();
  animationStateCtrl = object().GetBelow<AnimationStateController>(true);
  info = object().Get<UnitInfo>();
  UnitManager::Instance().Add(*this);
}

void Player::OnDestroyed() { UnitManager::Instance().Destroy(*this); }

void Player::PlayRun() {
  runs = true;
  if (follower) follower->PlayRun(RunTuning::Instance().PlayBoltTime);
}

void Player::ToPebble() {
  const Vec3 pebble = BallCtrl::Instance().object().Position();
  object().SetPosition({pebble.x, 0, pebble.z - (runs ? behind : waitsBehind)});
}

void Player::OnLateStep() {
  if (!runs) return ToPebble();  // which may still be on its way back to the start
  const BallCtrl* pebble = BallCtrl::Find();
  if (!GameScene::Plays() || !pebble || pebble->isDie()) return;
  const Vec3 at = object().Position(), to = pebble->object().Position();
  // A share of 1 is the limit, so a long frame cannot carry it past its goal: 0.02 s moves it 0.06
  // of the way.
  const float share = std::min(kFollows * engine().clock.FrameTime(), 1.0f);
  object().SetPosition({Lerp(at.x, to.x, share), 0, Lerp(at.z, to.z - behind, share)});
}

void Player::SetInitAnimationState() {
  // isBossing goes too, or the strokes of the next run would still be answered with MidHit.
  runs = isBossing = false;
  info->ShowEarphoneEffects(true);
  info->ShowTailEffect(false);
  if (follower) follower->StopRun();
  animationStateCtrl->SetInitAnimationState();
}

void Player::StartRunAnimation() {
  info->ShowEarphoneEffects(false);
  info->ShowTailEffect(true);
  SetAnimationState(CharacterState::Run);
}

void Player::OnMessage(Side side) {
  if (isBossing) return SetAnimationState(MidHit);
  const bool left = animationStateCtrl->Holds(Side::Left),
             right = animationStateCtrl->Holds(Side::Right);
  // No paw is free to strike.
  if (left && right) return;
  // With one paw held, a stroke for both is struck by the other: right held gives
  // LeftHitWhenRightContinuous.
  if (side == Side::Both)
    return SetAnimationState(right  ? LeftHitWhenRightContinuous
                             : left ? RightHitWhenLeftContinuous
                                    : BothHit);
  // While a paw is held, a stroke for one side changes nothing.
  if (!left && !right) SetAnimationState(side == Side::Left ? LeftHit : RightHit);
}

void Player::InContinuousState(Side side) {
  if (animationStateCtrl->Holds(side)) return;
  // The new hold is added to the old one: Left, coming while the right is held, makes both true
  // and gives BothContinuous.
  const bool left = side != Side::Right || animationStateCtrl->Holds(Side::Left),
             right = side != Side::Left || animationStateCtrl->Holds(Side::Right);
  SetAnimationState(left && right ? BothContinuous : left ? LeftContinuous : RightContinuous);
}

void Player::OverPlayerLongPress(Side side) {
  // Only when both are held and one side ends does the other stay down; Side::Both always leads
  // back to Run.
  const bool both = side != Side::Both && animationStateCtrl->Holds(Side::Both);
  SetAnimationState(!both                ? CharacterState::Run
                    : side == Side::Left ? RightContinuous
                                         : LeftContinuous);
}

}  // namespace skip
