/*
 * Plays music and effects straight from the package through two sources, each made when it is
 * first needed. The switches act differently: music that is off runs on at volume 0 and can be
 * heard again where it has got to, while an effect asked for with sound off is not played later.
 */
#include "engine/audio/Audio.h"
#include "engine/core/Object.h"
#include "shell/doors/Resources.h"

namespace skip {
namespace {

// Plays the packaged music and sounds as they are, one piece of music at a time.
class PackagedSounds : public Resources {
 public:
  void ApplySoundSwitches(bool music, bool sound) override {
    musicOn = music, soundOn = sound;
    RefreshMusicVolume();
  }
  void PlayMusic(const std::string& file, bool loop, float startTime) override {
    AudioSource& source = Music();
    source.clip = engine().audio->Packaged("music/" + file);
    source.loop = loop;
    if (source.clip) source.Play(startTime);
  }
  void StopMusic() override { Music().Stop(); }
  void SetMusicSpeed(float speed) override { Music().pitch = speed; }
  void RefreshMusicVolume() override { Music().volume = musicOn ? 1 : 0; }
  void PlaySound(const std::string& name, std::function<void()> onPlay) override {
    if (const ClipRef sound = engine().audio->Packaged("sounds/" + name); sound && soundOn)
      Source(effects).PlayOnce(sound);
    // This runs even when the sound is missing or switched off, so that whoever waits for it can
    // go on.
    if (onPlay) onPlay();
  }

 private:
  AudioSource& Music() { return Source(music); }
  static AudioSource& Source(Ref<AudioSource>& source) {
    if (!source) {
      // The object outlives its scene, so music is not cut off by a scene change.
      Object& player = Object::Create("sounds");
      player.SurviveSceneLoads();
      source = &player.Add<AudioSource>();
    }
    return *source;
  }

  Ref<AudioSource> music, effects;
  bool musicOn = true, soundOn = true;
};

const Behind<Resources, PackagedSounds> door;

}  // namespace
}  // namespace skip
