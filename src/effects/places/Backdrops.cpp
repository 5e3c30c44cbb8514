#include "effects/places/Backdrops.h"

#include <algorithm>
#include <cmath>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/render/Camera.h"
#include "shell/MessageNames.h"

namespace skip {

static const Registered<SpriteScaler> registeredScaler{
    "SpriteScaler",
    {Field("cam", &SpriteScaler::cam), Field("distance", &SpriteScaler::distance),
     Field("spriteRenderer", &SpriteScaler::spriteRenderer),
     Field("BgRoot", &SpriteScaler::BgRoot)}};
static const Registered<BackgroundFitter> registeredFitter{
    "BackgroundFitter", {Field("size", &BackgroundFitter::size)}};
static const Registered<EffectSwitch> registeredSwitch{"EffectSwitch",
                                                       {Field("opening", &EffectSwitch::opening)}};

namespace {

constexpr float kFrameDepth = 117.4f;

// By what a picture has to grow to cover the view at this depth; one side of it may stand over.
float Covering(const Camera& camera, float depth, const Vec2& size) {
  if (size.x <= 0 || size.y <= 0) return 1;
  const float height = 2 * depth * std::tan(glm::radians(camera.fieldOfView) / 2);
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

void EffectSwitch::OnInstance() {
  engine().messages->Listen(MessageNames::LevelStart, *this, &EffectSwitch::InitEffect);
}

void EffectSwitch::InitEffect() {
  if (effectObject) effectObject->Destroy();
  if (opening) effectObject = &opening->Instantiate(&object());
}

}  // namespace skip
