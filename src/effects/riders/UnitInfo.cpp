#include "effects/riders/UnitInfo.h"

#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"

namespace skip {

static const Registered<UnitInfo> registered{
    "UnitInfo",
    {Field("bodyEffects", &UnitInfo::bodyEffects), Field("tailEffect", &UnitInfo::tailEffect)}};

void UnitInfo::ShowEarphoneEffects(bool shown) {
  for (const Ref<Object>& worn : bodyEffects) worn->SetActive(shown);
}

void UnitInfo::ShowTailEffect(bool shown) {
  if (tailEffect) tailEffect->SetActive(shown);
}

void UnitInfo::AddBuffEffect(const std::string& name) {
  if (buffEffects.contains(name)) return;
  const Template light = engine().templates->Load("song/riders/lights/" + name);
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
