#pragma once

#include <vector>

#include "data/tables/SongData.h"
#include "gameplay/notes/ChartNote.h"
#include "gameplay/song/PlayStats.h"

namespace skip {

// A change of the scene's colours.
struct TimedSceneEvent {
  float time = 0;   // second of the song
  int index = 0;    // of the colour
  float Speed = 0;  // how long it takes, as the chart says
  bool fired = false;
};

// What a chart means for a whole play, worked out before its road is laid.
namespace NoteData {

// Left becomes right and right becomes left.
void MirrorLines(std::vector<ChartNote>& notes);
// Wide stones change the colours, except at the very end.
std::vector<TimedSceneEvent> ColorEvents(const std::vector<ChartNote>& notes);
// Where the stars lie. A chart with fewer than three has the missing ones at its end.
void ComputeStarTimes(const std::vector<ChartNote>& notes, SongMode mode, GameFixedData& to);
int CountStars(const std::vector<ChartNote>& notes);

}  // namespace NoteData

}  // namespace skip
