#include <nlohmann/json.hpp>

#include "data/state/GameState.h"
#include "engine/audio/Audio.h"
#include "engine/core/Engine.h"
#include "engine/core/World.h"
#include "engine/host/DriveProbe.h"
#include "resources/audio/AudioManager.h"

namespace skip {
namespace {

// The pieces of music that can be heard now; no list at all while the player has music or
// sounds switched off or turned down to nothing.
class MusicProbe : public DriveProbe {
  void Describe(nlohmann::json& state) const override {
    constexpr float kAudible = 0.02f;
    const AudioManager& player = AudioManager::Instance();
    if (gameState().IsMusicOn != 1 || gameState().IsSoundOn != 1) return;
    if (player.MusicVolume.Get() <= kAudible || player.SoundVolume.Get() <= kAudible) return;
    state["music"] = nlohmann::json::array();
    for (const AudioSource* source : engine().world->FindComponents<AudioSource>())
      if (source->music && source->IsPlaying() && source->volume > kAudible &&
          (source->aloud || !engine().audio->IsHushed()))
        state["music"].push_back(source->clip->name);
  }
};

const MusicProbe probe;

}  // namespace
}  // namespace skip
