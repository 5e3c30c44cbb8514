#pragma once

#include "data/tables/WeaponTable.h"
#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

// A pebble that the player has just found, turning in the light, ready to be
// taken. The very first one is a gift; later ones may ask for a house card.
class DiscoverBallWnd : public WindowBase<DiscoverBallWnd>, public AdRewardReceiver {
 public:
  // Right after opening: which pebble.
  void Init(const WeaponRef& found);
  void OnAdRewarded() override;

  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::MessageBox; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  void OnClickTake();
  void GetBall();

  WeaponRef weapon;
  bool asksForCard = false;
};

}  // namespace skip
