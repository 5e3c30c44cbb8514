#include "gameplay/song/SongMusic.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioManager.h"

namespace skip {

namespace {
constexpr float kFadeOut = 2;  // seconds
}

void SongMusic::Play(float second) {
  AudioManager& audio = AudioManager::Instance();
  const SongData& song = *gameState().playSong;
  if (song.SongId < 0)
    audio.PlayMusicDIY(false, second);
  else
    GameFlow::PlayMusic(song.File, false, second);
  // A song is heard from its first beat on; only menus fade their music in.
  audio.StopFadeOutTweener();
  audio.SetMusic();
}

std::optional<float> SongMusic::Second() {
  const AudioManager& audio = AudioManager::Instance();
  return audio.IsMusicPlaying() ? std::optional(audio.GetMusicTime()) : std::nullopt;
}

void SongMusic::Stop() { GameFlow::StopMusic(); }

void SongMusic::FadeOut() { AudioManager::Instance().FadeOutMusic(kFadeOut); }

}  // namespace skip
