#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/render/ParticleSystem.h"

namespace skip {

enum class Side;

// What water and light do around a companion: sprays of its strokes, splashes at
// the stones, and a panel on the water at each side, which answers the landings.
// They stand below it as "spray0", "beat0" and so on, left ones first. A panel has
// a ring, a wider one that is there until the first answer, and two bursts.
class PlayerEffect : public Component {
 public:
  void ShowBladeEffect(int index);  // a spray
  // Paws stay on the drum: it whirls and splashes there, and the ring rests.
  void Hold(Side side, bool holds);
  // The panel flashes, and water splashes at the stone.
  void Answer(Side side, bool perfect, const Vec3& stone);
  void ShowMissEffect(bool shown);
  void Play(std::string_view name);  // "revive"
  // "star", "gem", "bomb", "boss", "bossEnd"
  void PlayAt(std::string_view name, const Vec3& place);
  void ClickPanelFadeInOut(bool in);
  void ResetEffect();  // nothing splashes any more
  // Ready for a run, as wide as the middle of a stone is: something may have made that broader.
  void ExpandClickPanel();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  struct ClickPanel {
    Ref<Object> root;
    Ref<Drawable> ring, spare;
    Ref<ParticleSystem> good, perfect;
    Vec3 ringScale{1};
  };
  using Effects = std::vector<Ref<ParticleSystem>>;
  Effects Numbered(std::string_view name) const;
  void SetupClickPanels();
  void SetBeatEffectLoop(std::size_t side, bool loops);
  void ShowRings();

  Effects hitBladeEffect, whirlWeaponEffect;
  Effects beatEffect;  // one for each side, then those of perfect landings
  Effects bossExplodeEffect;
  std::array<ClickPanel, 2> clickPanel;
  std::array<Vec3, 2> beatEffectHomePositions{};
  Ref<Object> missEffect;
  float ringAlpha = 0;
};

}  // namespace skip
