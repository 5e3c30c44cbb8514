/*
 * Scrolls pictures by adding to a running offset at each step and writing it as a Vec4 whose last
 * two parts are zero. uvAnimation, ScrollingGround and MaterialScroller write overrides on the
 * Drawable of their own object, while DimianUV and UVMover write into the materials they are
 * given. Those two add a fixed amount a call; the others scale by the frame time.
 */
#include "effects/places/DriftingPictures.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"

namespace skip {

class SettlementWnd;
class SettlementWndNew;

static const Registered<uvAnimation> registeredAnimation{
    "UvAnimation",  // keys of templates that begin small are not components
    {Field("materialIndex", &uvAnimation::materialIndex),
     Field("textureName", &uvAnimation::textureName),
     Field("uvAnimationRate", &uvAnimation::uvAnimationRate)}};
static const Registered<DimianUV> registeredDrift{
    "DimianUV",
    {Field("mat", &DimianUV::mat), Field("Speed", &DimianUV::Speed),
     Field("SpeedX", &DimianUV::SpeedX)}};
static const Registered<UVMover> registeredMover{
    "UVMover",
    {Field("materials", &UVMover::materials), Field("mainTexNames", &UVMover::mainTexNames),
     Field("horizontalSpeed", &UVMover::horizontalSpeed),
     Field("verticalSpeed", &UVMover::verticalSpeed), Field("FollowPlay", &UVMover::FollowPlay)}};
static const Registered<ScrollingGround> registeredGround{"ScrollingGround"};
static const Registered<MaterialScroller> registeredScroller{"MaterialScroller"};

namespace {

constexpr float kUsualHaste = 8;  // of the normal mode
constexpr float kWrap = 5;        // seconds, after which whole pictures are taken off

const PropertyName& OffsetProperty() {
  static const PropertyName name = "offset";
  return name;
}

// For this object alone, whoever shares its material.
void Shift(const Component& component, const Vec2& offset) {
  if (auto* look = component.object().Get<Drawable>())
    look->Overrides().Set(OffsetProperty(), Vec4(offset, 0, 0));
}

}  // namespace

void uvAnimation::OnLateStep() {
  uvOffset += uvAnimationRate * engine().clock.FrameTime();
  auto* look = object().Get<Drawable>();
  // The offset has already grown by here, so a Drawable that was switched off comes back where it
  // would have been by now.
  if (look && look->IsEnabled())
    look->Overrides(materialIndex).Set(textureName, Vec4(uvOffset, 0, 0));
}

void DimianUV::OnFrame() {
  offset += Vec2(SpeedX, Speed);
  if (mat) mat->Set(OffsetProperty(), Vec4(offset, 0, 0));
}

void UVMover::OnEnabled() {
  // Only the whole part goes, towards zero: (7.25, -3.5) becomes (0.25, -0.5). A repeating picture
  // looks the same afterwards, and the small number keeps its precision as a float. OnDisabled
  // cancels this timer, so enabling again does not add a second.
  Every(kWrap, kWrap, [this] { offset = offset - glm::trunc(offset); });
}

void UVMover::OnLateStep() {
  if (FollowPlay && !GameScene::Plays()) return;
  if (GameFlow::Exist<SettlementWnd>() || GameFlow::Exist<SettlementWndNew>()) return;
  // The vertical speed counts twice: speeds of 0.01 and 0.01 add (0.01, 0.02).
  offset += Vec2(horizontalSpeed, 2 * verticalSpeed);
  for (std::size_t i = 0; i < std::min(materials.size(), mainTexNames.size()); ++i)
    if (materials[i]) materials[i]->Set(mainTexNames[i], Vec4(offset, 0, 0));
}

void ScrollingGround::OnFrame() {
  if (!GameScene::Plays()) return;
  // One picture a second; outside play `v` keeps its value and goes on from there.
  v -= engine().clock.FrameTime();
  Shift(*this, {0, v});
}

void MaterialScroller::OnFrame() {
  const float haste = RunTuning::Instance().EnemySpeed1 / kUsualHaste;
  // With EnemySpeed1 at 12 `haste` is 1.5, and a PlayBoltTime of 2 makes `run` 3, so the offset
  // grows by 0.4 a second. Outside play it is 0.1.
  const float run = GameScene::Plays() ? RunTuning::Instance().PlayBoltTime * haste : 0;
  offset += engine().clock.FrameTime() * 0.1f * (1 + run);
  Shift(*this, {0, offset});
}

}  // namespace skip
