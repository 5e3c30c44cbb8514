#pragma once

#include <string>
#include <vector>

namespace skip {

struct Column;

// What lies on a stone besides the stone.
enum class NodeType { Normal = 0, Diamond = 1, Star = 2, CheckPoint = 3, Bomb = 4, Boss = 5 };

// One row of a song's chart: when a note sounds, where it lies between left
// (line 0) and right (line 512), and what kind of stone it becomes.
struct ChartNote {
  int Line = 0;
  float StartTime = 0, EndTime = 0;  // milliseconds as read, seconds after Init
  std::string Item;                  // what lies on it
  std::string Condition;             // its name, when it has one
  std::string Action;                // a remark of its author
  int SoundEffects = 0;              // 1: a landing chimes, as on gems
  float Volume = 1;                  // of that sound
  int IsHit = 0;                     // the kind of stone, see StoneKind
  std::string Gunbolt;               // "side-count" of the decoys beside it
  float discolor = 0;                // how long the colours take to change here
  int Event = 0;
  int IsAccent = 0;
  skip::NodeType NodeType = skip::NodeType::Normal;

  // Lines 1 and 2 can ask for a tap beside the pebble, so whoever lays a road by
  // reckoning puts a stone from there at the edge.
  static constexpr int ClearOfTaps(int line) { return line == 1 || line == 2 ? 0 : line; }

  static const std::vector<Column>& Columns();
  // From the form in the file to the one that is played. A second call changes nothing.
  void Init();

 private:
  bool isInitialized = false;
};

}  // namespace skip
