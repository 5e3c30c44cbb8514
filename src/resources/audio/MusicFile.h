#pragma once

#include <string>

#include "engine/audio/Clip.h"
#include "resources/audio/Id3TagReader.h"

namespace skip {

// A music file of the player's own. It is only ever read, and all of it at once:
// its drive may be slow, or pulled out while the song plays.
struct MusicFile {
  enum class Fault { None, Gone, Closed, Damaged, TooLong };

  ClipRef clip;  // none with a fault
  Fault fault = Fault::None;
  Id3Tag tag = {};

  // From any thread.
  static MusicFile Read(const std::string& path, const Recording::GoOn& goOn = {});
};

}  // namespace skip
