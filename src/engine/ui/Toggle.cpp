#include "engine/ui/Toggle.h"

#include "engine/core/Registered.h"
#include "engine/ui/Button.h"

namespace skip {

static const Registered<Button, Selectable> button{"Button"};
static const Registered<ToggleGroup> toggleGroup{"ToggleGroup"};

struct Toggle::Authoring {
  static inline const Registered<Toggle, Selectable> type{"Toggle",
                                                          {
                                                              Field("on", &Toggle::on),
                                                              Field("group", &Toggle::group),
                                                              Field("onLook", &Toggle::onLook),
                                                              Field("offLook", &Toggle::offLook),
                                                          }};
};

Toggle* ToggleGroup::Active() const {
  for (const Ref<Toggle>& member : members)
    if (member && member->IsOn()) return member.Get();
  return nullptr;
}

void Toggle::OnCreated() {
  Take(on);
  if (!group) return;
  if (on)
    if (Toggle* other = group->Active()) other->Take(false);
  group->members.push_back(this);
}

// Stands so, without telling anybody.
void Toggle::Take(bool value) {
  on = value;
  if (onLook) onLook->SetActive(on);
  if (offLook) offLook->SetActive(!on);
}

void Toggle::SetOn(bool value) {
  if (on == value) return;
  if (!group) {
    Take(value);
    changed.Tell(on);
    return;
  }
  if (!value) return;  // a group is never left with none
  Toggle* old = group->Active();
  Take(true);
  if (old) {
    old->Take(false);
    old->changed.Tell(false);
  }
  if (on) changed.Tell(true);
}

}  // namespace skip
