#pragma once

#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"
#include "ui/windows/Window.h"

namespace skip {

// Every third advert between two screens gives a pebble or a song, in turn. It
// shows what comes next, and how far it is; a song can be heard meanwhile.
class ADIFreeRewardWnd : public WindowBase<ADIFreeRewardWnd> {
 public:
  static constexpr int kSteps = 3;  // adverts to a gift

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void ChooseOffer();
  void ShowOffer(bool given);
  void ShowProgress(int step);
  void MovePanel(int step);
  void Listen();

  WeaponRef offeredSkin;
  SongRef offeredSong;
  bool isGiven = false;
  Vec2 place{0};  // of the gift
};

}  // namespace skip
