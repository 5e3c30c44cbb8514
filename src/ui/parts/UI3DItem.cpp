/*
 * Puts a copy of a pebble's model on the "model" control, and offers functions that write its rank
 * and bonus on other cards. The model comes from a template, of which only the body and the rider
 * stay active.
 */
#include "ui/parts/UI3DItem.h"

#include "data/account/Pebbles.h"
#include "effects/riders/Rotators.h"
#include "engine/core/Prototype.h"
#include "resources/loaders/WeaponModelLoader.h"
#include "shell/FixedKeys.h"
#include "shell/TextKeys.h"
#include "shell/util/VectorUtil.h"
#include "ui/text/Amount.h"

namespace skip {

static const Registered<UI3DItem> registered{"UI3DItem"};

namespace {

constexpr float kWithRider = 0.66f;  // both together are as high as a pebble alone

}  // namespace

// Marks are matched by object name, so a rank without a mark of that name hides them all.
void ShowRank(Object& marks, const WeaponData& pebble) {
  for (Object* mark : marks.Children()) mark->SetActive(mark->Name() == pebble.SkinRank);
}

void ShowBonus(const Controls& card, std::string_view control, const WeaponData& pebble) {
  if (!pebble.ExistBuff()) return card.SetWords(control, TextKeys::NoBonus);
  // GunType 0 adds gems, any other value points; ShowBonusMark divides them the same way.
  card.SetWords(control, pebble.GunType == 0 ? TextKeys::BonusGems : TextKeys::BonusPoints,
                Pebbles::BonusOf(pebble));
}

void ShowBonusMark(const Controls& card, const WeaponData& pebble) {
  card.SetShown("bonus", pebble.ExistBuff());
  card.SetShown("bonusGems", pebble.GunType == 0);
  card.SetShown("bonusPoints", pebble.GunType != 0);
  card.SetWords("bonusText", TextKeys::Percent, "+" + AmountText(Pebbles::BonusOf(pebble)));
}

bool UI3DItem::HasModel(const WeaponData& pebble) { return static_cast<bool>(ModelOf(pebble)); }

void UI3DItem::SetObject(const WeaponData& pebble) {
  // Info is the key: showing the same pebble again keeps the model and its turning as they are.
  if (shown == pebble.Info) return;
  shown = pebble.Info;
  ShowRank(Need("rims"), pebble);
  if (mModel) mModel->Destroy();
  const Template model = ModelOf(pebble);
  // The old model has gone by now, so a pebble without one leaves the stone empty.
  if (!model) return;
  mModel = &model->Instantiate(&Need("model"));
  // Light and trail belong to the road; on a list that moves they would be drawn over it.
  for (Object* part : mModel->Children())
    part->SetActive(part->Name() == SharedTexts::BallBody ||
                    part->Name() == SharedTexts::BallRider);
  if (mModel->Find(SharedTexts::BallRider)) mModel->SetLocalScale(kWithRider);
  if (pebble.ShowType == 1) mModel->SetLocalRotation(VectorUtil::ToQuaternion({0, 0, -45}));
  if (auto* turning = mModel->GetBelow<Rotator>(true)) turning->ShopRun();
}

}  // namespace skip
