#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Engine.h"
#include "shell/prefs/SecurePrefs.h"
#include "shell/util/Format.h"

namespace skip {

// What several rooms would otherwise each write for themselves.
class CommonUtil {
 public:
  // Join("a", 3) is "a3"
  template <class... Parts>
  static std::string Join(const Parts&... parts) {
    return (std::string() + ... + TextOf(parts));
  }
  template <class T>
  static std::string JoinList(const std::vector<T>& list, char between) {
    std::string text;
    for (const T& item : list) text += TextOf(item) + between;
    if (!text.empty()) text.pop_back();
    return text;
  }

  // --- not too often: each key remembers when it was last, in scaled or in real time
  static void RecordTime(const std::string& key, bool ignoreTimeScale = false);
  static bool CheckTime(const std::string& key, float seconds, bool ignoreTimeScale = false);
  // Both at once: acts, and records it, when more time than that has passed. Without `reset`
  // the next time is counted from whole multiples of it.
  static bool DoActWithTimeInterCheck(const std::string& key, const std::function<void()>& act,
                                      float seconds, bool reset = true,
                                      bool ignoreTimeScale = false);
  static bool CheckTimeInterval(const std::string& key, float seconds, bool reset = true,
                                bool ignoreTimeScale = false) {
    return DoActWithTimeInterCheck(key, {}, seconds, reset, ignoreTimeScale);
  }

  // --- saved values
  static void SetBool(std::string_view key, bool flag) { SecurePrefs::SetInt(key, flag); }
  static bool GetBool(std::string_view key, bool otherwise) {
    return SecurePrefs::GetInt(key, otherwise) == 1;
  }
  static void SetBoolArr(std::string_view key, const std::vector<bool>& flags);  // "1,0,1"
  template <class T>
  static void SetList(std::string_view key, const std::vector<T>& list) {
    SecurePrefs::SetString(key, JoinList(list, ','));
  }

  // --- chance
  template <class T>
  static std::vector<T> ShuffleNew(std::vector<T> list) {
    const int count = static_cast<int>(list.size());
    for (int i = count - 1; i > 0; --i) std::swap(list[i], list[engine().random.Below(i + 1)]);
    return list;
  }
  // So many of them, in any order; all, where there are fewer.
  template <class T>
  static std::vector<T> GetRandomArr(std::vector<T> list, int count) {
    list = ShuffleNew(std::move(list));
    list.resize(std::min(list.size(), static_cast<std::size_t>(std::max(count, 0))));
    return list;
  }
  // 0 to length - 1 in another order each time round; none comes twice in a row.
  static std::vector<int> GetRandomIndexArr(int length, int rounds);

  // --- the machine, by its memory
  enum PhoneLevel { _2G = 2, _3G = 3, _4G = 4, _6G = 6 };
  static PhoneLevel GetPhoneLevel();

 private:
  struct Times : std::map<std::string, double> {};
  static double Clock(bool ignoreTimeScale) {
    return ignoreTimeScale ? engine().clock.RealNow() : engine().clock.Now();
  }
};

}  // namespace skip
