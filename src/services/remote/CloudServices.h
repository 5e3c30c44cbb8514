#pragma once

#include <functional>

#include "shell/core/ComponentSingleton.h"

namespace skip {

enum class CloudServiceStatus { INIT = 0, READY = 1, FAILED = 2 };

// Starts the services outside, each once a run, and keeps what came of it. The game
// waits for none of them: without an answer all stays as it was.
class CloudServices : public ComponentSingleton<CloudServices> {
 public:
  static CloudServiceStatus Status();
  // Runs what needs them once they are ready; never, if they fail.
  static void WhenReady(std::function<void()> act);
  void OnStarted() override;

  // Where the player has come from, as attribution tells it.
  static void KeepChannel(const std::string& conversion);

 private:
  void LoadCountryInfo();
  CloudServiceStatus status = CloudServiceStatus::INIT;
};

}  // namespace skip
