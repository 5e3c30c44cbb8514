#pragma once

#include <functional>
#include <vector>

#include "ui/widgets/UIWidget.h"

namespace skip {

class SongData;

// The stars that a song has earned, on its card. Its slots are called star_0,
// star_1 …, each with a child "lit".
class UIStarList : public UIWidget {
 public:
  // A locked song shows none, not even empty ones.
  void SetNum(int starNum, const SongData& song);

 protected:
  void Initialize() override;

 private:
  std::vector<Object*> litStars;
};

// Five stars to rate with: a tap lights all up to that one.
class UIStarFive : public UIWidget {
 public:
  std::function<void(int rating)> onClickCallback;
  int mRateNum = 0;      // of the last tap
  void SetNum(int num);  // lights so many

 protected:
  void Initialize() override;

 private:
  std::vector<Object*> stars;
};

}  // namespace skip
