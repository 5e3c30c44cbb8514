#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Pointer.h"
#include "shell/core/EventBus.h"

namespace skip {

// Publishes on the event bus what it listens to itself: by number, by name, and by
// name with a text. The log tells what has come.
class EventBusTestButton : public Component, public ClickTaker {
 public:
  void OnStarted() override;
  void OnClick(const PointerEvent&) override;

 private:
  void OnNumber(LogicEventId, const EventValues*);
  void OnName();
  void OnText(const std::string& text);
};

}  // namespace skip
