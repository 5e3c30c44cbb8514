/*
 * Collects the "lit" parts of the star slots once at initialization, then shows a number by
 * switching the first so many on and the rest off. The five stars to rate with also take taps and
 * pass the rating on.
 */
#include "ui/widgets/StarWidgets.h"

#include "data/tables/SongData.h"

namespace skip {

static const Registered<UIStarList> registeredList{"UIStarList"};
static const Registered<UIStarFive> registeredFive{"UIStarFive"};

namespace {

std::string SlotName(int index) { return "star_" + std::to_string(index); }

std::vector<Object*> FindLitStars(const UIWidget& widget, int most) {
  std::vector<Object*> found;
  for (int i = 0; i < most; ++i)
    if (const Object* slot = widget.Control(SlotName(i))) found.push_back(slot->Find("lit"));
  return found;
}

// With num 3 and five stars, indexes 0 to 2 light up and 3 and 4 go dark; 0 darkens them all.
void Light(const std::vector<Object*>& stars, int num) {
  for (int i = 0; i < static_cast<int>(stars.size()); ++i) stars[i]->SetActive(i < num);
}

}  // namespace

void UIStarList::Initialize() { litStars = FindLitStars(*this, 3); }

void UIStarList::SetNum(int starNum, const SongData& song) {
  SetActive(song.IsUnLock() || song.LockType().Get() == SongLockType::OPEN);
  Light(litStars, starNum);
}

void UIStarFive::Initialize() {
  stars = FindLitStars(*this, 5);
  for (int i = 0; i < static_cast<int>(stars.size()); ++i)
    OnClick(SlotName(i), [this, i] {
      // The index starts at 0, so a tap on star_2 stores and lights 3 before the callback hears of
      // it.
      SetNum(mRateNum = i + 1);
      if (onClickCallback) onClickCallback(mRateNum);
    });
}

void UIStarFive::SetNum(int num) { Light(stars, num); }

}  // namespace skip
