#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/Clip.h"
#include "engine/core/Ref.h"
#include "gameplay/notes/ChartNote.h"

namespace skip {

class SongData;

// Fetches what a song needs: its chart, that of the hard mode if it has one,
// and its music. Packaged songs and the player's own come from different places.
// What was fetched for a song is let go with the scene in which it is played.
class SongFiles : public Mortal {
 public:
  ~SongFiles() override;

  void Fetch(const SongData& song, const std::function<void(float share)>& onProgress);
  bool Waiting() const { return missing > 0; }
  // Nothing waits any more and all of it can be played.
  bool Complete() const;

  std::vector<ChartNote> notes, hardNotes;
  float length = 0;  // of the music, seconds

 private:
  void FetchPlayerSong(const SongData& song);
  using ChartTexts = std::vector<std::optional<std::string>>;  // the first that can be read counts
  void TakeChart(const std::string& name, const ChartTexts& texts, std::vector<ChartNote>& to);
  void TakeMusic(const ClipRef& clip);

  ClipRef music;  // so that it stays loaded, whatever else is listened to meanwhile
  int missing = 0;
  bool failed = false;
};

}  // namespace skip
