#pragma once

#include "engine/core/Component.h"
#include "engine/render/Camera.h"

namespace skip {

// The lake behind the menus, seen from low over the water. It is there whenever
// no scene camera shows anything, and takes no time while one does.
class CalmLake : public Component {
 public:
  Ref<Object> view;  // all that can be seen
  Ref<Camera> camera;

  void OnCreated() override;
  void OnLateStep() override;
};

}  // namespace skip
