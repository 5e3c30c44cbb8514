#pragma once

#include <deque>
#include <mutex>
#include <string>

#include "engine/core/Component.h"

namespace skip {

// The last lines of the log over whatever is on the screen, for developers.
class LogView : public Component {
 public:
  static void Show(bool shown);

  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;

 private:
  static constexpr std::size_t kLines = 14;
  int listener = 0;
  std::mutex mutex;  // lines come from every thread
  std::deque<std::string> lines;
  bool changed = false;
};

}  // namespace skip
