#pragma once

#include <string_view>

#include "engine/core/Component.h"
#include "engine/core/Log.h"

namespace skip {

// Keeps the errors of a day in a file of the player's folder, so that somebody
// who writes to us can send it along.
class ExceptionLogHandler : public Component {
 public:
  bool IsHandler = true;

  void OnStarted() override;
  void OnDestroyed() override { Log::Forget(listener); }
  static void WriteErrorLog(std::string_view message);

 private:
  int listener = 0;
};

}  // namespace skip
