/*
 * Switches what a companion wears and builds its drum from the body of a pebble's model. The first
 * drum is made in OnStarted from the pebble's current skin; SetWeapons replaces it. A light has to
 * be added before ShowBuffEffect can find it, and unknown names are ignored there.
 */
#include "effects/riders/UnitInfo.h"

#include "effects/riders/Rotators.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "gameplay/ball/BallCtrl.h"
#include "resources/loaders/WeaponModelLoader.h"
#include "shell/FixedKeys.h"

namespace skip {

static const Registered<UnitInfo> registered{
    "UnitInfo",
    {Field("bodyEffects", &UnitInfo::bodyEffects), Field("tailEffect", &UnitInfo::tailEffect),
     Field("drum", &UnitInfo::drum)}};

void UnitInfo::OnStarted() {
  if (const auto worn = WeaponTable::Instance().GetItem(BallCtrl::Instance().CurrenSkinId))
    SetWeapons(*worn);
}

void UnitInfo::SetWeapons(const WeaponData& pebble) {
  const Template model = ModelOf(pebble);
  const Object* body = model ? model->Original().Find(SharedTexts::BallBody) : nullptr;
  // Left before the old drum is destroyed, so a pebble without a model or body keeps the one that
  // is there.
  if (!drum || !body) return;
  if (drum->ChildCount() > 0) drum->Child(0).Destroy();
  Object& held = Prototype::Copy(*body, &*drum);
  // The copy brings its place and turn from the model; both are cleared so that it sits squarely
  // in the drum.
  held.SetLocalPosition({});
  held.SetLocalRotation({1, 0, 0, 0});
  if (auto* turning = held.GetBelow<Rotator>()) turning->SetEnabled(false);  // paws lie on it
}

void UnitInfo::ShowEarphoneEffects(bool shown) {
  for (const Ref<Object>& worn : bodyEffects) worn->SetActive(shown);
}

void UnitInfo::ShowTailEffect(bool shown) {
  if (tailEffect) tailEffect->SetActive(shown);
}

void UnitInfo::AddBuffEffect(const std::string& name) {
  if (buffEffects.contains(name)) return;
  const Template light = engine().templates->Load("song/riders/lights/" + name);
  // A name without a template is not remembered, so the next call looks for it again.
  if (!light) return;
  Object& effect = light->Instantiate(&object());
  effect.SetActive(false);
  buffEffects[name] = &effect;
}

void UnitInfo::ShowBuffEffect(const std::string& name, bool shown) {
  const auto effect = buffEffects.find(name);
  if (effect != buffEffects.end()) effect->second->SetActive(shown);
}

}  // namespace skip
