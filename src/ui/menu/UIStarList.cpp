#include "ui/menu/UIStarList.h"

namespace skip {

static const Registered<UIStarList> registered{"UIStarList"};

void UIStarList::SetNum(int lit) {
  for (Object* star : object().Children()) star->Child(0).SetActive(star->SiblingIndex() < lit);
}

}  // namespace skip
