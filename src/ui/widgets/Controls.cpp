/*
 * Finds controls by name below the root that a derived class supplies, and gives them taps, plain
 * text or translated words. These setters go through Need, so a missing control ends in an
 * exception naming it and its owner, while Control alone returns null.
 */
#include "ui/widgets/Controls.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/text/LocalizationText.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

Object* Controls::Control(std::string_view name) const {
  return Root() ? Root()->Control(name) : nullptr;
}

Object& Controls::Need(std::string_view name) const {
  if (Object* found = Control(name)) return *found;
  Missing(name);
}

void Controls::Missing(std::string_view control) const {
  const std::string owner = Root() ? Root()->Name() : "a closed screen";
  throw std::runtime_error(owner + " lacks the control \"" + std::string(control) + "\"");
}

void Controls::OnClick(std::string_view control, std::function<void()> action) const {
  Object& object = Need(control);
  if (Button* button = object.Get<Button>()) {
    // Cleared first, so that binding again replaces the earlier action instead of running both;
    // the listener below gets the same by plain assignment.
    button->clicked.Clear();
    button->clicked.Add(object, std::move(action));
  } else {
    EventTriggerListener::Get(object).onPointerClick =
        [action = std::move(action)](const PointerEvent&) { action(); };
  }
}

void Controls::SetText(std::string_view control, std::string_view text) const {
  Need<Text>(control).SetText(text);
}

void Controls::ShowWords(std::string_view control, std::string_view key,
                         std::vector<std::string> values) const {
  Need(control).Ensure<LocalizationText>().ChangeKey(key, std::move(values));
}

}  // namespace skip
