/*
 * Switches that stand alone or share a group, where turning one on turns the old one off. Taps,
 * arrow keys and code go through SetOn, which tells the listeners; Take only sets the state and
 * the looks. Toggles join their group as they are created, and the arrow keys follow that order.
 */
#include "engine/ui/Toggle.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiSystem.h"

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
  // A toggle created on silently turns off the one that was on. Active is asked before joining, or
  // it might find this one.
  if (on)
    if (Toggle* other = group->Active()) other->Take(false);
  group->members.push_back(this);
}

void Toggle::OnMove(const Vec2& step) {
  if (!group) return;
  const auto& members = group->members;
  const auto place = std::ranges::find(members, this) - members.begin();
  // Right and down lead on, left and up lead back. Before the first, -1 becomes a huge number and
  // fails the next test, so nothing wraps round.
  const auto next = static_cast<std::size_t>(place + (step.x - step.y > 0 ? 1 : -1));
  if (next >= members.size() || !members[next]) return;
  Toggle& other = *members[next];
  // The keys cannot choose a toggle whose middle is covered.
  const Object* touched = engine().ui->Touched(other.object().EnsureRect().Pixels().Center());
  if (!touched || !(touched == &other.object() || touched->IsBelow(other.object()))) return;
  engine().ui->Select(&other.object());
  other.SetOn(true);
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
  // Looked up before this one is on, or Active might answer with this one.
  Toggle* old = group->Active();
  Take(true);
  if (old) {
    old->Take(false);
    old->changed.Tell(false);
  }
  // A listener of the old one may have switched to another meanwhile.
  if (on) changed.Tell(true);
}

}  // namespace skip
