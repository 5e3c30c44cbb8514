#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace skip {

// Reads texts that people have written: what is no number is 0. Who has to know that
// it was none asks Numbers.h.
namespace StringUtil {

int ParseInt(std::string_view text);
float ParseFloat(std::string_view text);
bool ParseBool(std::string_view text);  // a number other than 0
// Between commas, up to the first empty place.
std::vector<int> ParseIntList(std::string_view text);
std::vector<float> ParseFloatList(std::string_view text);

// 9999, 12.35K, 1.23M: short, for narrow places.
std::string FormatNumber(std::int64_t number, std::int64_t limit = 10000);
// The way back; fails with std::invalid_argument.
int ParseFormattedNumber(std::string_view text);
// Of 100 nanoseconds each: "05:30:10", from a whole day on "2 d 05:30:10".
std::string DeltaTimeFormat(std::int64_t ticks);

}  // namespace StringUtil

}  // namespace skip
