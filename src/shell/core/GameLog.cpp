/*
 * Holds the level of the game's log and passes lines on to the engine's log, each with a tag in
 * front. The level belongs to the engine and starts at 0, where everything is heard.
 */
#include "shell/core/GameLog.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace skip {
namespace {

struct Level {
  int value = 0;
};

}  // namespace

void GameLog::SetDebugLevel(int level) { engine().Own<Level>().value = level; }
int GameLog::DebugLevel() { return engine().Own<Level>().value; }

void GameLog::Write(EDebugLevel level, std::string_view message) {
  // Needed here as well, since lines without values come straight to Write.
  if (!IsHeard(level)) return;
  switch (level) {
    case EDebugLevel::Debug:
      return Log::Info(std::string("[DEBUG]--").append(message));
    case EDebugLevel::Info:
      return Log::Info(std::string("[INFO]--").append(message));
    case EDebugLevel::Warn:
      return Log::Warning(std::string("[WARN]--").append(message));
    case EDebugLevel::Error:
      return Log::Error(std::string("[ERROR]--").append(message));
    case EDebugLevel::Exception:
      return;
  }
}

}  // namespace skip
