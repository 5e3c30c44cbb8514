/*
 * Builds a chart from handwritten times, fills its long gaps with evenly spaced stones and numbers
 * the blocks in order of time. The first call of data() composes it; later calls return the same
 * set.
 */
#include "ui/developer/BuiltInSong.h"

#include <algorithm>
#include <cmath>

namespace skip {

static BlockSet Compose() {
  BlockSet song;
  const auto add = [&song](int kind, std::initializer_list<float> times) {
    for (const float time : times) song.blocks.push_back({time, kind});
  };
  add(Block::Stone, {0.84f, 2.2f, 2.86f, 3.53f, 4.21f, 4.86f});
  add(Block::Air, {1.5f, 1.6f, 1.7f, 3.87f, 4, 5, 5.2f});
  add(Block::Ring, {8.12f});
  add(Block::Marked,
      {114.99f, 130.4f, 136.9f, 141.91f, 146.18f, 154.86f, 163.46f, 174.71f, 187.31f, 200.62f});
  add(Block::MarkedTwice, {121.019f, 168.08f});
  add(Block::Stone, {5.54f, 205.43f, 206.43f, 208.43f, 210.43f, BuiltInSong::musicTime});
  std::ranges::sort(song.blocks, {}, &Block::zTime);

  // Where nothing lies for longer than at the end, there is an even beat.
  constexpr float kLongest = 2.08f, kBeat = 0.697f;
  // The count is taken beforehand because add appends to this very list; the new stones are not
  // visited.
  for (std::size_t i = 0, count = song.blocks.size(); i + 1 < count; ++i) {
    const float from = song.blocks[i].zTime, to = song.blocks[i + 1].zTime;
    // From 5.54 to 8.12 are 2.58 seconds, 3.7 beats, rounded to 4: three stones, 0.645 seconds
    // apart.
    const float beats = to - from > kLongest ? std::round((to - from) / kBeat) : 0;
    for (float beat = 1; beat < beats; ++beat)
      add(Block::Stone, {std::lerp(from, to, beat / beats)});
  }
  std::ranges::sort(song.blocks, {}, &Block::zTime);
  for (int pos = 0; Block & block : song.blocks) block.Pos = ++pos;
  return song;
}

const BlockSet& BuiltInSong::data() {
  static const BlockSet song = Compose();
  return song;
}

}  // namespace skip
