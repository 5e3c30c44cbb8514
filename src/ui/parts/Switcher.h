#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// The look of a switch: what shows while it is on, what while it is off, and a
// knob that slides between the two. Taps are its owner's business.
class Switcher : public Component {
 public:
  bool IsOn() const { return _IsOn; }
  void SetIsOn(bool on);
  void SetState();  // shows once more what it stands at

  void OnCreated() override { SetState(); }
  void OnStarted() override { slides = true; }

 private:
  struct Authoring;

  Ref<Object> turnOn, turnOff;
  Ref<Object> knob;  // authored where it stands while on; off is as far on the other side
  std::optional<Vec2> knobWhenOn;
  bool _IsOn = true;
  bool slides = false;  // the first state stands at once
};

}  // namespace skip
