#include "gameplay/song/SongMusic.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "shell/GameFlow.h"

namespace skip {

void SongMusic::Play(float second) {
  GameFlow::PlayMusic(gameState().playSong->File, false, second);
}

void SongMusic::Stop() { GameFlow::StopMusic(); }

void SongMusic::FadeOut() { GameFlow::StopMusic(); }

}  // namespace skip
