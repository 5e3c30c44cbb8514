#pragma once

#include "engine/core/Component.h"

namespace skip {

class UIEquItem;

// What a pebble's card has more on the strip than on the shelf: a frame while it is chosen,
// and a mark on one that is limited.
class ComWeapon : public Component {
 public:
  void OnCreated() override;
  void SetSelected(bool show);

 private:
  Ref<UIEquItem> card;
};

}  // namespace skip
