#include "shell/util/StringUtil.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/Text.h"
#include "shell/util/MathUtil.h"
#include "shell/util/Numbers.h"

namespace skip::StringUtil {
namespace {

constexpr std::string_view kUnits = " KMBTQ";  // a thousand times the one before

template <class T>
std::vector<T> List(std::string_view text, std::optional<T> (*read)(std::string_view)) {
  std::vector<T> list;
  for (const std::string_view part : Split(text, ",")) {
    if (part.empty()) break;
    list.push_back(read(part).value_or(0));
  }
  return list;
}

}  // namespace

std::vector<int> ParseIntList(std::string_view text) { return List(text, ParseInt); }
std::vector<float> ParseFloatList(std::string_view text) { return List(text, ParseFloat); }

std::string FormatNumber(int number, int limitValue) {
  return number < limitValue ? std::to_string(number) : FormatNumber(std::int64_t{number});
}
std::string FormatNumber(std::int64_t number) {
  std::size_t unit = 0;
  std::int64_t rest = 0;
  for (; number >= 1000 && unit + 1 < kUnits.size(); ++unit) {
    rest = number % 1000;
    number /= 1000;
  }
  std::string text = std::to_string(number);
  if (rest >= 10) text += '.' + MathUtil::ToD2(static_cast<int>(rest / 10));
  if (rest >= 10 && text.ends_with('0')) text.pop_back();
  return unit == 0 ? text : text + kUnits[unit];
}

std::string FormatNumber(float number) {
  constexpr float kMost = 9e18f;  // what an integer holds
  if (!(number >= 10000)) return NumberText(number);
  return FormatNumber(static_cast<std::int64_t>(std::min(number, kMost)));
}

int ParseFormattedNumber(std::string_view text) {
  text = text.substr(0, text.find_last_not_of(' ') + 1);
  const std::size_t end = text.find_last_of("0123456789") + 1;
  const std::string unit = LowerCase(text.substr(end));
  const auto number = ParseDouble(text.substr(0, end));
  const std::size_t place = unit.empty() ? 0 : LowerCase(kUnits.substr(0, 5)).find(unit);
  if (!number || unit.size() > 1 || place == std::string::npos)
    throw std::invalid_argument("\"" + std::string(text) + "\" is no number");
  return ToInt(*number * std::pow(1000.0, place));
}

std::string DeltaTimeFormat(std::int64_t ticks) {
  const std::int64_t seconds = ticks / 10'000'000, days = seconds / 86400;
  const std::string clock = MathUtil::ToHour(static_cast<int>(seconds % 86400));
  return days < 1 ? clock : std::to_string(days) + " d " + clock;
}

}  // namespace skip::StringUtil
