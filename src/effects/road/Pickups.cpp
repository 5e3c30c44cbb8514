/*
 * Makes things on the road answer the pebble and the song's events. A touched gem leaves the road,
 * sounds and adds to the diamond count, while one taken through Hit only hides and counts. Scenery
 * steps ahead when the pebble touches it, steps back through StepBackWithPebble and returns home
 * on restoration. Hit stones swap a material, a mark's sprite follows the chosen mode, and another
 * object's angle follows the account's PlayerDir.
 */
#include "effects/road/Pickups.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "effects/road/StepBack.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"
#include "shell/core/EventBus.h"
#include "shell/util/ComponentUtil.h"

namespace skip {

static const Registered<Trigger> registeredTrigger{
    "Trigger",
    {Field("HitToDistory", &Trigger::HitToDistory), Field("AerialEffect", &Trigger::AerialEffect)}};
static const Registered<ChangeMaterial> registeredMaterial{
    "ChangeMaterial",
    {Field("material", &ChangeMaterial::material), Field("MatIndex", &ChangeMaterial::MatIndex)}};
static const Registered<PrizeMark> registeredPrize{"PrizeMark",
                                                   {Field("looks", &PrizeMark::looks)}};
static const Registered<BuildingEndPoint> registeredBuilding{
    "BuildingEndPoint",
    {Field("Dir", &BuildingEndPoint::Dir), Field("Length", &BuildingEndPoint::Length)}};
static const Registered<BulletDirChange> registeredBullet{"BulletDirChange"};

namespace {
constexpr int kFindWorth = 5, kGemWorth = 1;
constexpr int kNoGems = 3;  // in the developer's test list
constexpr const char* kPasser = "Player";
constexpr float kBuildingRest = 5;
constexpr double kNearBeat = 0.1;  // the pebble touches a gem that long before its stone

// On the beat, as the landing beside which it is heard.
void Chime(const BallCtrl* pebble) {
  // With 0.06 seconds left the sound is queued for the landing time, so both are heard together;
  // with 0.3 left, or no flight, it plays at once.
  if (pebble && pebble->IsFlying() && pebble->TimeLeft() < kNearBeat)
    GameScene::Instance()->sounds.Add(GameConst::Sound_HitDiamond, pebble->LandsAt());
  else
    GameFlow::PlaySound(GameConst::Sound_HitDiamond);
}
}  // namespace

void Trigger::Hit() {
  object().SetActive(false);
  PlayStats::Instance().ModifyDiamondCount(kGemWorth);
}

void Trigger::OnContact(Collider&) {
  BallCtrl* pebble = BallCtrl::Find();
  if (pebble) pebble->OnHitSoundPointAction.Tell();
  // Read before the object goes back to the pool, since the effect is spawned here afterwards.
  const Vec3 at = object().Position();
  // It leaves at once, so that one touch takes it once.
  if (HitToDistory)
    engine().pool->Recycle(&object());
  else
    object().SetActive(false);
  if (gameState().Tests(kNoGems)) return;
  if (AerialEffect) engine().pool->Spawn(AerialEffect, nullptr, at);
  Chime(pebble);
  PlayStats::Instance().ModifyDiamondCount(HitToDistory ? kFindWorth : kGemWorth);
}

void PrizeMark::OnEnabled() {
  // A negative mode would turn into a huge index here, so the one comparison below covers both
  // ends of the list.
  const auto mode = static_cast<std::size_t>(ChosenMode());
  if (mode < looks.size()) object().Get<SpriteRenderer>()->sprite = looks[mode];
}

void ChangeMaterial::OnCreated() {
  // OnEnabled restores this list, so it has to be filled before the first enabling.
  if (const auto* renderer = object().Get<Drawable>()) initial = renderer->SharedMaterials();
}

void ChangeMaterial::PlayAnim() {
  auto* renderer = object().Get<Drawable>();
  if (renderer && MatIndex >= 0 && MatIndex < static_cast<int>(initial.size()))
    renderer->SetSharedMaterial(material, MatIndex);
}

void ChangeMaterial::ResetMat() {
  if (auto* renderer = object().Get<Drawable>()) renderer->SetSharedMaterials(initial);
}

void BuildingEndPoint::OnCreated() {
  if (object().Parent()) home = object().Parent()->LocalPosition();
  EventBus::Subscribe(EventNames::restoration, *this, &BuildingEndPoint::restoration);
  // The step is worked out once here; later changes to Dir or Length reach OnContactBegin but not
  // the way back.
  StepBackWithPebble(*this, Step());
}

void BuildingEndPoint::SetOriPos() {
  if (object().Parent()) object().Parent()->SetLocalPosition(home);
}

void BuildingEndPoint::OnContactBegin(Collider& other) {
  if (other.object().tag != kPasser || !object().Parent()) return;
  object().Parent()->Translate(Step());
  // Without this rest the same pass could touch the collider again and push the parent on twice.
  // With Dir (0, 0, 1) and Length 30 each step is 60.
  ComponentUtil::EnableCollider(object(), false);
  In(kBuildingRest, [this] { ComponentUtil::EnableCollider(object(), true); });
}

void BulletDirChange::OnCreated() {
  EventBus::Subscribe(EventNames::ChangeGunPosDir, *this, &BulletDirChange::ChangeGunPosDir);
  ChangeGunPosDir();
}

void BulletDirChange::ChangeGunPosDir() {
  const auto& account = gameState().mAccount;
  if (account) object().SetLocalEuler({0, 0, account->PlayerDir != 0 ? 0.0f : 90.0f});
}

}  // namespace skip
