#pragma once

#include "engine/render/Drawable.h"
#include "gameplay/SongEffects.h"

namespace skip {

// Gives a stone the colour of its kind, and lets it light up under the pebble.
class StoneLook : public HitLook {
 public:
  Ref<Drawable> surface;

  void Lay(const NotePoint& note, bool decoy) override;
  void PlayAnim() override;

  void OnFrame() override;

 private:
  float flash = 0;
};

}  // namespace skip
