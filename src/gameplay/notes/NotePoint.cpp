/*
 * Reads the decoys a chart asks for and works out how many stones a screw run gets.
 */
#include "gameplay/notes/NotePoint.h"

#include <algorithm>
#include <charconv>

#include "engine/core/Math.h"
#include "gameplay/song/RunTuning.h"

namespace skip {

namespace {

constexpr int kMostSideStones = 8;
constexpr float kScrewBeat = 0.2f;  // seconds between two stones of a run

bool ReadNumber(std::string_view text, int& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be a number, so "3x" is refused.
  return error == std::errc() && end == text.data() + text.size();
}

}  // namespace

SideStones SideStones::Parse(std::string_view gunbolt) {
  const std::size_t dash = gunbolt.find('-');
  int side = 0, count = 0;
  if (dash == gunbolt.npos || !ReadNumber(gunbolt.substr(0, dash), side) ||
      !ReadNumber(gunbolt.substr(dash + 1), count))
    return {};
  // The written count is ignored here. Otherwise "0-12" gives 8 on the left, and an unknown side
  // counts as right.
  if (side == Both) return {Both, 2};
  return {side == Left ? Left : Right, std::clamp(count, 0, kMostSideStones)};
}

int NotePoint::ScrewLength() const {
  const int stones = RoundToInt((endTime - beginTime) / kScrewBeat);
  // The last bit makes the number odd: 2 s give 10 stones, then 11, unless MorgeTime asks for
  // more.
  return std::max(stones, RunTuning::Instance().MorgeTime) | 1;
}

}  // namespace skip
