#pragma once

#include "engine/core/Component.h"

namespace skip {

// What a scene leaves out while the visual effects are turned off. The player
// does that, or the first start on a small machine.

// Hides its object.
class LowLevelAutoDisable : public Component {
 public:
  bool needAlwaysExcute = false;  // follows the switch, too, while the scene stands
  bool needHardDisable = false;   // hides it in hard songs, on every machine
  void OnCreated() override;
  void OnEnabled() override;

 private:
  bool hidden = false;
  void Hide();
};

// The first burst of its particle system makes only so many particles.
class LowLevelParticleSystemModifyer : public Component {
 public:
  int burstMin = 0, burstMax = 0;
  void OnStarted() override;
};

}  // namespace skip
