#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "analysis/Analysis.h"
#include "analysis/BeatTracker.h"
#include "analysis/Segmenter.h"

namespace skip {

class Clip;

// All that was heard in a piece of music, so that nobody has to listen to it twice.
// It lies in the player's folder.
struct DIYSongData {
  std::string name;
  int length = 0;  // frames
  // Of the recording itself, as it is heard today: another one may have the same name.
  int sample = 0;
  std::array<AnalysisData, kBands> analyses;
  std::vector<Beat> beats;
  std::vector<SectionChange> changes;

  // How loud a recording is, in one number that tells it from others. It is not the same to the
  // last digit everywhere, so whoever has kept one asks IsSampleOf.
  static int SampleOf(const Clip& clip);
  static bool IsSampleOf(int known, const Clip& clip);
  // The same one, also where a version that heard otherwise has kept the number.
  static bool IsTakeOf(int known, const Clip& clip);
  static std::string PathOf(const std::string& name);

  // --- from any thread
  void Serialize(const std::string& path) const;
  // None when there is no such file, or none that this game has written.
  static std::optional<DIYSongData> Deserialize(const std::string& path);
};

}  // namespace skip
