#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawable.h"

namespace skip {

// Paints the evening sky into a small picture, and hands that to all who show
// it: the sky itself, and the water and stones that mirror it. A camera that sees
// nothing but the painting does the work, a few times a second: an evening is slow.
class Evening : public Component {
 public:
  Vec2 size{512, 256};
  Ref<Camera> painter;
  Ref<Drawable> painting;
  std::vector<MaterialRef> shownBy;  // their property "evening"
  bool own = false;                  // its materials are copies, which no song repaints
  float tilt = 30;  // of the camera that shows it, degrees: its moon is round there
  int every = 12;   // painted in one of so many frames; while moods change in 3

  // Of those that are there, the one that came last; may be none.
  static Evening* Instance();
  void ShowOn(Material& material) const;

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateStep() override;

 private:
  int rest = 0;        // frames
  bool stale = false;  // its colours have changed since it was painted
};

// A thing that comes and goes, as a pebble does, and mirrors the evening, too.
class EveningMirror : public Component {
 public:
  void OnEnabled() override;
};

}  // namespace skip
