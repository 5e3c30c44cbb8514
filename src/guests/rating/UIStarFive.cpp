/*
 * Turns a tap on one of the objects "rate1" to "rate5" into a number, lights the stars and hands
 * the number to onClickCallback, if one is set.
 */
#include "guests/rating/UIStarFive.h"

#include "engine/render/Animator.h"
#include "engine/ui/Image.h"

namespace skip {

static const Registered<UIStarFive> registered{"UIStarFive"};

namespace {
constexpr int kStars = 5;
std::string NameOf(int star) { return "rate" + std::to_string(star); }
}  // namespace

void UIStarFive::Initialize() {
  for (int star = 1; star <= kStars; ++star)
    OnClick(NameOf(star), [this, star] {
      SetNum(star);
      if (onClickCallback) onClickCallback(star);
    });
}

// With lit at 3, stars 1 to 3 shine and pop, while 4 and 5 go dark.
void UIStarFive::SetNum(int lit) {
  for (int star = 1; star <= kStars; ++star) {
    Object& object = Need(NameOf(star));
    object.GetBelow<Image>(true)->SetSprite(star <= lit ? "starBig" : "starBigOff");
    if (star <= lit) object.Get<Animator>()->Play("pop");
  }
}

}  // namespace skip
