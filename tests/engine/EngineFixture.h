#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "engine/core/Registered.h"

namespace skip {

// A folder that is gone after the test.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    std::string pattern = (std::filesystem::temp_directory_path() / "skipstone-XXXXXX").string();
    path = mkdtemp(pattern.data());
  }
  ~TemporaryFolder() { std::filesystem::remove_all(path); }
  void Write(const std::string& name, const std::string& text) const {
    const std::filesystem::path file = std::filesystem::path(path) / name;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << text;
  }
  std::string path;
};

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
