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

// Plays `seconds` of the score. The orchestra's files may include each other by
// name. What Csound complains about is a std::runtime_error with its words.
Performance Perform(const std::string& orchestraFile, const std::string& definitions,
                    const std::string& score, double seconds);

}  // namespace skip::songs
