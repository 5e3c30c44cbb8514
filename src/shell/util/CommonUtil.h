#pragma once

#include <algorithm>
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

  // --- saved values
  static void SetBool(std::string_view key, bool flag) { SecurePrefs::SetInt(key, flag); }
  static bool GetBool(std::string_view key, bool otherwise) {
    return SecurePrefs::GetInt(key, otherwise) == 1;
  }

  // --- chance
  template <class T>
  static std::vector<T> ShuffleNew(std::vector<T> list) {
    const int count = static_cast<int>(list.size());
    for (int i = count - 1; i > 0; --i) std::swap(list[i], list[engine().random.Below(i + 1)]);
    return list;
  }
  // 0 to length - 1 in another order each time round; none comes twice in a row.
  static std::vector<int> GetRandomIndexArr(int length, int rounds);

 private:
  struct Times : std::map<std::string, double> {};
  static double Clock(bool ignoreTimeScale) {
    return ignoreTimeScale ? engine().clock.RealNow() : engine().clock.Now();
  }
};

}  // namespace skip
