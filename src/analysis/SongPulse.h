#pragma once

#include "engine/core/Component.h"

namespace skip {

class Cadencer;

// The beat of a player's own song, which no table knows: it is listened to once
// more before the first hop, and then all that pulses keeps time with it.
class SongPulse : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;

 private:
  Ref<Cadencer> cadencer;
};

}  // namespace skip
