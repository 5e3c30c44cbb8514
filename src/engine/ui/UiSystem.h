#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "engine/ui/Rect.h"

namespace skip {

class Batcher;
class Canvas;
class Fonts;
class GlyphAtlas;
class ScrollArea;

// Something that a person sees on the screen and can touch. In pixels, y up.
struct UiControl {
  std::string name;
  std::string text;  // what it says
  Box box;
};

// Where a control can be touched, or why it cannot.
struct TouchPlace {
  bool found = false;
  Vec2 position{0};
  std::string reason;  // "hidden", "covered by X", "off the screen", …
};

// All screens of the game: leads fingers to the controls under them, lets lists
// glide, lays everything out and draws it.
class UiSystem {
 public:
  UiSystem();
  ~UiSystem();

  // --- called by the engine in this order
  void Resize(int width, int height);
  void StepPointer();
  void StepScroll();
  void StepLayout();
  void Draw(Batcher& batcher);

  // The topmost thing at a place (pixels, origin bottom left) that takes touches.
  Object* Touched(const Vec2& position);
  // The control that was touched last, until something else is.
  Object* Selected() const { return selected.Get(); }
  void Select(Object* object);
  // What Escape clicks now: of all ways out that a finger could take, the one in front.
  Object* WayOut();

  // --- what a person has before them
  std::vector<UiControl> Controls();
  // By the name of a control or a window; "row/name" tells two of one name apart.
  TouchPlace FindTouchPlace(std::string_view name);

  // Layouts that the object takes part in are arranged before the next picture that shows them.
  void Arrange(Object& object);

  // Screens are seen as in a mirror, for those who read from right to left.
  void SetMirrored(bool mirrored);

  // Which layers of objects are drawn, one bit each.
  std::uint32_t layers;
  std::unique_ptr<Fonts> fonts;
  std::unique_ptr<GlyphAtlas> letters;

 private:
  friend class Canvas;
  friend class ScrollArea;
  void Join(Canvas& canvas);
  void Leave(Canvas& canvas);
  void Join(ScrollArea& area);
  void Leave(ScrollArea& area);
  TouchPlace PlaceIn(const Object& wanted);
  void StepKeys();

  struct State;
  std::unique_ptr<State> state;
  Ref<Object> selected;
};

}  // namespace skip
