#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "gameplay/notes/ChartNote.h"
#include "gameplay/notes/StoneKind.h"

namespace skip {

class BlockTrigger;

// The false stones beside a stone, from the chart's "side-count".
struct SideStones {
  enum Side { Left = 0, Right = 1, Both = 2 } side = Left;
  int count = 0;
  static SideStones Parse(std::string_view gunbolt);
};

// One note of the song that is being played: what the road lays a stone for,
// and what the stone judges the landing by.
struct NotePoint {
  int row = 0;     // in the chart, from 1
  int noteId = 0;  // the same, or -1 in later laps; saved, so it never changes for a song
  float beginTime = 0, endTime = 0;  // seconds of the song
  int line = 0;
  NodeType mType = NodeType::Normal;
  int Type = 0;  // StoneKind
  const StoneTraits& Traits() const { return StoneKind::TraitsOf(Type); }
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
