#pragma once

#include "data/tables/WeaponTable.h"
#include "shell/doors/Adverts.h"
#include "shell/prefs/Saved.h"
#include "ui/widgets/UIWidget.h"
#include "ui/windows/Window.h"

namespace skip {

// One of the three: how rare it is, and what it brings.
class BundleCard : public UIWidget {
 public:
  void ShowPebble(const WeaponData& pebble);
};

// Three pebbles for one quiet pause. All of them stay, and the last one is worn.
class SkinBundleWnd : public WindowBase<SkinBundleWnd>, public AdRewardReceiver {
 public:
  void InitData(std::vector<WeaponRef> pebbles);
  void OnAdRewarded() override;
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }
  bool CanBeActiveWindow() const override { return false; }

 protected:
  void OnCreate() override;

 private:
  void OnClickGet();

  std::vector<WeaponRef> SkinList;
};

// Once a day, until the player has taken them or said no.
struct BundleOffer {
  Saved<int> answered{"SkinBundle.Offered", 0};
  SavedDay shown{"SkinBundle.Shown", kLongAgo};
};

// Stands on the shop: whoever leaves it is offered the three.
class SkinBundle : public Component {
 public:
  void OnDisabled() override;

 private:
  static bool Offer();
};

}  // namespace skip
