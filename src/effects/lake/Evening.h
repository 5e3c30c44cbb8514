#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"

namespace skip {

// Paints the evening sky into a small picture, and hands that to all who show
// it: the sky itself, and the water that mirrors it. A camera that sees nothing
// but the painting does the work, every other frame, because an evening is slow.
class Evening : public Component {
 public:
  Vec2 size{512, 256};
  Ref<Camera> painter;
  std::vector<MaterialRef> shownBy;  // their property "evening"

  void OnEnabled() override;
  void OnLateStep() override;
};

}  // namespace skip
