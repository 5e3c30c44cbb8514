#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace skip {

// A moment as the player's calendar and clock show it, to the second.
using DateTime = std::chrono::local_seconds;

DateTime Now();

constexpr DateTime MakeDate(int year, int month, int day, int hour = 0, int minute = 0,
                            int second = 0) {
  using namespace std::chrono;
  const year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                            std::chrono::day(unsigned(day))};
  return DateTime(local_days(date)) + hours(hour) + minutes(minute) + seconds(second);
}
inline constexpr DateTime kLongAgo = MakeDate(2000, 1, 1);  // stands for "never yet"
inline constexpr DateTime kMinDate = MakeDate(1, 1, 1);

std::chrono::year_month_day CalendarDay(DateTime moment);
int DayOfYear(DateTime moment);  // from 1

// How dates are kept as text, on every machine alike: 2024-02-29 and 2024-02-29 18:30:00.
std::string ShortDateText(DateTime moment);
std::string DateTimeText(DateTime moment);
// Reads both; none for a text that is no date, such as 2023-02-29.
std::optional<DateTime> ParseDate(std::string_view text);

}  // namespace skip
