/*
 * Leads a component through its life and passes its timed work to the schedule. Wake creates it
 * once its object is active, RefreshRunning brings the running state in line with the switches,
 * and End shuts it down in the reverse order. The flags are set before the hooks run, so that a
 * hook that calls back in finds the new state.
 */
#include "engine/core/Component.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/World.h"
#include "engine/ui/Rect.h"

namespace skip {

const std::string& Component::TypeName() const {
  static const std::string unknown = "component";
  return type ? type->Name() : unknown;
}

void Component::SetType(const ComponentType& itsType) {
  type = &itsType;
  // A copy of the number, with which As finds its remembered cast without asking the type.
  typeNumber = itsType.Number();
}

void Component::Wake() {
  // An object that starts inactive leaves its components uncreated until a later call finds it
  // active.
  if (created || ending || !owner->IsActive()) return;
  created = true;
  age = engine().world->NextAge();
  Guarded(TypeName(), [this] { OnCreated(); });
}

void Component::RefreshRunning() {
  // Enabling alone is not enough: OnEnabled never comes before the component has been created.
  const bool should = enabledFlag && created && !ending && owner->IsActive();
  World& world = *engine().world;
  // Sequences end with the object's activity, not with the component's own switch.
  if (!owner->IsActive() && created) engine().schedule->HostHidden(*this);
  if (should == running) return;
  running = should;
  Rect::NoteChange(*owner);
  // In this order, because a hook may switch it over again.
  if (running) {
    world.Enlist(*this);
    Guarded(TypeName(), [this] { OnEnabled(); });
  } else {
    world.Delist(*this);
    Guarded(TypeName(), [this] { OnDisabled(); });
  }
}

void Component::SetEnabled(bool enabled) {
  if (enabledFlag == enabled) return;
  enabledFlag = enabled;
  // Without an owner yet, only the wish is noted.
  if (owner) RefreshRunning();
}

void Component::End() {
  if (ending) return;
  // Set first, so that hooks below can neither wake nor enable it again, nor end it twice.
  ending = true;
  if (running) {
    running = false;
    Rect::NoteChange(*owner);
    engine().world->Delist(*this);
    Guarded(TypeName(), [this] { OnDisabled(); });
  }
  engine().schedule->StopAll(*this);  // also what has waited for an object that was never seen
  // A component that was never created gets no OnDestroyed.
  if (created) Guarded(TypeName(), [this] { OnDestroyed(); });
  Perish();
}

void Component::Destroy() {
  if (ending) return;
  End();
  auto& siblings = owner->components;
  for (auto it = siblings.begin(); it != siblings.end(); ++it)
    if (it->get() == this) {
      // Ownership goes to the world before the slot is erased, because erasing a filled slot would
      // delete the component inside its own method.
      engine().world->BuryComponent(std::move(*it));
      siblings.erase(it);
      return;
    }
}

SequenceHandle Component::Run(Sequence sequence) {
  return engine().schedule->Start(*this, std::move(sequence));
}
void Component::StopSequences() { engine().schedule->StopAll(*this); }

DelayHandle Component::In(float seconds, std::function<void()> action) {
  return engine().schedule->In(*this, seconds, std::move(action));
}
DelayHandle Component::Every(float delay, float period, std::function<void()> action, int count) {
  return engine().schedule->Every(*this, delay, period, std::move(action), count);
}
bool Component::HasPendingCalls() const { return engine().schedule->HasCalls(*this); }
void Component::CancelCalls() { engine().schedule->CancelCalls(*this); }

// A class that overrides only OnFrame lands here at its first fixed step and is not visited for
// that step again. An override that calls the base version gives up its visits too.
void Component::OnFixedStep() { Skip(World::Fixed); }
void Component::OnFrame() { Skip(World::EachFrame); }
void Component::OnLateStep() { Skip(World::Late); }

void Component::Skip(std::uint8_t step) {
  skipped |= step;
  engine().world->StopVisiting(*this, step);
}

}  // namespace skip
