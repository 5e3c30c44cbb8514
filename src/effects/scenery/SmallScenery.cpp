/*
 * Gives small pieces of scenery their behaviour: a light that slides out and jumps home, an object
 * that unfolds, backgrounds that change their picture, a switch worked by contact, and effects and
 * sounds that return to the pool when done. Events start the light and the backgrounds, enabling
 * starts the unfolding, and the pool returns are decided by a check in OnFrame.
 */
#include "effects/scenery/SmallScenery.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/render/ParticleSystem.h"
#include "resources/download/BundleCache.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<LightMove> registeredLight{"LightMove",
                                                   {Field("movetime", &LightMove::movetime)}};
static const Registered<Spinner> registeredSpinner{"Spinner"};
static const Registered<OpenScaleAnima> registeredOpen{"OpenScaleAnima"};
static const Registered<BackgroundSprite> registeredBackground{
    "BackgroundSprite", {Field("ofPlayer", &BackgroundSprite::ofPlayer)}};
static const Registered<ToggleBehaviourByTrigger> registeredToggle{
    "ToggleBehaviourByTrigger", {Field("UIElement", &ToggleBehaviourByTrigger::UIElement)}};
static const Registered<ParticleAutoDestruction> registeredParticles{"ParticleAutoDestruction"};
static const Registered<AudioAutoRecycle> registeredAudio{"AudioAutoRecycle"};

namespace {

struct Way {
  int scene;
  float end, share, seconds;  // where to; of its own time, or so many seconds
};
// The time is seconds + movetime * share: with movetime 2.5, scene 2008 takes 1 second, 2009 takes
// 2 whatever movetime says, and the usual way takes 1.5.
constexpr Way kWays[] = {{2008, 80, 0.4f, 0}, {2009, 350, 0, 2}, {2010, 200, 1, 0}};
constexpr Way kUsualWay{0, 120, 0.6f, 0};

constexpr float kOnStage = 75.0f / 255;

}  // namespace

void LightMove::OnStarted() {
  home = object().LocalPosition();
  engine().messages->Listen(MessageNames::LightMove, *this, &LightMove::Slide);
}

void LightMove::Slide() {
  if (!gameState().gameStart) return;
  const auto* found = std::find_if(std::begin(kWays), std::end(kWays),
                                   [](const Way& way) { return way.scene == gameState().sceneId; });
  const Way& way = found == std::end(kWays) ? kUsualWay : *found;
  // Each slide has to begin at home, even if an earlier one has not come to its end.
  object().SetLocalPosition(home);
  MoveZTo(object(), way.end, way.seconds + movetime * way.share).OnComplete([this] {
    object().SetLocalPosition(home);
  });
}

void OpenScaleAnima::OnEnabled() {
  object().SetLocalScale({1, 0, 1});
  ScaleTo(object(), 1, 0.2f);
}

void BackgroundSprite::OnCreated() {
  EventBus::Subscribe(EventNames::ChangeBg, *this, &BackgroundSprite::ChangeBg);
}

void BackgroundSprite::ChangeBg(SpriteRef sprite, int onStage) {
  auto* renderer = object().Get<SpriteRenderer>();
  if (!renderer) return;
  const bool own = BundleCache::IsOwn(sprite->name);
  // A picture of the other kind empties this renderer, so of two backgrounds with opposite
  // ofPlayer only one shows it.
  if (own != ofPlayer) sprite = nullptr;
  if (own || !sprite) {
    renderer->sprite = std::move(sprite);
    return;
  }
  renderer->color = onStage ? Color{kOnStage, kOnStage, kOnStage, 1} : Color{};
  // On a stage the picture fills its frame, whatever its shape.
  const Vec2 size = sprite->size;
  // The larger ratio covers both sides: a 512 by 512 picture gives max(1, 2), so a scale of 10.
  object().SetLocalScale(onStage ? 5 * std::max(512 / size.x, 1024 / size.y) : 5);
  renderer->sprite = std::move(sprite);
}

void ToggleBehaviourByTrigger::OnContactBegin(Collider&) {
  if (UIElement) UIElement->SetEnabled(!UIElement->IsEnabled());
}

void ParticleAutoDestruction::OnFrame() {
  if (ParticlesHaveStopped(object())) engine().pool->Recycle(&object());
}

void AudioAutoRecycle::OnFrame() {
  const auto* source = object().Get<AudioSource>();
  // Without an AudioSource the object is not recycled here.
  if (source && !source->IsPlaying()) engine().pool->Recycle(&object());
}

}  // namespace skip
