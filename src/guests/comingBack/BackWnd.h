#pragma once

#include "data/tables/SongTable.h"
#include "ui/windows/Window.h"

namespace skip {

// Welcomes who has been away, with the songs that have opened meanwhile.
class BackWnd : public WindowBase<BackWnd> {
 public:
  void ShowSonglist(const SongList& songs);
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;
  void OnClose() override;
};

}  // namespace skip
