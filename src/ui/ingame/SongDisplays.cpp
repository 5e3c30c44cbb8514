// What the song asks of its screens, put behind its door.

#include "gameplay/SongScreens.h"
#include "ui/ingame/InGameWnd.h"

namespace skip {

namespace {

struct SongDisplays : SongScreens {
  void PauseEvent() override {
    if (InGameWnd::Exist()) InGameWnd::Instance().PauseEvent();
  }
  void ShowSpeedUp() override {
    if (InGameWnd::Exist()) InGameWnd::Instance().ShowSpeedUp();
  }
};

const Behind<SongScreens, SongDisplays> door;

}  // namespace

}  // namespace skip
