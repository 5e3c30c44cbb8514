#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "shell/prefs/SecurePrefs.h"
#include "shell/util/DateTime.h"

namespace skip {

// How a kind of value stands in the store of saved values.
template <class T>
struct SavedForm {  // whole numbers, flags and enumerations
  static T Read(std::string_view key, T fallback) {
    const int stored = SecurePrefs::GetInt(key, static_cast<int>(fallback));
    if constexpr (std::is_same_v<T, bool>)
      return stored == 1;
    else
      return static_cast<T>(stored);
  }
  static void Write(std::string_view key, T value) {
    SecurePrefs::SetInt(key, static_cast<int>(value));
  }
};
template <>
struct SavedForm<float> {
  static float Read(std::string_view key, float fallback) {
    return SecurePrefs::GetFloat(key, fallback);
  }
  static void Write(std::string_view key, float value) { SecurePrefs::SetFloat(key, value); }
};
template <>
struct SavedForm<std::string> {
  static std::string Read(std::string_view key, const std::string& fallback) {
    return SecurePrefs::GetString(key, fallback);
  }
  static void Write(std::string_view key, const std::string& value) {
    SecurePrefs::SetString(key, value);
  }
};
template <>
struct SavedForm<DateTime> {
  // A text that is no date, or one that has not come yet, reads as the default,
  // with one line in the log.
  static DateTime Read(std::string_view key, DateTime fallback);
  static void Write(std::string_view key, DateTime value);
};
struct DayForm {  // the date alone
  static DateTime Read(std::string_view key, DateTime fallback);
  static void Write(std::string_view key, DateTime value);
};

// One value that outlives the run, used like a variable of its kind:
//
//   Saved<int> TodayReviveTimes{"TodayReviveTimes", 0};
//   …
//   gameState().TodayReviveTimes += 1;
//
// A read never writes and an assignment writes at once, except where rules of
// the value's own say more: `read` turns what is stored into what is seen,
// `write` what is assigned into what is stored, or into none to leave it, and
// `written` runs after it.
template <class T, class Form = SavedForm<T>>
class Saved {
 public:
  struct Rules {
    T (*read)(T stored) = nullptr;
    std::optional<T> (*write)(T assigned) = nullptr;
    void (*written)(T assigned) = nullptr;
  };

  explicit Saved(std::string key, T fallback = {}, Rules rules = {})
      : key(std::move(key)), fallback(std::move(fallback)), rules(rules) {}
  Saved(const Saved&) = delete;

  T Get() const { return rules.read ? rules.read(Stored()) : Stored(); }
  operator T() const { return Get(); }
  T Stored() const { return Form::Read(key, fallback); }

  Saved& operator=(const T& value) {
    if (const std::optional<T> kept = rules.write ? rules.write(value) : value)
      Form::Write(key, *kept);
    if (rules.written) rules.written(value);
    return *this;
  }
  Saved& operator=(const Saved& other) { return *this = other.Get(); }
  Saved& operator+=(const T& more) { return *this = static_cast<T>(Get() + more); }
  Saved& operator-=(const T& less) { return *this = static_cast<T>(Get() - less); }

  bool operator==(std::string_view text) const requires std::is_same_v<T, std::string> {
    return Get() == text;
  }

 private:
  std::string key;
  T fallback;
  Rules rules;
};

using SavedDay = Saved<DateTime, DayForm>;

}  // namespace skip
