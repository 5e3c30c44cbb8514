#pragma once

#include <string_view>

#include "engine/core/Component.h"
#include "engine/core/Log.h"

namespace skip {

// Keeps the errors of the last days in files of the player's folder, one for each,
// so that somebody who writes to us can send them along.
class ExceptionLogHandler : public Component {
 public:
  bool IsHandler = true;
  bool IsQuitWhenException = false;  // for those who look for the first error

  void OnStarted() override;
  void OnDestroyed() override { Log::Forget(listener); }
  static void WriteErrorLog(std::string_view message);

 private:
  int listener = 0;
};

}  // namespace skip
