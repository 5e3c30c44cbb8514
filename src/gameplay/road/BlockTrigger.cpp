/*
 * Judges where the pebble comes down on a stone, and lets that stone sink, rise, fade and go back
 * to the pool. Init ties the object to a note and has to come before the rest, since block is null
 * again after RecycleObj. Land measures the distance, has Judge name the result and GiveWay set
 * the stone in motion; from then on OnFrame moves and fades it, by motion, restHeight and
 * visibleFor. The stones of a long note act together through the head's LongList.
 */
#include "gameplay/road/BlockTrigger.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/render/Drawable.h"
#include "gameplay/SongEffects.h"
#include "gameplay/notes/NotePoint.h"
#include "gameplay/road/StoneMotion.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<BlockTrigger> registered{
    "BlockTrigger",
    {Field("surface", &BlockTrigger::surface), Field("isFalse", &BlockTrigger::isFalse)}};

namespace {

constexpr float kDip = 1.5f;  // how far a stone goes down before it comes up again
// Units per second: a dip of 1.5 takes 0.15 s down and as long up again.
constexpr float kDipSpeed = 10;
constexpr float kFadeTime = 0.2f;   // seconds
constexpr float kShinesOn = 0.25f;  // after a perfect landing, before it fades

// How far from the middle a landing is perfect.
float Middle() {
  constexpr float kSharp = 0.6f;
  return gameState().OtherChannel == TestGroups::SharpEyes ? kSharp : BlockTrigger::kPerfect;
}

}  // namespace

void BlockTrigger::OnCreated() {
  // Parts that a template does not have stay null, which the later uses check for.
  normalObject = object().Find("normal");
  hitObject = object().Find("hit");
  rideObject = object().Find("ride");
  object().CollectBelow(looks, true);
  object().CollectBelow(gems, true);
  mover = object().Get<KuaiSideMove>();
  follower = object().Get<BallXFollow>();
}

// The object may have served another note before, so whatever a landing changed is set back here.
void BlockTrigger::Init(NotePoint& note) {
  block = &note;
  XJList.clear();
  object().SetLocalScale(RunTuning::KuaiScale);
  motion = Motion::Rest;
  restHeight = object().LocalPosition().y;
  visibleFor = 0;
  // Takes away the transparency that Fade left behind; otherwise the stone would come back
  // invisible.
  if (surface) surface->Overrides().Clear();
  ShowHitObject(false);
  for (HitLook* look : looks) look->Lay(note, isFalse);
  Carry(false);
  for (Pickup* gem : gems) gem->object().SetActive(note.Traits().Has(StoneTraits::Gems));
  if (mover) mover->SetEnabled(note.Traits().Has(StoneTraits::Slides) && !isFalse);
}

Landing BlockTrigger::Land(const Vec3& pebble, bool safe) {
  ShowHitObject(true);
  if (block->Event == 1) EventBus::Publish(EventNames::ChangeWeather, kWeatherBurst);

  const float distance = std::abs(pebble.x - object().Position().x);
  const bool hit = distance <= HalfWidth(safe);
  // Decoys matter just for a pebble that missed the stone itself.
  BlockTrigger* decoy = hit ? nullptr : DecoyUnder(pebble.x);
  Landing landing = Judge(distance, decoy, safe);
  // Goes out before the lives are counted, so listeners may hear of a lost life where this method
  // goes on to return Death.
  engine().messages->Send(MessageNames::LevelJudging, *block, landing);

  PlayStats& stats = PlayStats::Instance();
  if (landing == Landing::None) return landing;
  if (landing == Landing::Perfect || landing == Landing::Good) {
    GiveWay(landing == Landing::Perfect);
    stats.Land(landing);
    return landing;
  }
  // Reached with a hit just on a hazard, as Judge calls every other hit good or perfect.
  if (hit) GiveWay(distance <= Middle());
  if (decoy) {
    decoy->Sink(false);
    stats.ShowJudgement(landing);
  }
  // A lost life ends the run as well when LifeNumReduce returns true.
  if (landing == Landing::LifeLost && !stats.LifeNumReduce(false)) {
    GameScene::ShakeCamera();
    return landing;
  }
  GameScene::Instance()->Die();
  return Landing::Death;
}

// For a plain stone at scale 1, which bears 1.8 to each side, a distance of 1.8 is still good; at
// 1.9 a decoy on that side costs a life, and without one the run ends. A hazard turns this round:
// a hit costs a life and a miss is None.
Landing BlockTrigger::Judge(float distance, bool decoy, bool safe) const {
  const bool hit = distance <= HalfWidth(safe);
  // Beside a hazard there is open water, over which a pebble skips.
  if (block->Traits().hop == StoneHop::Past)
    return (hit || decoy) && !safe ? Landing::LifeLost : Landing::None;
  if (hit) return distance <= Middle() ? Landing::Perfect : Landing::Good;
  return decoy ? Landing::LifeLost : Landing::Death;
}

float BlockTrigger::HalfWidth(bool safe) const {
  const StoneTraits& traits = block->Traits();
  // With no limit to the width every distance is a hit, so a safe pebble cannot fall or reach a
  // decoy.
  if (safe && traits.hop != StoneHop::Past) return std::numeric_limits<float>::infinity();
  return object().LocalScale().x * traits.halfWidth;
}

BlockTrigger* BlockTrigger::DecoyUnder(float x) const {
  // Whoever leaves the stone on a side with decoys lands on the nearest of them.
  const float middle = object().Position().x;
  const auto place = [](const BlockTrigger& decoy) { return decoy.object().Position().x; };
  BlockTrigger* nearest = nullptr;
  for (const Ref<BlockTrigger>& decoy : XJList) {
    // With the stone at 0 and decoys at 3 and 6, a pebble at 5 gets the one at 6, and one at -5
    // gets none.
    if ((place(*decoy) > middle) != (x > middle)) continue;
    if (!nearest || std::abs(place(*decoy) - x) < std::abs(place(*nearest) - x))
      nearest = decoy.Get();
  }
  return nearest;
}

void BlockTrigger::GiveWay(bool perfect) {
  // A long stone goes down as a whole when its head is hit, and comes up at its tail.
  switch (block->Traits().hop) {
    case StoneHop::Hold:
      Sink(perfect);
      // Pieces that are not on the road have no object and are passed over.
      for (const NotePoint* piece : block->LongList)
        if (piece->mObject) piece->mObject->Sink(perfect);
      break;
    case StoneHop::Glide:
      // The piece went down with its head already.
      break;
    case StoneHop::LetGo:
      // Reached through the tail's head, because the list of pieces hangs there and does not
      // contain the head itself.
      if (block->head->mObject) block->head->mObject->Rise();
      for (const NotePoint* piece : block->head->LongList)
        if (piece->mObject) piece->mObject->Rise();
      break;
    default:
      Sink(perfect);
  }
  const StoneHop hop = block->Traits().hop;
  if (hop != StoneHop::Carried && hop != StoneHop::Arrive)
    for (HitLook* look : looks) look->PlayAnim();
}

void BlockTrigger::TakeGems() {
  // Gems that Init or LeaveOutGems switched off are not taken.
  for (Pickup* gem : gems)
    if (gem->object().ActiveSelf()) gem->Hit();
}

// Has to follow Init, which switches the gems on again by the kind of stone.
void BlockTrigger::LeaveOutGems() {
  for (Pickup* gem : gems) gem->object().SetActive(false);
}

// Such stones sink to HoldDepth, stay down until Rise and do not fade.
bool BlockTrigger::Carries() const {
  const StoneTraits& traits = block->Traits();
  return traits.IsLong() || traits.hop == StoneHop::Carried;
}

void BlockTrigger::Sink(bool perfect) {
  // Taken just at rest: a stone that is hit while it moves would otherwise take a height on the
  // way for its place of rest.
  if (motion == Motion::Rest) restHeight = object().LocalPosition().y;
  motion = Motion::Sinking;
  // In a screw run it would stand before the next ones.
  const bool shines = perfect && block->Traits().hop != StoneHop::Around;
  // A perfect landing gives 0.45 s: Fade leaves the colour alone for 0.25 s and then takes 0.2 s
  // to clear it.
  if (!isFalse && !Carries()) visibleFor = kFadeTime + (shines ? kShinesOn : 0);
}

void BlockTrigger::Rise() { motion = Motion::Rising; }

void BlockTrigger::OnFrame() {
  const float elapsed = engine().clock.FrameTime();
  if (motion == Motion::Sinking || motion == Motion::Rising) Move(elapsed);
  if (visibleFor > 0) Fade(elapsed);
}

void BlockTrigger::Move(float elapsed) {
  const float down = restHeight - (Carries() ? RunTuning::HoldDepth : kDip);
  const float target = motion == Motion::Sinking ? down : restHeight;
  const float height = MoveTowards(object().LocalPosition().y, target, kDipSpeed * elapsed);
  object().SetLocalY(height);
  // An exact comparison, which relies on MoveTowards ending on the target itself and not just near
  // it.
  if (height != target) return;
  if (motion == Motion::Rising)
    motion = Motion::Rest;
  else
    motion = Carries() ? Motion::Sunk : Motion::Rising;
}

void BlockTrigger::Fade(float elapsed) {
  static const PropertyName kColor = "color";
  visibleFor = std::max(visibleFor - elapsed, 0.0f);
  if (!surface || visibleFor > kFadeTime) return;
  // Read from the material and not from the last override, or the fading would multiply with each
  // frame. With 0.1 s left the stone has half of the material's alpha.
  const Color color = surface->SharedMaterial()->GetColor(kColor);
  surface->Overrides().Set(kColor,
                           Vec4(color.r, color.g, color.b, color.a * visibleFor / kFadeTime));
}

void BlockTrigger::ShowHitObject(bool hit) {
  if (normalObject) normalObject->SetActive(!hit);
  if (hitObject) hitObject->SetActive(hit);
}

void BlockTrigger::Carry(bool pebble) {
  if (follower) follower->SetEnabled(pebble);
  if (rideObject) rideObject->SetActive(pebble);
}

void BlockTrigger::MoveTo(float x) {
  const float way = x - object().Position().x;
  object().Translate({way, 0, 0}, true);
  // The decoys go the same way, so they keep their side and distance, by which DecoyUnder finds
  // them.
  for (const Ref<BlockTrigger>& decoy : XJList) decoy->object().Translate({way, 0, 0}, true);
}

float BlockTrigger::XIn(float seconds) const {
  // A stone that does not slide will be where it is now.
  return mover && mover->IsEnabled() ? mover->RefX(seconds) : object().Position().x;
}

void BlockTrigger::TakeOff(Ref<Object>& marker) {
  // A burst that has ended went back by itself and may lie on another stone by now.
  if (marker && marker->Parent() == &object()) engine().pool->Recycle(marker.Get());
  marker = nullptr;
}

void BlockTrigger::RecycleObj() {
  // Decoys and markers go first, while this stone still holds them; after that it goes back to the
  // pool without them.
  for (const Ref<BlockTrigger>& decoy : XJList)
    if (decoy) decoy->RecycleObj();
  XJList.clear();
  for (Ref<Object>* marker : {&star, &highPoint, &arrow, &find, &hitEffect, &lights})
    TakeOff(*marker);
  // The note stays when the stone goes, and GiveWay tells by this that the piece is no longer
  // there.
  block->mObject = nullptr;
  block = nullptr;
  engine().pool->Recycle(&object());
}

}  // namespace skip
