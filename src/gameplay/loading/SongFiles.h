#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/audio/Clip.h"
#include "gameplay/loading/AssetUtility.h"
#include "gameplay/notes/ChartNote.h"

namespace skip {

class SongData;

// Fetches what a song needs: its chart, that of the hard mode if it has one,
// and its music. Packaged songs and the player's own come from different places.
// What was fetched for a song is let go with the scene in which it is played.
class SongFiles {
 public:
  ~SongFiles();

  void Fetch(const SongData& song, const std::function<void(float share)>& onProgress);
  bool Waiting() const { return loading && loading->LoadCount < loading->TotalCount; }
  // Takes what has come. False when something is missing or cannot be played.
  bool Take();

  std::vector<ChartNote> notes, hardNotes;
  float length = 0;  // of the music, seconds

 private:
  bool TakeChart(const std::string& name, std::vector<ChartNote>& to) const;

  Ref<AssetUtility> loading;
  bool playerSong = false;
  std::vector<std::string> charts;
  std::string file;
  ClipRef music;  // so that it stays loaded, whatever else is listened to meanwhile
};

}  // namespace skip
