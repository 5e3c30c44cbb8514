#pragma once

#include <functional>

#include "ui/widgets/UIWidget.h"

namespace skip {

// The row of tabs above a list. It tells which one has come on.
class UIShopTabMenus : public UIWidget {
 public:
  std::function<void(int index)> onToggleChange;

 protected:
  void Initialize() override;
};

}  // namespace skip
