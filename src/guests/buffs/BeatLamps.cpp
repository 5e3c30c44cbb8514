/*
 * Fades lamps on and off with the beat, keeps an object at the pebble's depth and picks the
 * animation of the hexagon. The lamps are gathered once, on creation, and from then on the
 * HitBPMLine event drives them. Setting the fever changes nothing by itself; the next beat reads
 * the flag.
 */
#include "guests/buffs/BeatLamps.h"

#include <utility>

#include "effects/riders/Rotators.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/render/Animator.h"
#include "gameplay/ball/BallCtrl.h"
#include "shell/core/EventBus.h"
#include "shell/util/TransformUtil.h"

namespace skip {

static const Registered<BesidePebble> registeredPlace{"BesidePebble"};
static const Registered<BeatLamps> registeredLamps{"BeatLamps"};
static const Registered<Hexagon> registeredHexagon{"Hexagon"};

namespace {
constexpr float kFade = 0.1f;  // seconds
constexpr float kFeverAlpha = 0.6f;

void FadeLamp(SpriteRenderer& lamp, float alpha) {
  Animate(lamp, lamp.color.a, alpha, kFade).In(Ease::Linear);
}
}  // namespace

void BesidePebble::OnLateStep() {
  if (const BallCtrl* pebble = BallCtrl::Find())
    TransformUtil::SetPosZ(object(), pebble->object().Position().z);
}

void BeatLamps::OnCreated() {
  lamps = Below("lamps");
  feverLamps = Below("feverLamps");
  EventBus::Subscribe(EventNames::HitBPMLine, *this, &BeatLamps::HitBPMLine);
}

BeatLamps::Lamps BeatLamps::Below(const char* name) const {
  Lamps found;
  if (const Object* group = object().Find(name)) group->CollectBelow(found, true);
  return found;
}

void BeatLamps::HitBPMLine(bool) {
  Flash(lamps, shines, 1);
  // The first beat after a fever still enters here through wasFever and fades its lamps out; later
  // beats leave them alone.
  if (fever || wasFever) Flash(feverLamps, shines && fever, kFeverAlpha);
  if (std::exchange(wasFever, fever) != fever)
    if (auto* wheel = object().GetBelow<Rotator>()) wheel->y = -wheel->y;
  shines = !shines;
}

// Each lamp draws for itself, and one that draws 4 or less is faded to 0. On a dark beat nothing
// is drawn.
void BeatLamps::Flash(const Lamps& group, bool shine, float alpha) {
  for (SpriteRenderer* lamp : group)
    FadeLamp(*lamp, shine && chance.Between(0, 9) >= 5 ? alpha : 0);
}

void BeatLamps::GoDark() {
  for (const Lamps* group : {&feverLamps, &lamps}) Flash(*group, false, 0);
}

// isStop wins over loop. A single pulse is dropped during "hold", so a landing cannot break off
// the lasting one.
void Hexagon::HexagonScale(bool isStop, bool loop) {
  auto* lines = object().Get<Animator>();
  if (isStop)
    lines->Play("rest");
  else if (loop)
    lines->Play("hold");
  else if (!lines->IsIn("hold"))
    lines->Play("pulse");
}

}  // namespace skip
