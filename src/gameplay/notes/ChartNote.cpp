/*
 * Ties the column names of a chart file to the fields of a note and brings a row that was read
 * into the form that is played.
 */
#include "gameplay/notes/ChartNote.h"

#include "data/tables/TableParser.h"
#include "shell/FixedKeys.h"

namespace skip {

namespace {

skip::NodeType TypeOf(std::string_view item) {
  if (item == SharedTexts::DiamondItem) return NodeType::Diamond;
  if (item == SharedTexts::CheckPointItem) return NodeType::CheckPoint;
  if (item == SharedTexts::StarItem) return NodeType::Star;
  // An empty or unknown word is no error; the stone just carries nothing.
  return NodeType::Normal;
}

}  // namespace

const std::vector<Column>& ChartNote::Columns() {
  static const std::vector<Column> columns{
      {"Line", &ChartNote::Line},
      {"StartTime", &ChartNote::StartTime},
      {"EndTime", &ChartNote::EndTime},
      {"Item", &ChartNote::Item},
      {"Condition", &ChartNote::Condition},
      {"Action", &ChartNote::Action},
      {"SoundEffects", &ChartNote::SoundEffects},
      {"Volume", &ChartNote::Volume},
      {"IsHit", &ChartNote::IsHit},
      {"Gunbolt", &ChartNote::Gunbolt},
      {"discolor", &ChartNote::discolor},
      {"Event", &ChartNote::Event},
      {"IsAccent", &ChartNote::IsAccent},
  };
  return columns;
}

void ChartNote::Init() {
  // Without this a second call would divide the times by 1000 again.
  if (isInitialized) return;
  isInitialized = true;
  StartTime /= 1000;
  // StartTime is in seconds by now: a row with 1500 and no end gets 1.5 for both.
  EndTime = EndTime > 0 ? EndTime / 1000 : StartTime;
  NodeType = TypeOf(Item);
}

}  // namespace skip
