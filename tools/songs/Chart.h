#pragma once

#include <string>
#include <vector>

namespace skip::songs {

// The kinds of stones, by the numbers that the game knows them by.
namespace kind {
constexpr int Normal = 0, Spiral = 2, Wide = 3, Sliding = 4, Tilted = 5, Gems = 6, Decoys = 7,
              Hazard = 8, LongHead = 9, LongBody = 10, LongTail = 11, Ride = 12, Wall = 13,
              Quick = 16, Accent = 17;
}

// One stone of a chart. Times are milliseconds of the recording.
struct ChartRow {
  int Line = 256;  // 0 left edge, 512 right edge of the road
  double StartTime = 0;
  double EndTime = 0;
  bool star = false;
  double Volume = 1;  // of the sound of a landing
  int IsHit = kind::Normal;
  std::string Gunbolt;
  int Event = 0;
  int IsAccent = 0;
  int source = 0;  // the line of the song it comes from

  double X() const { return 10.4 * Line / 512 - 5.2; }
  // Where the hand leads the pebble: a hazard is passed on its inner side.
  double HandX() const { return IsHit == kind::Hazard ? BesideHazard(X()) : X(); }
  static double BesideHazard(double x) { return x > 0 ? x - 3 : x + 3; }
};

using Chart = std::vector<ChartRow>;

// The text that the game reads.
std::string ChartText(const Chart& chart, const std::string& title);

constexpr int spiralLandings = 9;  // even notes of one track

// Times that a player lands at: a long stone counts with its ends only.
int CountLandings(const Chart& chart);
double NotesPerMinute(const Chart& chart);

}  // namespace skip::songs
