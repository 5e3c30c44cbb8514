#include "ui/menu/UIStarList.h"

#include "data/tables/SongData.h"
#include "engine/ui/Image.h"

namespace skip {

static const Registered<UIStarList> registered{"UIStarList"};

void UIStarList::SetNum(int lit) {
  for (Object* star : object().Children()) star->Child(0).SetActive(star->SiblingIndex() < lit);
}

void ShowGrade(Object& mark, int grade) {
  mark.SetActive(grade > 0);
  // Drawn for this size: gradeS, small, is sealS.
  mark.Get<Image>()->SetSprite("seal" + SongData::SongGradeName(grade).substr(5));
}

}  // namespace skip
