#pragma once

#include <map>

#include "engine/core/Prototype.h"
#include "gameplay/SongEffects.h"

namespace skip {

// All short effects of a run. Their templates are called as their kinds are.
class HitEffectPool : public HitEffects {
 public:
  // Loads what is missing and makes copies of what is needed most.
  void Init() override;
  Object* PlayEffect(HitEffectType type, Object* parent, const Vec3& position) override;

 private:
  std::map<HitEffectType, Template> m_Templates;  // none for those that were not found
};

}  // namespace skip
