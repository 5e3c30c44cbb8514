#pragma once

#include <string>

#include "engine/core/Component.h"

namespace skip {

class ParticleSystem;

// Tells the look of its object how far the song has come, in seconds: the sun
// sinks by it, the moon climbs.
class MaterialSongTime : public Component {
 public:
  std::string propertyName = "songTime";
  void OnFrame() override;
};

// Particles that stand still while the song does, and fly on with it.
class ParticlePauseSync : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;

 private:
  Ref<ParticleSystem> syncedParticle;
};

}  // namespace skip
