#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "gameplay/notes/ChartNote.h"

namespace skip {

class BlockTrigger;

// The kinds of stone a note can become.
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
// How far from its middle a pebble passes a hazard.
constexpr float kBesideHazard = 3;
constexpr bool IsTrap(int kind) { return kind == Trap || kind == LateTrap; }
constexpr bool IsLong(int kind) { return kind >= LongHead && kind <= LongTail; }
// For both sides at once; the others belong to that of their lane.
constexpr bool IsForBoth(int kind) {
  return kind == Wide || kind == GemBar || kind == Accent || kind == LongBody || kind == Ride ||
         kind == Wall;
}
}  // namespace StoneKind

// The false stones beside a stone, from the chart's "side-count".
struct SideStones {
  enum Side { Left = 0, Right = 1, Both = 2 } side = Left;
  int count = 0;
  static SideStones Parse(std::string_view gunbolt);
};

// One note of the song that is being played: what the road lays a stone for,
// and what the stone judges the landing by.
struct NotePoint {
  int noteId = 0;  // its row in the chart, from 1; saved, so it never changes for a song
  float beginTime = 0, endTime = 0;  // seconds of the song
  int line = 0;
  NodeType mType = NodeType::Normal;
  int Type = 0;  // StoneKind
  bool IsLeft() const { return line < 256; }
  SideStones sides;
  int Event = 0;
  bool IsAccent = false;
  int SoundEffects = 0;  // 1: it chimes
  float Volume = 1;      // of a landing

  // --- on the road
  Vec3 position{0};                  // where its stone was laid
  Ref<BlockTrigger> mObject;         // the stone, while it lies there
  NotePoint* head = nullptr;         // of the long stone it is a part of
  std::vector<NotePoint*> LongList;  // of a head: the pieces after it, the last is the tail
  std::vector<Ref<BlockTrigger>> screwTiles;  // of a screw run, as far as it is laid
  int ScrewLength() const;                    // how many it gets
};

}  // namespace skip
