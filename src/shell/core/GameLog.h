/*
 * Offers each kind of line in two forms, finished text and a format with values. Both end in
 * Write, which checks the level, but the second passes through WriteFormat, which checks it before
 * the text is put together.
 */
#pragma once

#include "shell/util/Format.h"

namespace skip {

// The numbers are compared with the level, so their order decides what is heard.
enum class EDebugLevel { Debug = 1, Info = 2, Warn = 3, Error = 4, Exception = 5 };

// The game's own lines in the log. Those below the level are not even put
// together: GameLog::Debug("{0} tables to go", count).
class GameLog {
 public:
  // From 0 (everything) to 5 (nothing).
  static void SetDebugLevel(int level);
  static int DebugLevel();

  static void Debug(std::string_view message) { Write(EDebugLevel::Debug, message); }
  static void Info(std::string_view message) { Write(EDebugLevel::Info, message); }
  static void Warn(std::string_view message) { Write(EDebugLevel::Warn, message); }
  static void Error(std::string_view message) { Write(EDebugLevel::Error, message); }

  // Takes at least one value, so a lone text goes to the overload above and is never read as a
  // format.
  template <class Value, class... Values>
  static void Debug(std::string_view format, const Value& value, const Values&... more) {
    WriteFormat(EDebugLevel::Debug, format, value, more...);
  }
  template <class Value, class... Values>
  static void Info(std::string_view format, const Value& value, const Values&... more) {
    WriteFormat(EDebugLevel::Info, format, value, more...);
  }
  template <class Value, class... Values>
  static void Warn(std::string_view format, const Value& value, const Values&... more) {
    WriteFormat(EDebugLevel::Warn, format, value, more...);
  }
  template <class Value, class... Values>
  static void Error(std::string_view format, const Value& value, const Values&... more) {
    WriteFormat(EDebugLevel::Error, format, value, more...);
  }

 private:
  // At level 3, Warn passes because 3 <= 3, and Info does not because 3 <= 2 is false.
  static bool IsHeard(EDebugLevel level) { return DebugLevel() <= static_cast<int>(level); }
  static void Write(EDebugLevel level, std::string_view message);
  template <class... Values>
  static void WriteFormat(EDebugLevel level, std::string_view format, const Values&... values) {
    // Spares only the formatting: the caller has worked out the values by then.
    if (IsHeard(level)) Write(level, FormatText(format, values...));
  }
};

}  // namespace skip
