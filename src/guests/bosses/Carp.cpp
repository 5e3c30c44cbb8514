/*
 * Moves the carp along with the pebble and plays its leaps and the urchin's burst. Come sets it
 * down far behind, and OnLateStep brings it nearer frame by frame. Leave only turns its goal
 * around: it falls back and is recycled once out of sight.
 */
#include "guests/bosses/Carp.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/render/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"

namespace skip {

static const Registered<Carp> registered{"Carp"};
static const Registered<Urchin> registeredUrchin{"Urchin"};

namespace {
constexpr float kSmall = 2, kLarge = 3;
constexpr float kBeside = 3.5f, kBehind = 2;  // the pebble: no stone reaches there
constexpr float kOutOfSight = 9;              // behind it
constexpr float kFollows = 5;                 // a share of the way a second
}  // namespace

void Carp::Come() {
  const Vec3 pebble = BallCtrl::Instance().object().Position();
  stays = true;
  side = pebble.x > 0 ? -1.0f : 1.0f;  // where there is more water
  behind = kOutOfSight;
  object().SetLocalScale(kSmall);
  object().SetPosition({pebble.x + side * kBeside, 0, pebble.z - behind});
}

void Carp::Grow(float share) {
  // Half the taps give a size of 2.5; 13 of 10 still give 3.
  ScaleTo(object(), Lerp(kSmall, kLarge, std::min(share, 1.0f)), 0.12f).In(Ease::OutBack);
  object().GetBelow<Animator>()->Play("leap");
  object().GetBelow<ParticleSystem>()->Play();
}

void Carp::OnLateStep() {
  const BallCtrl* pebble = BallCtrl::Find();
  if (!pebble || behind > kOutOfSight) return engine().pool->Recycle(&object());
  const Vec3 to = pebble->object().Position();
  // Capped, as a frame of 0.3 seconds would give 1.5 and overshoot.
  const float share = std::min(kFollows * engine().clock.FrameTime(), 1.0f);
  // The goal lies one beyond the limit because steps by shares only creep up to it; aimed at 9
  // itself, the carp would not pass 9 and be recycled.
  behind = Lerp(behind, stays ? kBehind : kOutOfSight + 1, share);
  const float x = Lerp(object().Position().x, to.x + side * kBeside, share);
  object().SetPosition({x, 0, to.z - behind});
}

void Urchin::Burst() {
  object().GetBelow<Animator>()->Play("burst");
  object().GetBelow<ParticleSystem>()->Play();
}

// It waits with the song.
void Urchin::OnFrame() { object().GetBelow<Animator>()->speed = GameScene::Rests() ? 0.0f : 1.0f; }

}  // namespace skip
