#pragma once

#include "data/tables/ShopTables.h"
#include "shell/doors/Adverts.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// Something for the pebble to wear: bought for gems, or lent for a quiet pause.
class UIShopSkinItem : public DataWidget<Held<ShopSkinData>>, public AdRewardReceiver {
 public:
  int GetProductId() const { return Data() ? Data()->productID : 0; }
  void OnAdRewarded() override;  // it is lent

 protected:
  void Initialize() override;
  void OnUpdate() override;

 private:
  void Return();
  void Wear(int productId);
  void OnClickCostButton();
  void ShowTimeLeft();
};

// All ornaments, one below the other, under their title. Where a shop has none
// but the pebble's own look, nothing of it is seen.
class UIShopSkinGroup : public UIWidget {
 public:
  void OnCreated() override;
  void ReSkin();  // another one is worn, or all are open
};

}  // namespace skip
