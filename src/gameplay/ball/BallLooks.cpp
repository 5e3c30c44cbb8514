// What the pebble wears: its model, its trail, the ring while it holds.

#include <utility>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/ShopTables.h"
#include "engine/core/Log.h"
#include "gameplay/SongEffects.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "resources/loaders/WeaponModelLoader.h"
#include "shell/FixedKeys.h"

namespace skip {

namespace {

constexpr float kBallHeight = 0.94f;     // of the lowest in a pile
constexpr float kSmaller = 0.8f;         // the next one on it
constexpr int kHighestPile = 3;          // higher ones hide the road
constexpr Vec3 kAboveBall{0, 1.62f, 0};  // where the new trail flashes up

Template ModelOf(int id) {
  const WeaponRef row = WeaponTable::Instance().GetItem(id);
  return row ? ModelOf(*row) : nullptr;
}

}  // namespace

// Outside a pile the old model is destroyed and any pile with it. In one, the worn model joins the
// back of skinStack and the new one takes its place underneath.
void BallCtrl::ChangeSkin(int id) {
  const bool adds = piles && GameScene::Plays();
  if (!adds) ClearPile();
  // The same pebble may lie in a pile twice, so an unchanged id ends here only when nothing is
  // added.
  if (id == CurrenSkinId && !adds) return;
  const Template model = ModelOf(id);
  if (!model) {
    Log::Error("Pebble " + std::to_string(id) + " has no model");
    // The first pebble is not tried again when it is the one missing, which ends the recursion.
    if (id != WeaponData::kFirst) ChangeSkin(WeaponData::kFirst);
    return;
  }
  // With three lying on the worn one, the lowest goes first: the next one up becomes the worn one
  // and is piled again below.
  if (adds && skinStack.size() == kHighestPile) SubOneBall();
  if (skin && adds) {
    skin->SetName("piled");
    for (const Ref<Object>& part : {trail, Ref(skin->Control(SharedTexts::BallChargeRing))})
      if (part) part->SetActive(false);
    // bodyLies goes along, because FindParts is about to overwrite it with the new model's.
    skinStack.push_back({skin, CurrenSkinId, bodyLies});
  } else if (skin) {
    skin->Destroy();
  }
  CurrenSkinId = id;
  skin = &model->Instantiate(&object());
  skin->SetName("skin");
  FindParts();
  if (!adds) SetOrnament();  // in a pile the player's own one wears it
  LayPile();
}

void BallCtrl::SubOneBall() {
  if (skinStack.empty()) return;
  const PiledBall next = skinStack.back();
  skinStack.pop_back();
  skin->Destroy();
  next.skin->SetName("skin");
  next.skin->SetLocalY(0);
  next.skin->SetLocalScale(1);
  CurrenSkinId = next.id;
  FindParts();
  // FindParts has just taken the body's present rotation for its rest, so the one saved at piling
  // is put back after it.
  bodyLies = next.bodyLies;
  ShowTuoWei(true);
  LayPile();
}

void BallCtrl::ClearPile() {
  for (const PiledBall& ball : std::exchange(skinStack, {})) ball.skin->Destroy();
}

void BallCtrl::LayPile() {
  float height = 0, size = 1;
  for (auto ball = skinStack.rbegin(); ball != skinStack.rend(); ++ball) {
    // Neighbours lie half of each one's height apart, counted from the lowest at the back of the
    // vector: the first at 0.94 * 1 * 1.8 / 2 = 0.846 with size 0.8, the second 0.677 higher with
    // size 0.64.
    height += kBallHeight * size * (1 + kSmaller) / 2;
    size *= kSmaller;
    ball->skin->SetLocalY(height);
    ball->skin->SetLocalScale(size);
  }
}

void BallCtrl::SetOrnament() {
  if (!skin) return;
  if (Object* before = skin->Find("ornament")) before->Destroy();
  PlayerAccount& account = *gameState().mAccount;
  const int id = account.GetSelectedSkinId().at(ShopSkinData::kOrnament);
  const auto ornament = ShopSkinTable::Instance().GetItem(id);
  if (!ornament || ornament->templateName.empty()) return;
  // A choice neither unlocked nor on trial is set back to 0 in the account, and the pebble stays
  // bare.
  if (ornament->IsUnlock() != 1 && !ornament->IsTrying())
    return account.SetSelectedSkinId(0, ShopSkinData::kOrnament);
  if (const Template worn = engine().templates->Load("song/ornaments/" + ornament->templateName))
    worn->Instantiate(&*skin).SetName("ornament");
}

// The model must already be named "skin", and the rotation its body has now becomes the one
// EndRide returns to.
void BallCtrl::FindParts() {
  skin = object().Find("skin");
  if (!skin) return;
  body = skin->Control(SharedTexts::BallBody);
  trail = skin->Control(SharedTexts::BallTrail);
  normalTrail = skin->Control(SharedTexts::BallNormalTrail);
  comboTrail = skin->Control(SharedTexts::BallComboTrail);
  if (body) bodyLies = body->LocalRotation();
  ShowTrail();
}

void BallCtrl::ShowTrail() {
  const bool combo = trailType == BallTrailType::Combo;
  if (normalTrail) normalTrail->SetActive(!combo);
  if (comboTrail) comboTrail->SetActive(combo);
}

void BallCtrl::SetTrailType(BallTrailType type) {
  if (type == trailType) return;
  trailType = type;
  ShowTrail();
  if (type == BallTrailType::Combo)
    hitEffects().PlayEffect(HitEffectType::SE_trail_qiehuan, nullptr,
                            object().Position() + kAboveBall);
}

void BallCtrl::ShowTuoWei(bool show) {
  if (trail) trail->SetActive(show);
}

void BallCtrl::ShowXuLi(float seconds) {
  if (auto* ring = skin ? skin->GetBelow<ChargeRing>(true) : nullptr) ring->ShowXuLi(seconds);
}

void BallCtrl::BeginRide() {
  if (auto* spin = skin ? skin->GetBelow<BodySpin>() : nullptr) spin->SetOrignVector();
}

// init calls this as well, so it has to work without a ride or a model. With both flags down, Fly
// raises the seat again and ShowFlight hops.
void BallCtrl::EndRide() {
  LongKuai = movefrontKuai = false;
  ShowXuLi(0);
  if (auto* spin = skin ? skin->GetBelow<BodySpin>() : nullptr) spin->RecoverOrignVector();
  object().SetLocalRotation({1, 0, 0, 0});
  if (body) body->SetLocalRotation(bodyLies);
}

}  // namespace skip
