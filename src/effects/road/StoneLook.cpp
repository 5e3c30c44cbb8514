#include "effects/road/StoneLook.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "gameplay/notes/NotePoint.h"

namespace skip {

static const Registered<StoneLook> registered{"StoneLook", {Field("surface", &StoneLook::surface)}};

namespace {

constexpr float kFlashTime = 0.3f;

// As Stone.glsl counts them.
enum Colors { Plain = 0, Wide = 1, Gem = 2, Trap = 3, Hold = 4 };

Colors ColorsOf(int kind, bool decoy) {
  if (decoy || kind == StoneKind::Hazard) return Trap;
  switch (kind) {
    case StoneKind::Wide:
    case StoneKind::Accent:
      return Wide;
    case StoneKind::GemBar:
      return Gem;
    case StoneKind::LongHead:
    case StoneKind::LongBody:
    case StoneKind::LongTail:
    case StoneKind::Ride:
    case StoneKind::Wall:
      return Hold;
    default:
      return Plain;
  }
}

}  // namespace

void StoneLook::Lay(const NotePoint& note, bool decoy) {
  flash = 0;
  if (surface) surface->Overrides().Set("kind", static_cast<float>(ColorsOf(note.Type, decoy)));
}

void StoneLook::PlayAnim() { flash = 1; }

void StoneLook::OnFrame() {
  if (flash <= 0 || !surface) return;
  static const PropertyName name = "flash";
  flash = std::max(flash - engine().clock.FrameTime() / kFlashTime, 0.0f);
  surface->Overrides().Set(name, flash);
}

}  // namespace skip
