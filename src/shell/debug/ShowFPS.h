#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"

namespace skip {

// Counts frames. While the developer wants to see it, the rate goes to the
// screen twice a second, and rates that are too low go to the log.
class ShowFPS : public Component {
 public:
  static constexpr double f_UpdateInterval = 0.5;  // seconds

  float Rate() const { return rate; }
  std::function<void(const std::string& rate)> show;  // set by the widget that shows it
  // Seconds into the song, below 0 when none runs; set by whoever plays it.
  std::function<float()> songTime;

  void OnStarted() override;
  void OnFrame() override;

 private:
  double intervalStart = 0;
  int frames = 0;
  float rate = 0;
};

}  // namespace skip
