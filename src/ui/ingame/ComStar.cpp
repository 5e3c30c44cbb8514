/*
 * Runs one mark on the progress bar, from unlit through an optional flight to lit. OnStarted picks
 * the pictures by song mode, and ActiveStar reacts to changes only, either lighting the mark at
 * once or sending a copy up from the pebble. That copy is a pooled TrackMover whose destroyEvent
 * lights the mark on arrival.
 */
#include "ui/ingame/ComStar.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "gameplay/ball/BallCtrl.h"
#include "ui/flights/TrackMover.h"
#include "ui/windows/UIRoot.h"

namespace skip {

namespace {
constexpr int kLowest = 61, kHighest = 120;  // headings in which it leaves, degrees
}

static const Registered<ComStar> registered{
    "ComStar",
    {Field("starBg", &ComStar::starBg), Field("star", &ComStar::star),
     Field("activeEffect", &ComStar::activeEffect)}};

void ComStar::OnStarted() {
  const SongMode mode = ChosenMode();
  kind = mode == SongMode::Normal ? "star" : mode == SongMode::Cups ? "cup" : "crown";
  const std::string sprite = mode == SongMode::Normal ? "progressStar"
                             : mode == SongMode::Cups ? "progressCup"
                                                      : "progressCrown";
  star->SetSprite(sprite);
  starBg->SetSprite(sprite + "Off");
}

void ComStar::SetThreshold(float share) {
  // Both anchors are the same point, so the mark keeps its size and sits at that share of its
  // parent's width: 0.5 is the middle.
  object().EnsureRect().SetAnchors({share, 0.5f}, {share, 0.5f});
}

void ComStar::ActiveStar(bool lit) {
  // InGamePanel::ActiveStar passes the state to all marks each time, so without this check lit
  // ones would fly or flash again. isLit is already true while the star is still in the air.
  if (lit == isLit) return;
  isLit = lit;
  if (!lit) return object().Get<Animator>()->Play("rest");
  object().IsActive() && flies ? FlyIn() : Light();
}

void ComStar::Light() {
  constexpr float kLargest = 0.11f;  // seconds until then
  object().Get<Animator>()->Play("light");
  // The particles wait until the mark is at its largest in the animation, so the two times have to
  // be changed together.
  In(kLargest, [this] { activeEffect->Play(); });
}

// From the pebble that has just taken it to its place on the bar.
void ComStar::FlyIn() {
  const auto light = [self = Ref(this)] {
    // The flight takes a while: by its end the mark may be gone or have been put out, and must
    // then stay dark.
    if (self && self->isLit) self->Light();
  };
  const Camera* camera = Camera::Main();
  const BallCtrl* pebble = BallCtrl::Find();
  Object& sky = UIRoot::Instance()->RootLayer(ECanvasLayer::Guide);
  Object* flying = camera && pebble
                       ? engine().pool->Spawn(engine().templates->Load("flights/Star"), &sky)
                       : nullptr;
  // No camera, no pebble or nothing spawned: the mark lights up without a flight, so a star won is
  // shown in any case.
  if (!flying) return light();
  const Vec3 from = camera->WorldToScreen(pebble->object().Position());
  // The camera gives pixels, while the flyer's local position is in units of the layer's rect.
  flying->SetLocalPosition(Vec3(sky.EnsureRect().FromPixels({from.x, from.y}), 0));
  flying->Find("icon")->Get<Image>()->SetSprite(kind + "Big");
  TrackMover& mover = *flying->Get<TrackMover>();
  mover.destroyEvent = light;
  // 90 is straight up, so it leaves upwards with a lean of up to 30 degrees to either side.
  mover.StartMove(Ref(&object()), static_cast<float>(engine().random.Between(kLowest, kHighest)));
}

}  // namespace skip
