#pragma once

#include <string>

#include "Arrangement.h"
#include "Chart.h"
#include "Performance.h"
#include "Song.h"
#include "SourceText.h"

namespace skip::songs {

// Everything that one `.song` becomes.
class SongBuild {
 public:
  explicit SongBuild(const std::string& source);
  SongBuild(const SongBuild&) = delete;  // the arrangement refers to the song

  // Plays the song and writes it with its charts into the package.
  void Write(const Orchestra& orchestra, const std::string& package);

  Song song;
  Arrangement arrangement;
  Chart chart;
  Chart hardChart;  // empty: this song has none

  std::string Name() const;  // "FirstLight" of content/songs/FirstLight.song
  double Length() const;     // s, with the time in which the last notes fade
  double PreviewStart() const;

 private:
  void CheckInTune(Faults& faults) const;
  void NameMissingInstruments(const std::string& complaint) const;
  void RequireHeard(const std::vector<float>& stones) const;
};

}  // namespace skip::songs
