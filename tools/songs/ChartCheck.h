#pragma once

#include <string>

#include "Chart.h"
#include "SourceText.h"

namespace skip::songs {

// Whether a chart can be played with one hand and means to the game what its
// author meant. A broken rule is a fault at the line of the song that the stone
// comes from.
class ChartCheck {
 public:
  ChartCheck(std::string source, const Chart& chart, Faults& faults)
      : source(std::move(source)), chart(chart), faults(faults) {}

  // `length` is that of the recording, in seconds.
  void Run(double length, bool hard) const;

 private:
  void CheckTimes(double length) const;
  void CheckStars() const;
  void CheckHand(bool hard) const;
  void CheckEye() const;
  void CheckKinds() const;
  void CheckLong(size_t head) const;
  void CheckSpecials() const;
  void Fail(const ChartRow& row, const std::string& reason) const;

  std::string source;
  const Chart& chart;
  Faults& faults;
};

}  // namespace skip::songs
