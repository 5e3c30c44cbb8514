#pragma once

#include <gtest/gtest.h>

#include <memory>

#include "engine/TemporaryFolder.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"

namespace skip {

// An engine without window and sound, in virtual time.
class EngineTest : public testing::Test {
 protected:
  EngineTest() { Restart(); }

  void Restart() {
    running.reset();
    EngineSetup setup;
    setup.packageFolder = package.path;
    setup.dataFolder = data.path;
    setup.virtualTime = true;
    running = std::make_unique<Engine>(setup);
  }
  void Frames(int count, double elapsed = 1.0 / 60) {
    for (int i = 0; i < count; ++i) running->Frame(elapsed);
  }

  TemporaryFolder package, data;
  std::unique_ptr<Engine> running;
};

}  // namespace skip
