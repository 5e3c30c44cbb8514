#pragma once

#include <string>

#include "engine/audio/Clip.h"
#include "resources/audio/MusicTag.h"

namespace skip {

// A music file of the player's own. It is only ever read, and all of it at once:
// its drive may be slow, or pulled out while the song plays.
struct MusicFile {
  enum class Fault { None, Gone, Closed, Foreign, Damaged, TooShort, TooLong };

  ClipRef clip;  // none with a fault
  Fault fault = Fault::None;
  MusicTag tag = {};

  // Why it cannot be played: the key of a text.
  std::string_view Reason() const;

  // From any thread. A song begins and ends with its music. Players who get the file from a
  // server hear it from its first sample on: for them, `keepStart`.
  static MusicFile Read(const std::string& path, const Recording::GoOn& goOn = {},
                        bool keepStart = false);
  // By its name: of a kind that can be played.
  static bool IsMusic(const std::string& path);
};

}  // namespace skip
