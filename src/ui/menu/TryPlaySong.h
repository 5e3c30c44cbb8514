#pragma once

#include "data/tables/SongTable.h"
#include "engine/audio/Clip.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

// Lets the player hear a part of a song before playing it, one song at a time, in
// place of the menu's music. The part fades in, fades out at its end and begins
// again. gameState().mAuditionId says whose it is; cards hear of every change
// as ISongBehaviorListener. It ends where other music begins.
class TryPlaySong : public ComponentSingleton<TryPlaySong, SingletonLife::Scene> {
 public:
  // Fetches the music first. Asked again meanwhile, it lets it be.
  void Listen(const SongRef& song);
  // The menu's music comes back. With a list go the cards that could end it, so the list does.
  void EndListening();
  float Progress() const { return progress; }  // of what is fetched from the server, 0 to 1

  void OnFrame() override;

 private:
  enum class TryPlayState { STOP, PLAY, QUIT };
  void Fetched(const SongRef& song, const ClipRef& clip);
  void Play(const SongData& song, const ClipRef& clip);

  float progress = 0;
  ClipRef m_Clip;
  float m_StartTime = 0, m_Length = 0, m_Elapsed = 0;  // seconds
  TryPlayState m_State = TryPlayState::STOP;
};

// Shrinks around the cover of a song whose music is on its way.
class LoadRing : public Component {
 public:
  void OnFrame() override;
};

}  // namespace skip
