#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "shell/core/Door.h"

namespace skip {

// Where a phone compares the best of all players. A desktop has no such place:
// nothing leads there while it is not available, and a report goes nowhere.
class Leaderboards {
 public:
  virtual ~Leaderboards() = default;
  virtual bool Available() { return false; }
  virtual void ReportScore(const std::string& board, std::int64_t score) {
    static_cast<void>(board), static_cast<void>(score);
  }
  // `answered` runs once: whether the board could be shown.
  virtual void Show(const std::string& board, std::function<void(bool shown)> answered) {
    static_cast<void>(board);
    answered(false);
  }
};

inline Leaderboards& leaderboards() { return Door<Leaderboards>::Open(); }

}  // namespace skip
