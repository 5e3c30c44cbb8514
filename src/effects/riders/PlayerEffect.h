#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/render/ParticleSystem.h"

namespace skip {

enum class Side;

// What water and light do around a companion: sprays of its strokes, splashes at
// the stones, and a ring on the water at each side, which answers the landings.
// They stand below it as "spray0", "beat0" and so on, left ones first.
class PlayerEffect : public Component {
 public:
  void ShowBladeEffect(int index);  // a spray
  // Paws stay on the drum: it whirls there, and the ring rests.
  void Hold(Side side, bool holds);
  // The ring flashes, and water splashes at the stone.
  void Answer(Side side, bool perfect, const Vec3& stone);
  void ShowMissEffect(bool shown);
  void Play(std::string_view name);  // "revive", "bomb", "boss", "bossEnd"
  void ClickPanelFadeInOut(bool in);

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  using Effects = std::vector<Ref<ParticleSystem>>;
  Effects Numbered(std::string_view name) const;
  void ShowRings();

  Effects hitBladeEffect, beatEffect, whirlWeaponEffect, good, perfect;
  std::vector<Ref<Drawable>> clickPanel;
  Ref<Object> missEffect;
  float ringAlpha = 0;
};

}  // namespace skip
