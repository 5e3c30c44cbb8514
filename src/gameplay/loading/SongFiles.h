#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "gameplay/notes/ChartNote.h"

namespace skip {

class SongData;

// Fetches what a song needs: its chart, that of the hard mode if it has one,
// and its music. Packaged songs and the player's own come from different places.
class SongFiles : public Mortal {
 public:
  void Fetch(const SongData& song, std::function<void(float share)> onProgress);
  bool Waiting() const { return missing > 0; }
  // Nothing waits any more and all of it can be played.
  bool Complete() const { return !Waiting() && !failed; }

  std::vector<ChartNote> notes, hardNotes;
  float length = 0;  // of the music, seconds

 private:
  void FetchChart(const std::string& name, const std::optional<std::string>& text,
                  std::vector<ChartNote>& to);
  int missing = 0;
  bool failed = false;
};

}  // namespace skip
