#pragma once

#include "engine/core/Component.h"

namespace skip {

class Cadencer;

// What happens in a player's own song, which no table knows: it is listened to once
// more before the first hop, and tells of itself while it plays (EventProvider). Where a
// section begins, all that pulses does so at once.
class SongPulse : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;

 private:
  Ref<Cadencer> cadencer;
};

}  // namespace skip
