#pragma once

#include "data/tables/SongTable.h"
#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

// Closed songs in a box above home.

namespace skip {

// Those for which the player's gems suffice. Each is bought by its own button.
class GlodFillPopWnd : public WindowBase<GlodFillPopWnd> {
 public:
  void initWnd(const SongList& songs);
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Popup; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void ShowGems();
};

// Those that one quiet pause opens, all together.
class SongRecommendWnd : public WindowBase<SongRecommendWnd>, public AdRewardReceiver {
 public:
  void initWnd(const SongList& recommended);
  void OnAdRewarded() override;
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void OnClickWatchAd();
  SongList songs;
};

}  // namespace skip
