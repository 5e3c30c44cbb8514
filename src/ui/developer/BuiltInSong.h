#pragma once

#include <vector>

namespace skip {

struct Block {
  // What lies there. The marked ones are stones, too.
  enum Kind { Stone = 0, Air = 1, Ring = 2, MarkedTwice = -2, Marked = -5 };
  float zTime = 0;  // second of the song
  int index = Stone;
  int Pos = 0;  // in the chart, from 1
};

struct BlockSet {
  std::vector<Block> blocks;  // in ascending time
};

// A chart that needs no file.
struct BuiltInSong {
  static constexpr float musicTime = 212;
  static const BlockSet& data();
};

}  // namespace skip
