#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Tween.h"
#include "shell/core/ComponentSingleton.h"
#include "shell/prefs/Saved.h"

namespace skip {

// Where the game sounds. Music has two sources, so that one piece can fade out
// while the next one comes in, and plays on when scenes change. Effects sound
// from the ear of the scene: where a scene has no AudioListener there are none.
class AudioManager : public ComponentSingleton<AudioManager> {
 public:
  // --- what the player has set
  Saved<float> MusicVolume{"MusicVolume", 1}, SoundVolume{"SoundVolume", 1};
  // These take up a changed volume or switch. With its switch off, music is silent in
  // the menus, but for a part of a song that the player asks for, and not in a song,
  // which nobody could play without it.
  void SetMusic();
  void SetSound(bool on);
  float hitSoundVolume = 1;  // of the sounds with which a landing is answered

  // --- music. A new piece fades in, over the one that plays; the piece that
  // plays already begins anew, as loud as it is at first.
  void PlayMusic(const ClipRef& clip, bool loop, float startTime);
  void PlayMusic(const std::string& name, bool loop, float startTime);  // of a clip that is loaded
  void PlayMusicDIY(bool loop, float startTime);  // the player's own song that is loaded
  void StopMusic();
  void ClearCurrentMusicAudioSource();           // stops it, too, and frees its memory
  void FadeOutMusic(float duration = fadeTime);  // it plays on in silence
  void FadeInMusic(float fromVolume, float duration);
  void StopFadeOutTweener();  // ends all fades where they are
  void SetMusicSpeed(float speed);
  bool IsMusicPlaying() const { return currentMusicSource->IsPlaying(); }
  float GetMusicTime() const;  // seconds into the music, of what is heard now
  // The 128 bands of the music that is heard; none while there is no music.
  const std::vector<float>& GetSpectrumData() const;

  // --- effects. Any number of them sound together.
  void PlaySound(const std::string& name, float volume = 1, float wait = 0);
  // A name that stands for several sounds: each time chance decides which one is heard.
  struct SoundGroup {
    std::string Name;
    std::vector<std::string> Sounds;
  };
  std::vector<SoundGroup> soundGroups;                               // authored
  std::vector<std::string> SoundsOf(const std::string& name) const;  // mostly itself alone
  // From now on a sound that exists in the key of this song is played so. Empty: no song.
  // Whatever music begins to play does it, too; a song asks earlier, to have them in time.
  void TuneSounds(const std::string& song);
  bool IsTuned(const std::string& sound) const { return tunedSounds.contains(sound); }

 private:
  static constexpr float fadeTime = 0.5f;

  void OnInstance() override;
  float HeardMusicVolume() const;
  AudioSource& OtherMusicSource() const;
  void FadeInCurrent(const ClipRef& clip, float startTime, float startVolume);
  void CrossFadeTo(const ClipRef& clip, float startTime);
  void Retire(AudioSource& source);
  AudioSource* CurrentAudioSource();

  Ref<AudioSource> musicSourceA, musicSourceB, currentMusicSource;
  Tween fadeInTweener;   // of a piece that has just begun, on the current source
  Tween fadeOutTweener;  // any other fade of the current source
  Tween retiring;        // the piece before goes, on the other source
  Ref<AudioSource> sfxSource;
  std::string tunedTo;                         // a song
  std::map<std::string, ClipRef> tunedSounds;  // by their plain names
  // The frame in which each sound was last asked for, and how much later it was to begin.
  std::map<std::string, std::pair<std::int64_t, float>> lastHeard;
};

}  // namespace skip
