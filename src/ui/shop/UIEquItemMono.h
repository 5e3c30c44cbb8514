#pragma once

#include "ui/widgets/UIWidget.h"

namespace skip {

// One certain pebble on a page that was laid out for it: to be worn, or to be won
// by a quiet pause.
class UIEquItemMono : public UIWidget {
 public:
  int _productID = 0;  // authored

  void OnEnabled() override;

 protected:
  void Initialize() override;

 private:
  void ShowState();
};

}  // namespace skip
