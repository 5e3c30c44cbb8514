#pragma once

#include <string>
#include <vector>

#include "Recording.h"

namespace skip::songs {

// What Csound makes of an orchestra and a score.
struct Performance {
  Recording mix;
  // Only the first 0.1 s of each note that has a stone, dry: where the ear finds
  // the beginning of the note.
  std::vector<float> stones;
};

// The files of instruments that a score is played on, and what they are told
// before they are read.
struct Orchestra {
  std::vector<std::string> files;
  std::string definitions;
};

// Plays `seconds` of the score. What Csound complains about is a
// std::runtime_error with its words.
Performance Perform(const Orchestra& orchestra, const std::string& score, double seconds);

}  // namespace skip::songs
