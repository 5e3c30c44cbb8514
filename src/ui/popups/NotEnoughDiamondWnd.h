#pragma once

#include "shell/doors/Adverts.h"
#include "ui/windows/Window.h"

namespace skip {

// When the gems do not reach: what was wanted, what it costs, and some gems for
// a house card. Fill it once it is open.
class NotEnoughDiamondWnd : public WindowBase<NotEnoughDiamondWnd>, public AdRewardReceiver {
 public:
  enum Kind { Song, Weapon, Skin, Surprise };
  void InitData(Kind kind, int id);  // of a surprise nothing but the price is known

  void OnAdRewarded() override;
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Popup; }

 protected:
  void OnCreate() override;

 private:
  bool IsEnough() const;
  void ShowGems();
  int price = 0;
};

}  // namespace skip
