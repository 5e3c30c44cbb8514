#pragma once

namespace skip {

// The kinds of stone a note can become, as charts number them. tools/songs lays its roads by
// this file, too. A new kind also needs a template (RunGameController), a word in the songs
// (tools/songs/Road.cpp) and rules for who may follow it (tools/songs/ChartCheck.cpp); what it
// does not say of itself it has from a plain stone.
namespace StoneKind {
enum : int {
  Plain = 0,
  Trap = 1,   // heard by nobody: no stone lies there
  Screw = 2,  // a run once around the road's axis
  Wide = 3,
  Moving = 4,   // slides from side to side
  Leaning = 5,  // tilted towards the middle
  GemBar = 6,   // wide, with gems on it
  Decoys = 7,   // with false stones beside it
  Hazard = 8,   // costs a life
  LongHead = 9,
  LongBody = 10,
  LongTail = 11,
  Ride = 12,  // carries the pebble up to the wall
  Wall = 13,
  LateTrap = 14,  // as Trap
  Half = 16,
  Accent = 17,
};
constexpr bool IsTrap(int kind) { return kind == Trap || kind == LateTrap; }
constexpr bool IsLong(int kind) { return kind >= LongHead && kind <= LongTail; }
// For both sides at once; the others belong to that of their lane.
constexpr bool IsForBoth(int kind) {
  return kind == Wide || kind == GemBar || kind == Accent || kind == LongBody || kind == Ride ||
         kind == Wall;
}
}  // namespace StoneKind

// How large the road is, in its own units. Whoever lays one has to know what a hand can reach.
namespace RoadSize {
constexpr double kReach = 5.2;     // of the outermost lanes, from the middle
constexpr double kSecond = 17;     // that the pebble passes in a second
constexpr double kLongEnd = 2.55;  // half the head or tail of a long stone
constexpr int kScrewStones = 9;    // of the shortest screw run
// Where a pebble passes a hazard that lies at x: on its inner side.
constexpr double kBesideHazard = 3;
constexpr double BesideHazard(double x) { return x > 0 ? x - kBesideHazard : x + kBesideHazard; }
}  // namespace RoadSize

}  // namespace skip
