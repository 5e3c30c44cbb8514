#include "gameplay/notes/ChartNote.h"

namespace skip {

namespace {

skip::NodeType TypeOf(std::string_view item) {
  if (item == ItemWords::Diamond) return NodeType::Diamond;
  if (item == ItemWords::CheckPoint) return NodeType::CheckPoint;
  if (item == ItemWords::Star) return NodeType::Star;
  return NodeType::Normal;
}

}  // namespace

void ChartNote::Init() {
  if (isInitialized) return;
  isInitialized = true;
  StartTime /= 1000;
  EndTime = EndTime > 0 ? EndTime / 1000 : StartTime;
  NodeType = TypeOf(Item);
}

}  // namespace skip
