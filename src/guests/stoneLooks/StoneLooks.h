#pragma once

#include "data/tables/KuaiTable.h"
#include "shell/doors/Adverts.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// A look for the stones of the road, on the shop's shelf: bought for gems, or
// lent for a quiet pause until it stays.
class StoneSkinItem : public DataWidget<Held<KuaiData>>, public AdRewardReceiver {
 public:
  void OnAdRewarded() override;  // it is lent

 protected:
  void Initialize() override;
  void OnUpdate() override;

 private:
  void Buy();
  void Keep();
  void Lay();  // along the road, from the next song on
  void ShowTimeLeft();
};

// All of them, below the pebbles. A mark tells of the first that gems can buy.
class StoneSkinGroup : public UIWidget {
 public:
  void OnCreated() override;
  void ShowAnew();
};

}  // namespace skip
