#pragma once

#include <vector>

#include "engine/ui/Selectable.h"

namespace skip {

class Toggle;

// Of its toggles one is on at most: when one comes on, the old one goes off
// first and is told so while the new one already counts as on. Once one is on,
// the group is never left with none; it turns nothing on by itself.
class ToggleGroup : public Component {
 public:
  Toggle* Active() const;

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> members;
};

// A switch. Setting it by code tells the listeners exactly as a tap does, and
// nobody when it stands so already.
class Toggle : public Selectable, public ClickTaker {
 public:
  bool IsOn() const { return on; }
  void SetOn(bool value);
  Listeners<bool> changed;

  void OnCreated() override;
  void OnClick(const PointerEvent&) override { SetOn(!on); }
  void OnMove(const Vec2& step) override;  // the arrow keys go on to the next one of the group

 private:
  struct Authoring;
  void Take(bool value);

  bool on = false;
  Ref<ToggleGroup> group;
  Ref<Object> onLook, offLook;  // what shows in each state
};

}  // namespace skip
