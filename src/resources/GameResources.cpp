#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "data/tables/TableParser.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"
#include "resources/download/BundleCache.h"
#include "resources/download/ResManager.h"
#include "resources/download/UpdateHelper.h"
#include "resources/loaders/TableTextLoader.h"
#include "shell/doors/Resources.h"

namespace skip {
namespace {

// Stands behind the door through which the hub and the start-up ask for music,
// sounds and downloads.
class GameResources : public Resources {
 public:
  void BeginUpdate(const ResourceUpdate& update, std::function<void()> finished) override {
    TableParser::SetSource(
        [](std::string_view name) { return TableTextLoader::Instance().Load(std::string(name)); });
    UpdateHelper::Instance().BeginUpdate(update, std::move(finished));
  }
  void StopDownloads() override {
    ResManager::Instance().ClearTask();
    BundleCache::Instance().ForgetRequests();
  }

  void ApplySoundSwitches(bool, bool sound) override {
    AudioManager::Instance().SetMusic();
    AudioManager::Instance().SetSound(sound);
  }
  void SetHitSoundVolume(float volume) override {
    AudioManager::Instance().hitSoundVolume = volume;
  }

  void PlayMusic(const std::string& file, bool loop, float startTime) override {
    // Until it is loaded, the player may have gone on to other music, to a part of a song, or to
    // none.
    const int wish = ++musicWishes;
    AudioClipLoader::Instance().Preload({file}, [=, this](int index) {
      if (wish != musicWishes || gameState().HasAudition()) return;
      if (index >= 0) return AudioManager::Instance().PlayMusic(file, loop, startTime);
      // A song from a server may be gone again, and the server with it. The first one never is.
      const SongRef first = SongTable::Instance().GetFirstSong();
      if (first && first->File != file) PlayMusic(first->File, loop, startTime);
    });
  }
  void StopMusic() override {
    ++musicWishes;
    AudioManager::Instance().StopMusic();
  }
  void SetMusicSpeed(float speed) override { AudioManager::Instance().SetMusicSpeed(speed); }

  void PlaySound(const std::string& name, std::function<void()> onPlay, float volume,
                 float wait) override {
    const auto play = [name, onPlay = std::move(onPlay), volume, wait](int) {
      AudioManager::Instance().PlaySound(name, volume, wait);
      if (onPlay) onPlay();
    };
    // What is tuned to the song is there already; the plain sound beside it would cost a frame.
    if (AudioManager::Instance().IsTuned(name)) return play(0);
    AudioClipLoader::Instance().Preload({name}, play);
  }

 private:
  int musicWishes = 0;
};

const Behind<Resources, GameResources> door;

}  // namespace
}  // namespace skip
