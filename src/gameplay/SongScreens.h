#pragma once

#include "data/Held.h"
#include "shell/core/Door.h"

namespace skip {

class SongData;

// What the song asks of its screens besides opening and closing them.
class SongScreens {
 public:
  virtual ~SongScreens() = default;

  // --- the display during a song
  virtual void PauseEvent() {}  // as its pause button does

  // --- the result
  // Keeps what the run was worth, before any of it is shown.
  virtual void SettleRun(const Held<SongData>& song) { static_cast<void>(song); }

  // --- the screen that covers the loading; nothing while it is not open
  virtual void UpdateProgress(int percent) { static_cast<void>(percent); }
  virtual void FillUp() {}                                         // runs up to full by itself
  virtual void ShowReturn(bool show) { static_cast<void>(show); }  // the way back home

  // Whether the player's file holds another recording than the one that its road was made of.
  // It gets a new road as soon as the player is at home.
  virtual bool LaysNewRoad(const SongData& song) { return static_cast<void>(song), false; }
};

inline SongScreens& songScreens() { return Door<SongScreens>::Open(); }

}  // namespace skip
