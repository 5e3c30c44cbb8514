#pragma once

#include <functional>
#include <vector>

#include "ui/widgets/UIWidget.h"

namespace skip {

class Toggle;

// A row of tabs, one of them on, and a button that opens the search.
class UITabMenus : public UIWidget {
 public:
  std::function<void(int index, Toggle& tab)> onToggleChange;  // of the tab that came on
  Toggle* GetToggle(int index) const;                          // none beyond the last
  void ChangeTab();                                            // to the fourth

 protected:
  void Initialize() override;

 private:
  void OnValueChanged(bool isOn);
  std::vector<Toggle*> toggles;
};

}  // namespace skip
