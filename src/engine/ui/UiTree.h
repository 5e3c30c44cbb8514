#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/ui/Rect.h"

namespace skip {

class AlphaGroup;
class Canvas;
class Drawable;
class Graphic;
class LayoutGroup;
class Object;
class RectMask;

// Everything on all canvases, flat and in drawing order, so that a frame in
// which no object came or went visits nothing but graphics.
class UiTree {
 public:
  struct Item {
    Graphic* graphic;     // or
    Drawable* particles;  // and other flat things of the scenes
    int fade, mask;       // what it lies in, or -1
  };
  struct Fade {
    AlphaGroup* group;
    int around;
    float alpha;  // of all groups around it together
  };
  struct Mask {
    RectMask* mask;
    int around;
    Pane pane;  // cut by the masks around it
  };

  // Walks the canvases again if anything has changed since the last time.
  void Refresh(const std::vector<Canvas*>& canvases);
  // Reads the groups' present alphas and the masks' present places.
  void ReadGroups();

  const std::vector<Item>& Items() const { return items; }
  const std::vector<LayoutGroup*>& Layouts() const { return layouts; }
  float AlphaOf(const Item& item) const {
    return item.fade < 0 ? 1 : fades[static_cast<std::size_t>(item.fade)].alpha;
  }
  const Pane* MaskOf(const Item& item) const {
    return item.mask < 0 ? nullptr : &masks[static_cast<std::size_t>(item.mask)].pane;
  }

 private:
  void Walk(Object& object, int order, int fade, int mask);

  std::vector<Item> items, unsorted;
  std::vector<Fade> fades;
  std::vector<Mask> masks;
  std::vector<LayoutGroup*> layouts;
  // A canvas with an order of its own; what lies on it may come in several pieces.
  struct Section {
    int order;
    Object* root;
    int fade, mask;
    std::size_t first, count;
  };
  std::vector<Section> sections;
  std::uint32_t builtFor = ~0u;
};

}  // namespace skip
