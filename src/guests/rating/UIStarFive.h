#pragma once

#include "ui/widgets/UIWidget.h"

namespace skip {

// Five stars to choose from: a tap on one lights all up to it.
class UIStarFive : public UIWidget {
 public:
  void SetNum(int lit);
  std::function<void(int stars)> onClickCallback;

 protected:
  void Initialize() override;
};

}  // namespace skip
