#pragma once

#include "engine/core/Component.h"

namespace skip {

class UIEquItem;

// What a pebble's card has more on the strip than on the shelf: a frame while it is chosen,
// a mark on one that is limited, and a way to raise the one that is worn.
class ComWeapon : public Component {
 public:
  void OnCreated() override;
  void SetSelected(bool show);

 private:
  void ShowLevelUp();
  Ref<UIEquItem> card;
};

}  // namespace skip
