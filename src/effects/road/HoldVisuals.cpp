/*
 * Drives two lights of a held stone: a trail whose body stretches behind its head, and a ring that
 * shrinks with the time left. Init must follow OnEnabled, which clears the growing flag. OnFrame
 * then lengthens the trail until its head reaches the end depth, after which Fade narrows it and
 * recycles the object. Both stand still while GameScene::Plays() is false.
 */
#include "effects/road/HoldVisuals.h"

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "shell/util/TransformUtil.h"

namespace skip {

static const Registered<LongKuaiTouchMove> registeredTrail{"LongKuaiTouchMove"};
static const Registered<XuLi> registeredRing{"XuLi", {Field("YuanHuan", &XuLi::YuanHuan)}};

namespace {

// The children's own sizes; the object that holds them is scaled, too.
constexpr float kWidth = 1.7f, kHeight = -1.18f, kBodyLength = 3;
constexpr float kStart = -2.15f;  // from the middle of the long stone's head
constexpr float kAboveStone = 0.23f;
constexpr float kWayOfOne = 4.2f;  // how far the road moves while the trail grows by 1
constexpr float kFade = 0.2f;      // seconds
constexpr float kRingFrom = 2, kRingTo = 0.5f;

}  // namespace

void LongKuaiTouchMove::OnEnabled() {
  growing = false;
  growth = fading = 0;
  trailBody = &object().Child(0);
  trailHead = &object().Child(1);
  for (Object* child : {trailBody.Get(), trailHead.Get()}) {
    child->SetLocalScale({kWidth, kWidth, 0});
    child->SetLocalPosition({0, kHeight, 0});
  }
}

void LongKuaiTouchMove::OnDisabled() {
  growing = false;
  growth = 0;
  followedBlock = nullptr;
}

void LongKuaiTouchMove::Init(Object& tou, float end) {
  followedBlock = &tou;
  endDepth = end;
  object().SetPosition(tou.Position() + Vec3(0, 0, kStart));
  // What goes beyond 1 is body length, so the trail starts with a full head and a short body: 1.1
  // stands for a body scale of 0.1 and a head moved 0.3 ahead.
  growth = 1.1f;
  growing = true;
}

void LongKuaiTouchMove::OnFrame() {
  if (!GameScene::Plays()) return;
  if (followedBlock) object().SetLocalY(followedBlock->LocalPosition().y + kAboveStone);
  if (fading > 0) return Fade();
  if (!growing) return;
  growth += RunTuning::Instance().PlayBoltTime * engine().clock.FrameTime() / kWayOfOne;
  if (trailHead->Position().z >= endDepth) {
    growing = false;
    fading = kFade;
    return;
  }
  trailHead->SetLocalScale({kWidth, kWidth, std::min(growth, 1.0f)});
  if (growth <= 1) return;
  trailBody->SetLocalScale({kWidth, kWidth, growth - 1});
  trailHead->SetLocalPosition({0, kHeight, (growth - 1) * kBodyLength});
}

void LongKuaiTouchMove::Fade() {
  fading -= engine().clock.FrameTime();
  // Returns before the width is set, so that it never goes below zero; with 0.1 seconds left the
  // width is 1.7 * 0.1 / 0.2 = 0.85.
  if (fading <= 0) return engine().pool->Recycle(&object());
  for (Object* child : {trailBody.Get(), trailHead.Get()})
    TransformUtil::SetScaleX(*child, kWidth * fading / kFade);
}

void XuLi::ShowXuLi(float seconds) {
  length = left = seconds;
  if (YuanHuan) YuanHuan->SetLocalScale(kRingFrom);
  object().SetActive(seconds > 0);
}

void XuLi::OnFrame() {
  if (!GameScene::Plays()) return;
  left -= engine().clock.FrameTime();
  // Halfway through, the scale is 1.25; the clamp holds it at 0.5 when the last frame overshoots.
  if (YuanHuan) YuanHuan->SetLocalScale(Lerp(kRingTo, kRingFrom, Clamp01(left / length)));
  if (left <= 0) object().SetActive(false);
}

}  // namespace skip
