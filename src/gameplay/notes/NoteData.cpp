/*
 * Works out from a chart's notes what holds for the whole play: mirrored lines, colour changes,
 * and the stars with their share of the song. The functions keep no state, but they read NodeType
 * and times in seconds, so ChartNote::Init has to come first.
 */
#include "gameplay/notes/NoteData.h"

#include <algorithm>

#include "engine/core/Math.h"
#include "gameplay/notes/NotePoint.h"

namespace skip {

namespace {

constexpr int kLineSum = 500;  // of a line and its mirror image
constexpr int kSceneColors = 3;
constexpr std::size_t kLastOnes = 2;  // notes at the end that leave the colours alone

bool IsStar(const ChartNote& note) { return note.NodeType == NodeType::Star; }

void MirrorDecoys(std::string& gunbolt) {
  const SideStones decoys = SideStones::Parse(gunbolt);
  // Text that cannot be read counts as 0 and stays as it is, as do decoys on both sides; "0-3"
  // becomes "1-3".
  if (decoys.count == 0 || decoys.side == SideStones::Both) return;
  const int other = decoys.side == SideStones::Left ? SideStones::Right : SideStones::Left;
  gunbolt = std::to_string(other) + "-" + std::to_string(decoys.count);
}

}  // namespace

void NoteData::MirrorLines(std::vector<ChartNote>& notes) {
  for (ChartNote& note : notes) {
    note.Line = kLineSum - note.Line;
    MirrorDecoys(note.Gunbolt);
  }
}

std::vector<TimedSceneEvent> NoteData::ColorEvents(const std::vector<ChartNote>& notes) {
  std::vector<TimedSceneEvent> events;
  // Added on the left because size() is unsigned: with one note, size() - 2 would wrap around.
  for (std::size_t i = 0; i + kLastOnes < notes.size(); ++i) {
    const ChartNote& note = notes[i];
    if (!StoneKind::TraitsOf(note.IsHit).Has(StoneTraits::BeginsPart)) continue;
    // The first change gets 1, then 2, 0, 1 and so on.
    const int index = (static_cast<int>(events.size()) + 1) % kSceneColors;
    events.push_back({note.StartTime, index, note.discolor});
  }
  return events;
}

int NoteData::CountStars(const std::vector<ChartNote>& notes) {
  return static_cast<int>(std::count_if(notes.begin(), notes.end(), IsStar));
}

void NoteData::ComputeStarTimes(const std::vector<ChartNote>& notes, SongMode mode,
                                GameFixedData& to) {
  if (notes.empty()) return;
  const float last = notes.back().StartTime;
  std::array<float, 3> times;
  times.fill(last);
  std::size_t found = 0;
  for (const ChartNote& note : notes)
    if (IsStar(note) && found < times.size()) times[found++] = note.StartTime;

  // In cup mode the second and the third star are the aims, one after the other.
  float whole = last;
  if (mode == SongMode::Cups) {
    // Stars at 30, 60 and 90 s give the times 60, 90 and 150, and so the values 0.4, 0.6 and 1.
    whole = times[1] + times[2];
    times = {times[1], times[2], whole};
  }
  // Outside cup mode, stars at 30 and 60 s in a chart whose last note begins at 120 s give 0.25,
  // 0.5 and 1.
  for (std::size_t i = 0; i < times.size(); ++i)
    to.starValue[i] = whole > 0 ? Clamp01(times[i] / whole) : 1;
  to.lastStarTime = times[2];
}

}  // namespace skip
