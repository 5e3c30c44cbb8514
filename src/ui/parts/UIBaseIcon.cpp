/*
 * Shows a reward as a flat picture or, for a pebble that has a model, as a UI3DItem on the "stand"
 * control. SetIconData decides which and sets weaponObj; DelayShow works on that, so it has to be
 * called afterwards.
 */
#include "ui/parts/UIBaseIcon.h"

#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"
#include "engine/ui/Image.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

static const Registered<UIBaseIcon> registered{"UIBaseIcon"};

namespace {
constexpr float kGrows = 0.25f;  // seconds
}

void UIBaseIcon::SetIconData(const RewardIconData& data) {
  CancelCalls();  // what was to come belongs to another thing
  Image& icon = *object().Get<Image>();
  if (data.mIconType == RewardIconType::Song)
    SpriteManager::ShowCover(icon, data.mIconImgName);
  else
    icon.SetSprite(SpriteManager::GetSprite(data.mIconImgName));

  const bool isPebble = data.mIconType == RewardIconType::Weapon;
  const auto pebble = isPebble ? WeaponTable::Instance().GetItem(data.mId) : nullptr;
  Object* stand = Control("stand");
  const bool turns = stand && pebble && UI3DItem::HasModel(*pebble);
  weaponObj = turns ? &Attach<UI3DItem>(*stand) : nullptr;
  if (turns) weaponObj->SetObject(*pebble);
  // The stand is hidden for everything else, also when an icon is used again for another thing.
  if (stand) stand->SetActive(turns);
  icon.SetAlpha(turns ? 0 : 1);  // unseen it still takes touches
}

void UIBaseIcon::AddClickListener(std::function<void()> callback) {
  object().Get<Image>()->hit = true;
  // Assigned, not added: a later callback takes the place of the former.
  EventTriggerListener::Get(object()).onPointerClick =
      [callback = std::move(callback)](const PointerEvent&) {
        if (callback) callback();
      };
}

void UIBaseIcon::DelayShow(float seconds) {
  if (!weaponObj) return;
  CancelCalls();
  // Taken once, since a second call could come while the pebble is still growing and would read
  // too small a size.
  if (!whole) whole = weaponObj->object().LocalScale().x;
  weaponObj->SetActive(false);
  In(seconds, [this] {
    weaponObj->SetActive(true);
    // Grows from a tenth: a whole of 1 starts at 0.1.
    weaponObj->object().SetLocalScale(whole / 10);
    ScaleTo(weaponObj->object(), whole, kGrows).In(Ease::OutBack);
  });
}

}  // namespace skip
