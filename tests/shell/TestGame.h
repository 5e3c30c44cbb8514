#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/TemporaryFolder.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/host/TestDevice.h"
#include "shell/core/GameLog.h"
#include "shell/util/DateTime.h"

namespace skip {

using Packaged = std::map<std::string, std::string>;  // file to content

// An engine over a fresh folder, at noon of 15 March 2024 unless told
// otherwise. Restart ends it as the window's close button does and starts the
// next one over the same folder; Kill is what a crash does: only what finished
// frames have written is left.
class TestGame {
 public:
  explicit TestGame(const Packaged& packaged = {}) {
    for (const auto& [name, text] : packaged) Files::WritePath(folder / "package/" + name, text);
    listener = Log::Listen([this](LogKind kind, std::string_view text) {
      if (kind == LogKind::Error) errors.emplace_back(text);
    });
    Start();
  }
  ~TestGame() { Log::Forget(listener); }

  void Frame(double seconds = 1.0 / 60) { engine->Frame(seconds); }
  void Restart() {
    engine.reset();
    Start();
  }
  void Kill() {
    const std::string copy = folder / "after-the-crash";
    std::filesystem::copy(folder / data, copy);
    engine.reset();
    std::filesystem::remove_all(folder / data);
    std::filesystem::rename(copy, folder / data);
    Start();
  }
  // Starts again where a file stands in the place of the player's folder.
  void BlockFolder() {
    engine.reset();
    std::filesystem::remove_all(folder / data);
    Files::WritePath(folder / data, "");
    Start();
  }
  void SetTime(DateTime local) {
    utc = WallTime(local.time_since_epoch() - offset);
    engine->Frame(0, utc);
  }

  TemporaryFolder folder;
  std::unique_ptr<Engine> engine;
  std::vector<std::string> errors;  // lines of the log
  std::chrono::seconds offset{0};   // of the local time, from the next start on

 private:
  void Start() {
    EngineSetup setup;
    setup.packageFolder = folder / "package";
    setup.dataFolder = folder / data;
    setup.wallTime = utc;
    const auto device = std::make_shared<TestDevice>();
    device->localOffset = offset;
    setup.device = device;
    engine = std::make_unique<Engine>(setup);
    GameLog::SetDebugLevel(static_cast<int>(EDebugLevel::Warn));
  }
  const std::string data = "player";
  WallTime utc{MakeDate(2024, 3, 15, 12).time_since_epoch()};
  int listener = 0;
};

}  // namespace skip
