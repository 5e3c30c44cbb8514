#include "shell/util/CommonUtil.h"

#include <cmath>
#include <numeric>

#include "engine/host/Device.h"

namespace skip {

void CommonUtil::RecordTime(const std::string& key, bool ignoreTimeScale) {
  engine().Own<Times>()[key] = Clock(ignoreTimeScale);
}

bool CommonUtil::CheckTime(const std::string& key, float seconds, bool ignoreTimeScale) {
  const Times& times = engine().Own<Times>();
  const auto last = times.find(key);
  return last == times.end() || Clock(ignoreTimeScale) - last->second >= seconds;
}

bool CommonUtil::DoActWithTimeInterCheck(const std::string& key, const std::function<void()>& act,
                                         float seconds, bool reset, bool ignoreTimeScale) {
  const double now = Clock(ignoreTimeScale);
  const auto [last, first] = engine().Own<Times>().try_emplace(key, now);
  if (!first && now - last->second <= seconds) return false;
  if (!first) last->second = reset ? now : (std::floor(now / seconds) + 1) * seconds;
  if (act) act();
  return true;
}

void CommonUtil::SetBoolArr(std::string_view key, const std::vector<bool>& flags) {
  SetList(key, std::vector<int>(flags.begin(), flags.end()));
}

CommonUtil::PhoneLevel CommonUtil::GetPhoneLevel() {
  const int megabytes = engine().device->MemoryMb();
  return megabytes > 4500 ? _6G : megabytes > 3500 ? _4G : megabytes > 2500 ? _3G : _2G;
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
