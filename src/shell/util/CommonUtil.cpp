#include "shell/util/CommonUtil.h"

#include <numeric>

namespace skip {

void CommonUtil::RecordTime(const std::string& key, bool ignoreTimeScale) {
  engine().Own<Times>()[key] = Clock(ignoreTimeScale);
}

bool CommonUtil::CheckTime(const std::string& key, float seconds, bool ignoreTimeScale) {
  const Times& times = engine().Own<Times>();
  const auto last = times.find(key);
  return last == times.end() || Clock(ignoreTimeScale) - last->second >= seconds;
}

std::vector<int> CommonUtil::GetRandomIndexArr(int length, int rounds) {
  std::vector<int> places;
  std::vector<int> round(length);
  std::iota(round.begin(), round.end(), 0);
  for (int i = 0; i < rounds; ++i) {
    round = ShuffleNew(round);
    if (length > 1 && !places.empty() && places.back() == round[0]) std::swap(round[0], round[1]);
    places.insert(places.end(), round.begin(), round.end());
  }
  return places;
}

}  // namespace skip
