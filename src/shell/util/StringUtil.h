#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace skip {

// Reads texts that people have written: what is no number is 0. Who has to know that
// it was none asks Numbers.h.
namespace StringUtil {

// Between commas, up to the first empty place.
std::vector<int> ParseIntList(std::string_view text);
std::vector<float> ParseFloatList(std::string_view text);

// 9999, 12.34K, 1.23M: short, for narrow places, and never more than there is.
std::string FormatNumber(int number, int limitValue = 10000);
std::string FormatNumber(std::int64_t number);  // short from 1000 on
std::string FormatNumber(float number);         // short from 10000 on
// The way back, up to trillions; fails with std::invalid_argument.
int ParseFormattedNumber(std::string_view text);
// Of 100 nanoseconds each: "05:30:10", from a whole day on "2 d 05:30:10".
std::string DeltaTimeFormat(std::int64_t ticks);

}  // namespace StringUtil

}  // namespace skip
