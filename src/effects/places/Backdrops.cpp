/*
 * Sizes, dims and exchanges the pictures behind a scene and starts the opening effect of a song.
 * The two fitters work out their scale anew each frame, so they follow changes of the window and
 * of the field of view. BackgroundSprite waits for the ChangeBg event and EffectSwitch for the
 * LevelStart message.
 */
#include "effects/places/Backdrops.h"

#include <algorithm>
#include <cmath>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/render/Camera.h"
#include "resources/download/BundleCache.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<SpriteScaler> registeredScaler{
    "SpriteScaler",
    {Field("cam", &SpriteScaler::cam), Field("distance", &SpriteScaler::distance),
     Field("spriteRenderer", &SpriteScaler::spriteRenderer),
     Field("BgRoot", &SpriteScaler::BgRoot)}};
static const Registered<BackgroundFitter> registeredFitter{
    "BackgroundFitter", {Field("size", &BackgroundFitter::size)}};
static const Registered<BackgroundSprite> registeredBackground{
    "BackgroundSprite", {Field("ofPlayer", &BackgroundSprite::ofPlayer)}};
static const Registered<EffectSwitch> registeredSwitch{"EffectSwitch",
                                                       {Field("opening", &EffectSwitch::opening)}};

namespace {

constexpr float kFrameDepth = 117.4f;
constexpr float kOnStage = 75.0f / 255;  // a painting is dimmed there

// By what a picture has to grow to cover the view at this depth; one side of it may stand over.
float Covering(const Camera& camera, float depth, const Vec2& size) {
  // A picture without a size would divide by zero, so its scale stays 1.
  if (size.x <= 0 || size.y <= 0) return 1;
  const float height = 2 * depth * std::tan(glm::radians(camera.fieldOfView) / 2);
  // The larger ratio wins, so neither side falls short: for a view 100 high with aspect 2, a
  // picture of 10 by 20 gives max(5, 20) = 20.
  return std::max(height / size.y, height * camera.Aspect() / size.x);
}

}  // namespace

void SpriteScaler::OnStarted() {
  const auto& account = gameState().mAccount;
  if (account && account->tsbg == 1) object().SetActive(false);
}

void SpriteScaler::FitToCamera() {
  const Camera* camera = cam ? cam.Get() : Camera::Main();
  if (!camera || !spriteRenderer || !BgRoot) return;
  const float scale = Covering(*camera, distance, spriteRenderer->Size());
  BgRoot->SetLocalScale({scale, scale, 1});
}

void BackgroundFitter::OnFrame() {
  const Camera* camera = Camera::Main();
  if (camera) object().SetLocalScale(Covering(*camera, kFrameDepth, size));
}

void BackgroundSprite::OnCreated() {
  EventBus::Subscribe(EventNames::ChangeBg, *this, &BackgroundSprite::ChangeBg);
}

void BackgroundSprite::ChangeBg(SpriteRef sprite, int onStage) {
  auto* renderer = object().Get<SpriteRenderer>();
  if (!renderer) return;
  const bool own = BundleCache::IsOwn(sprite->name);
  // A picture of the wrong kind empties this renderer. With one BackgroundSprite of each kind
  // listening, the same event fills one and clears the other.
  if (own != ofPlayer) sprite = nullptr;
  // The player's own picture, or none, leaves colour and scale as they were.
  if (own || !sprite) {
    renderer->sprite = std::move(sprite);
    return;
  }
  renderer->color = onStage ? Color{kOnStage, kOnStage, kOnStage, 1} : Color{};
  // On a stage the picture fills its frame, whatever its shape.
  const Vec2 size = sprite->size;
  // On stage, 1024 by 1024 gives 5 * max(0.5, 1) = 5, while a narrow 256 by 1024 gives 5 * max(2,
  // 1) = 10. The size is read before the sprite is moved away below.
  object().SetLocalScale(onStage ? 5 * std::max(512 / size.x, 1024 / size.y) : 5);
  renderer->sprite = std::move(sprite);
}

void EffectSwitch::OnInstance() {
  engine().messages->Listen(MessageNames::LevelStart, *this, &EffectSwitch::InitEffect);
}

void EffectSwitch::InitEffect() {
  // The former effect goes first, so that starting again does not leave two of them.
  if (effectObject) effectObject->Destroy();
  if (opening) effectObject = &opening->Instantiate(&object());
}

}  // namespace skip
