#include "shell/util/DateTime.h"

#include <array>
#include <cstdio>

#include "engine/core/Engine.h"
#include "shell/util/Numbers.h"

namespace skip {

using namespace std::chrono;

DateTime Now() { return DateTime(floor<seconds>(engine().clock.Local().time_since_epoch())); }

year_month_day CalendarDay(DateTime moment) { return year_month_day(floor<days>(moment)); }

int DayOfYear(DateTime moment) {
  const local_days newYear(CalendarDay(moment).year() / January / 1);
  return static_cast<int>((floor<days>(moment) - newYear).count()) + 1;
}

std::string ShortDateText(DateTime moment) { return DateTimeText(moment).substr(0, 10); }

std::string DateTimeText(DateTime moment) {
  const year_month_day day = CalendarDay(moment);
  const hh_mm_ss time(moment - floor<days>(moment));
  std::array<char, 64> text;
  std::snprintf(text.data(), text.size(), "%04d-%02u-%02u %02d:%02d:%02d", int(day.year()),
                unsigned(day.month()), unsigned(day.day()), int(time.hours().count()),
                int(time.minutes().count()), int(time.seconds().count()));
  return text.data();
}

std::optional<DateTime> ParseDate(std::string_view text) {
  // "2024-02-29" or "2024-02-29 18:30:00": six numbers at fixed places.
  constexpr std::string_view form = "0000-00-00 00:00:00";
  if (text.size() != 10 && text.size() != form.size()) return {};
  for (std::size_t i = 0; i < text.size(); ++i)
    if (form[i] == '0' ? text[i] < '0' || text[i] > '9' : text[i] != form[i]) return {};
  const auto number = [&](std::size_t from, std::size_t count) {
    return from < text.size() ? ParseInt(text.substr(from, count)).value_or(0) : 0;
  };
  const year_month_day day{year(number(0, 4)), month(unsigned(number(5, 2))),
                           std::chrono::day(unsigned(number(8, 2)))};
  const int hour = number(11, 2), minute = number(14, 2), second = number(17, 2);
  if (!day.ok() || int(day.year()) < 1 || hour > 23 || minute > 59 || second > 59) return {};
  return DateTime(local_days(day)) + hours(hour) + minutes(minute) + seconds(second);
}

}  // namespace skip
