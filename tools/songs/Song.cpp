/*
 * Works out from the data of a song how strong a place in the bar is, which index a track has and
 * whether a section has a hard road.
 */
#include "Song.h"

#include <algorithm>
#include <cmath>

namespace skip::songs {

int Song::Weight(double place) const {
  // A place that rounding left just short of the bar line wraps to 0 here and still gets 3.
  double inBar = std::fmod(place + 1e-6, BarLength());
  if (inBar < 1e-4) return 3;
  double start = 0;
  for (int group : groups) {
    start += 4.0 * group / unit;
    if (std::abs(inBar - start) < 1e-4) return 2;
  }
  return std::fmod(inBar * unit / 4, 1) < 1e-3 ? 1 : 0;
}

int Song::TrackIndex(const std::string& name) const {
  for (size_t i = 0; i < tracks.size(); ++i)
    if (tracks[i].name == name) return static_cast<int>(i);
  return -1;
}

bool Song::HasHardRoad() const {
  return std::any_of(sections.begin(), sections.end(),
                     [](const Section& section) { return section.hardRoad.has_value(); });
}

}  // namespace skip::songs
