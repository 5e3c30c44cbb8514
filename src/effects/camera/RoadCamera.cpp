/*
 * Sets the song camera's fixed place and paints a wave across the finished picture. AngleOfView
 * chooses the place once, at creation, and waits for the level's start to bring back a chase. Wave
 * notes where and when a wave begins; from then on its distance follows from the clock alone, and
 * Wants uses it to decide whether OnImage has anything to paint.
 */
#include "effects/camera/RoadCamera.h"

#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "effects/camera/ChaseCamera.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/render/Renderer.h"
#include "gameplay/ball/BallCtrl.h"
#include "shell/MessageNames.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

static const Registered<AngleOfView> registeredAngle{
    "AngleOfView",
    {Field("Position", &AngleOfView::Position), Field("Rotation", &AngleOfView::Rotation)}};
static const Registered<ScreenWaveEffect> registeredWave{
    "ScreenWaveEffect",
    {Field("distanceFactor", &ScreenWaveEffect::distanceFactor),
     Field("timeFactor", &ScreenWaveEffect::timeFactor),
     Field("totalFactor", &ScreenWaveEffect::totalFactor),
     Field("waveWidth", &ScreenWaveEffect::waveWidth),
     Field("waveSpeed", &ScreenWaveEffect::waveSpeed)}};

namespace {
constexpr float kGone = 1.6f;  // beyond the farthest corner of a tall picture
}

void AngleOfView::OnCreated() {
  // Other players get the fixed numbers, so the Position and Rotation of a scene count for the
  // test group alone.
  const bool other = gameState().OtherChannel == TestGroups::OtherView;
  object().SetLocalPosition(other ? Position : Vec3(0, 8.4f, -9.6f));
  object().SetLocalEuler(other ? Rotation : Vec3(30, 0, 0));
  // Who has said "chase" before wants it in this song, too.
  engine().messages->Listen(MessageNames::LevelStart, *this, [] {
    if (const float late = DebugSettings::Instance().chaseTime; late > 0) ChaseCamera::Chase(late);
  });
}

void ScreenWaveEffect::Wave() {
  const Camera* camera = Camera::Main();
  const BallCtrl* pebble = BallCtrl::Find();
  if (!camera || !pebble) return;
  const Vec3 at = camera->WorldToScreen(pebble->object().Position());
  // Pixels become shares of the picture: 540 of a width of 1080 is 0.5. A later Wave replaces one
  // that is still running.
  waveCenter = {at.x / static_cast<float>(engine().Width()),
                at.y / static_cast<float>(engine().Height()), 0, 0};
  waveStartTime = engine().clock.Now();
}

float ScreenWaveEffect::Distance() const {
  return static_cast<float>(engine().clock.Now() - waveStartTime) * waveSpeed;
}

bool ScreenWaveEffect::Wants() const {
  // At a speed of 0.3 a wave passes 1.6 after about 5.3 seconds, and the extra painting ends.
  // Until the first painting it is wanted without a wave, but not at the low level.
  return material && !gameState().IsLowLevel && (!ready || Distance() < kGone);
}

void ScreenWaveEffect::OnImage(const Texture& source, const RenderTexture& destination) {
  // From here on only a running wave asks for the picture.
  ready = true;
  material->Set("distanceFactor", distanceFactor);
  material->Set("timeFactor", timeFactor);
  material->Set("totalFactor", totalFactor);
  material->Set("waveWidth", waveWidth);
  material->Set("curWaveDis", Distance());
  material->Set("startPos", waveCenter);
  engine().renderer->Paint(source, destination, *material);
}

}  // namespace skip
