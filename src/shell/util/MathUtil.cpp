#include "shell/util/MathUtil.h"

#include <array>
#include <cstdio>

namespace skip::MathUtil {

int ToClosestPowerOfTwo(int value, int max) {
  int power = 1;  // the middle between two belongs to the larger
  while (power < max && power * 3L <= value * 2L) power *= 2;
  return std::min(power, max);
}

std::string ToD2(int value) {
  if (value < 0) return "--";
  return (value < 10 ? "0" : "") + std::to_string(value);
}

std::string ToMinute(int seconds) {
  const int rest = seconds % 3600;
  return ToD2(rest / 60) + ":" + ToD2(rest % 60);
}

std::string ToHour(int seconds) { return ToD2(seconds / 3600) + ":" + ToMinute(seconds); }

std::string ToNO(int place) {
  constexpr std::array kFirst{"1st", "2nd", "3rd"};
  return IsIndexOf(place - 1, kFirst) ? kFirst[place - 1] : std::to_string(place) + "th";
}

std::string ToF2(float value) {
  std::array<char, 64> text;
  std::snprintf(text.data(), text.size(), "%.2f", value);
  return text.data();
}

std::string ToPercent(float share) { return std::to_string(skip::RoundToInt(share * 100)) + "%"; }

}  // namespace skip::MathUtil
