#include "analysis/Segmenter.h"

#include <cmath>

#include "analysis/Analysis.h"
#include "analysis/ByFrame.h"

namespace skip {

namespace {
constexpr float kCalm = 0.04f;      // a slope that ends a move
constexpr float kSteepSize = 22;    // that a move needs which leads straight into the opposite one
constexpr float kFrameSize = 0.1f;  // what a frame counts beside the change of level
}  // namespace

void Segmenter::Init(std::vector<SectionChange> known) { changes = std::move(known); }

void Segmenter::DetectChanges(int index) {
  if (index < 0) return;
  const float slope = analysis->magnitudeAvg[index + 1] - analysis->magnitudeAvg[index];
  Follow(rise, index, slope);
  Follow(fall, index, slope);
  prevSlope = slope;
}

// Finds rises of the level; with the sign of the slope turned round, falls.
void Segmenter::Follow(Move& move, int index, float slope) {
  const float way = std::copysign(1.0f, move.opens);
  const float now = slope * way, before = prevSlope * way;
  const float opens = std::abs(move.opens);
  if (now >= opens && before < opens && !move.running) {
    move.running = true;
    move.start = index;
  }
  if (now < kCalm && before > kCalm && move.running) {
    move.running = false;
    Note(move, index, now);
  }
}

void Segmenter::Note(const Move& move, int end, float slope) {
  const auto& average = analysis->magnitudeAvg;
  const auto& level = analysis->magnitudeSmooth;
  const float way = std::copysign(1.0f, move.opens);
  const float size = std::hypot(static_cast<float>(end - move.start) * kFrameSize,
                                average[end] - average[move.start]);
  if (size <= (slope > -kCalm ? move.calmSize : kSteepSize)) return;
  int fastest = move.start;
  float most = 0;
  for (int i = move.start; i < end; ++i)
    if (const float step = (level[i + 1] - level[i]) * way; step > most) {
      most = step;
      fastest = i;
    }
  changes.push_back({fastest, average[end] * way});
}

SectionChange Segmenter::NextChange(int index) const { return NextOf(changes, index); }
SectionChange Segmenter::PrevChange(int index) const { return PreviousOf(changes, index); }
bool Segmenter::IsChange(int index) const {
  return !changes.empty() && NextChange(index).index == index;
}

}  // namespace skip
