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

// Stands on the shop: whoever leaves it is offered the three, once ever.
class SkinBundle : public Component {
 public:
  void OnDisabled() override;

 private:
  Saved<int> offered{"SkinBundle.Offered", 0};
};

}  // namespace skip
