#pragma once

#include <string>
#include <string_view>

namespace skip {

// Small values that outlive the run. Nobody can read them in the file: a key
// is kept as its digest, a value enciphered. Every kind of value is kept as
// text, so what was written as a number can be read as text and back.
//
// A read never fails. Nothing stored: the default. A text that is no number:
// 0. An entry that cannot be deciphered: the default, with one line in the log;
// it stays until the next write.
class SecurePrefs {
 public:
  static void SetInt(std::string_view key, int value);
  static int GetInt(std::string_view key, int fallback);
  static void SetFloat(std::string_view key, float value);
  static float GetFloat(std::string_view key, float fallback);
  static void SetString(std::string_view key, std::string_view value);
  static std::string GetString(std::string_view key, std::string_view fallback);

  static bool HasKey(std::string_view key);
  static void DeleteKey(std::string_view key);
  static void DeleteAll();  // everything in the store, also what others have put there openly
  static void Save();       // waits for the disk; without it the end of the frame writes
};

}  // namespace skip
