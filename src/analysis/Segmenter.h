#pragma once

#include <vector>

namespace skip {

struct AnalysisData;

// Where a song moves into another section: its tide rises or falls for long, or by much.
struct SectionChange {
  int index = 0;    // the frame at which it goes fastest
  float value = 0;  // how loud it is afterwards; negative when it has fallen
};

// Follows the tide of what is heard, and finds them by its slope.
class Segmenter {
 public:
  explicit Segmenter(const AnalysisData& analysis) : analysis(&analysis) {}

  void Init(std::vector<SectionChange> known);  // from another time
  void DetectChanges(int index);  // frame by frame, far enough behind that its tide is known

  const std::vector<SectionChange>& Changes() const { return changes; }
  // The first change from this frame on, and the last one before it; else the
  // outermost one, or one of value 0 where there are none.
  SectionChange NextChange(int index) const;
  SectionChange PrevChange(int index) const;
  bool IsChange(int index) const;

 private:
  struct Move {
    float opens;     // a slope
    float calmSize;  // that it needs when the tide rests after it
    bool running = false;
    int start = 0;
  };
  void Follow(Move& move, int index, float slope);
  void Note(const Move& move, int end, float slope);

  const AnalysisData* analysis;
  Move rise{0.05f, 12}, fall{-0.08f, 15};
  float prevSlope = 0;
  std::vector<SectionChange> changes;
};

}  // namespace skip
