#pragma once

#include "ui/widgets/UIWidget.h"

namespace skip {

// Three stars, or crowns or cups, of which the earned ones are lit.
class UIStarList : public UIWidget {
 public:
  void SetNum(int lit);
};

}  // namespace skip
