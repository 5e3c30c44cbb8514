#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "gameplay/notes/StoneKind.h"

namespace skip::songs {

// One stone of a chart. Times are milliseconds of the recording.
struct ChartRow {
  int Line = 256;  // 0 left edge, 512 right edge of the road
  double StartTime = 0;
  double EndTime = 0;
  bool star = false;
  double Volume = 1;  // of the sound of a landing
  int IsHit = StoneKind::Plain;
  std::string Gunbolt;
  int Event = 0;
  int IsAccent = 0;
  int source = 0;  // the line of the song it comes from

  double X() const { return 2 * RoadSize::kReach * Line / 512 - RoadSize::kReach; }
  // Where the hand leads the pebble: a hazard is passed on its inner side.
  double HandX() const {
    return Traits().hop == StoneHop::Past ? RoadSize::BesideHazard(X()) : X();
  }
  const StoneTraits& Traits() const { return StoneKind::TraitsOf(IsHit); }
};

using Chart = std::vector<ChartRow>;

// How far aside a stone may lie that many seconds before a spiral. The eye follows the pebble
// slowly and rests while it winds, so from the side it would lose it in a narrow window.
inline double RoomBeforeSpiral(double seconds) {
  constexpr double inward = 2, nearest = 1;  // road units a second · road units
  return std::clamp(inward * seconds, nearest, RoadSize::kReach);
}

// The text that the game reads.
std::string ChartText(const Chart& chart, const std::string& title);

// Times that a player lands at: a long stone counts with its ends only.
int CountLandings(const Chart& chart);
double NotesPerMinute(const Chart& chart);

}  // namespace skip::songs
