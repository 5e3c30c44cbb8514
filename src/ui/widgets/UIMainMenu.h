#pragma once

#include <optional>

#include "ui/widgets/UIWidget.h"

namespace skip {

class Toggle;

enum class MainMenuTab { LEVEL, SHOP, SETTING, NONE };

// The bar of tabs along the bottom of the home screen. Choosing a tab shows its
// window and hides the others'; two quick taps on the songs lead back to their top.
class UIMainMenu : public UIWidget {
 public:
  void SetToggle(MainMenuTab tab);  // as if tapped
  // The shop, where another screen leads there: that is not counted as a tap.
  void SetShopData();
  void HideShopTag();  // once the shop has been seen in this run

  // --- authored
  std::vector<Ref<Toggle>> mToggles;  // in the order of MainMenuTab

 protected:
  void Initialize() override;

 private:
  void onToggleChanged();
  void SetInitToggle(MainMenuTab toggle);
  void OnHomeTabClick();
  MainMenuTab mCurTab = MainMenuTab::NONE;
  bool ledThere = false;                // by another screen
  std::optional<double> lastTimeClick;  // on the songs, in real seconds; none: the next one is new
};

}  // namespace skip
