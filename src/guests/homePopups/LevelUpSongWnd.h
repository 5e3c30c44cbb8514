#pragma once

#include "data/tables/SongTable.h"
#include "shell/core/AnalyticsEventId.h"
#include "ui/windows/Window.h"

namespace skip {

// A new level has opened a song: here it is, and it is heard already.
class LevelUpSongWnd : public WindowBase<LevelUpSongWnd> {
 public:
  void initWnd(const SongRef& opened);
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Popup; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void OnClickPlay();
  void Report(AnalyticsEventId event) const;
  SongRef song;
};

}  // namespace skip
