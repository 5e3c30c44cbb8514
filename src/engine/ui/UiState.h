/*
 * Gathers in one place the canvases, scroll areas, layout queue, flat tree, painter and fingers
 * that the UiSystem methods work on, so that UiSystem.h need not include their headers.
 */
#pragma once

#include <vector>

#include "engine/ui/Fingers.h"
#include "engine/ui/UiPainter.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/UiTree.h"

namespace skip {

// What the sources of UiSystem share.
struct UiSystem::State {
  explicit State(UiSystem& ui)
      : fingers([&ui](const Vec2& position) { return ui.Touched(position); }) {}
  Vec2 window{1080, 1920};
  std::vector<Canvas*> canvases;
  std::vector<ScrollArea*> scrollAreas;
  std::vector<Ref<Object>> toArrange, arranging;
  UiTree tree;
  UiPainter painter;
  Fingers fingers;
};

}  // namespace skip
