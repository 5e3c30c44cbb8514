#pragma once

#include <string>
#include <vector>

#include "SourceText.h"

namespace skip::songs {

// One word of a written bar with its time, in quarter notes.
struct Cell {
  double at;
  double length;
  std::string word;
  int line;
};

// Music written in bars, the way every block of a song is:
//   5 6 5 3 | 2 - 1 - | [5 6] 5 . 1' | %
// The words of a bar share it evenly, words in brackets share the time of one.
// "-" holds what sounds, "." is silence, "%" plays the bar before once more. A
// line ends its last bar.
class Bars {
 public:
  Bars(const SourceText& text, double barLength) : text(text), barLength(barLength) {}

  void Add(int line, const std::vector<std::string>& words);

  double Length() const { return length; }

  std::vector<Cell> cells;

 private:
  void AddBar(int line, const std::vector<std::string>& words);
  void AddShared(int line, const std::vector<std::string>& words, size_t& next, double at,
                 double span, bool bracket);

  const SourceText& text;
  double barLength;
  double length = 0;
};

}  // namespace skip::songs
