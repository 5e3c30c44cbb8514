#pragma once

#include <array>

#include "ui/widgets/UIWidget.h"

namespace skip {

class Toggle;

enum class MainMenuTab { LEVEL, SHOP, SETTING, NONE };

// The bar of tabs along the bottom of the home screen. Choosing a tab shows its
// window and hides the others'.
class UIMainMenu : public UIWidget {
 public:
  void SetInitData();                // the first tab
  void SetToggle(int i, bool turn);  // as if tapped; another than 0 to 2 is ignored

  // --- authored
  std::vector<Ref<Toggle>> mToggles;  // in the order of MainMenuTab

 protected:
  void Initialize() override;

 private:
  void onToggleChanged();
  void SetInitToggle(MainMenuTab toggle);
  MainMenuTab mCurTab = MainMenuTab::NONE;
};

}  // namespace skip
