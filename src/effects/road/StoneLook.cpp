/*
 * Writes a stone's rim kind into its surface's overrides and, after PlayAnim, a flash that fades
 * from 1 to 0 in 0.3 seconds.
 */
#include "effects/road/StoneLook.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "gameplay/notes/NotePoint.h"

namespace skip {

static const Registered<StoneLook> registered{"StoneLook", {Field("surface", &StoneLook::surface)}};

static constexpr float kFlashTime = 0.3f;

void StoneLook::Lay(const NotePoint& note, bool decoy) {
  flash = 0;
  const StoneRim rim = decoy ? StoneRim::TrapRim : note.Traits().rim;
  if (surface) surface->Overrides().Set("kind", static_cast<float>(rim));
}

void StoneLook::PlayAnim() { flash = 1; }

void StoneLook::OnFrame() {
  if (flash <= 0 || !surface) return;
  static const PropertyName name = "flash";
  // The floor at 0 lets the dark value be written once before the check above ends the work.
  flash = std::max(flash - engine().clock.FrameTime() / kFlashTime, 0.0f);
  surface->Overrides().Set(name, flash);
}

}  // namespace skip
