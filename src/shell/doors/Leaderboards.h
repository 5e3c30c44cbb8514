#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "shell/core/Door.h"

namespace skip {

// How it went to show a ranking, in the numbers of the phones' services.
enum class RankingStatus {
  Valid = 1,
  InternalError = -2,
  NotAuthorized = -3,
  VersionUpdateRequired = -4,
  Timeout = -5,
  NetworkError = -20,
};

// Where a phone compares the best of all players. A desktop has no such place:
// nothing leads there while it is not available, and a report goes nowhere.
class Leaderboards {
 public:
  virtual ~Leaderboards() = default;
  virtual bool Available() { return false; }
  virtual void ReportScore(const std::string& board, std::int64_t score) {
    static_cast<void>(board), static_cast<void>(score);
  }
  // Empty: all of them. `answered` runs once.
  virtual void Show(const std::string& board, std::function<void(RankingStatus)> answered) {
    static_cast<void>(board);
    answered(RankingStatus::NetworkError);
  }
  // The best of all and who that was; nobody is told where there is none.
  virtual void AskForBest(const std::string& board,
                          std::function<void(int score, const std::string& player)> found) {
    static_cast<void>(board), static_cast<void>(found);
  }
};

inline Leaderboards& leaderboards() { return Door<Leaderboards>::Open(); }

}  // namespace skip
