#pragma once

#include "data/tables/ShopTables.h"
#include "shell/doors/Adverts.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// A pack of gems. So many quiet pauses earn it, today or another day.
class UIDiamAndCoinItem : public DataWidget<Held<ShopGroupData>>, public AdRewardReceiver {
 public:
  void OnAdRewarded() override;

 protected:
  void Initialize() override;
  void OnUpdate() override;

 private:
  void ShowProgress();
  Held<InPurchaseData> pack;
};

// All packs, one below the other, and then the coins.
class UIDiamAndCoinGroup : public DataWidget<std::vector<Held<ShopGroupData>>> {
 protected:
  void OnUpdate() override;
};

}  // namespace skip
