#pragma once

#include "engine/core/Component.h"

namespace skip {

// The lake behind the menus, seen from low over the water. It is there whenever
// no scene camera shows anything, and takes no time while one does.
class CalmLake : public Component {
 public:
  Ref<Object> view;  // its camera and all that this sees
  void OnCreated() override;
  void OnLateStep() override;
};

}  // namespace skip
