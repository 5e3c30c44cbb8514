#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawable.h"

namespace skip {

// Paints the evening sky into a small picture, and hands that to all who show
// it: the sky itself, the water that mirrors it, the stones. A camera that sees
// nothing but the painting does the work, in one frame of three: an evening is slow.
class Evening : public Component {
 public:
  Vec2 size{512, 256};
  Ref<Camera> painter;
  Ref<Drawable> painting;
  std::vector<MaterialRef> shownBy;  // their property "evening"

  void OnEnabled() override;
  void OnLateStep() override;

 private:
  int rest = 0;  // frames
};

}  // namespace skip
