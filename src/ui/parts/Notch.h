#pragma once

#include "engine/core/Component.h"

namespace skip {

// What screens do where a camera reaches into the top of the screen.

// Beside a canvas, or on a window that lies directly on one: what is in this column keeps
// clear of the camera.
class SetCanvasBounds : public Component {
 public:
  Ref<Object> panel;  // authored
  void OnEnabled() override { OnFrame(); }
  void OnFrame() override;

 private:
  float keptFree = 0;  // share of the height
};

// Goes a little nearer to the camera than other screens do: there is little room to spare.
class AlwaysTop : public Component {
 public:
  void OnCreated() override;
};

}  // namespace skip
