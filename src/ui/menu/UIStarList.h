#pragma once

#include "ui/widgets/UIWidget.h"

namespace skip {

// Three stars, or crowns or cups, of which the earned ones are lit.
class UIStarList : public UIWidget {
 public:
  void SetNum(int lit);
};

// The small mark of how well the last run went; none for 0.
void ShowGrade(Object& mark, int grade);

}  // namespace skip
