#pragma once

#include "ui/parts/RewardIconData.h"
#include "ui/parts/UI3DItem.h"

namespace skip {

// The picture of a thing that can be won, bought or lent. Where its template has a
// "stand", a pebble turns there as it is on the lake.
class UIBaseIcon : public UIWidget {
 public:
  void SetIconData(const RewardIconData& data);
  void AddClickListener(std::function<void()> callback);

  // The pebble on the stand waits until its popup has unfolded.
  void DelayShow(float seconds);

 private:
  Ref<UI3DItem> weaponObj;
  float whole = 0;  // the stand's size, once it has had to wait
};

}  // namespace skip
