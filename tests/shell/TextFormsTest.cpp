/*
 * Checks that dates and numbers survive the way into text and back, and that text of another form
 * gives no value instead of a guess.
 */
#include <gtest/gtest.h>

#include "shell/TestGame.h"
#include "shell/util/DateTime.h"
#include "shell/util/Numbers.h"

namespace skip {
namespace {

TEST(DateTimeTest, ReadsBackWhatItWrites) {
  for (const DateTime moment :
       {kMinDate, MakeDate(2024, 2, 29, 23, 59, 59), MakeDate(1999, 12, 31, 7, 5, 1)}) {
    EXPECT_EQ(ParseDate(DateTimeText(moment)), moment);
    // The short form has no time of day, so it reads back as midnight.
    EXPECT_EQ(ParseDate(ShortDateText(moment)), std::chrono::floor<std::chrono::days>(moment));
  }
  EXPECT_EQ(DateTimeText(MakeDate(2024, 2, 29, 8, 5)), "2024-02-29 08:05:00");
}

TEST(DateTimeTest, RefusesWhatIsNoDate) {
  for (const char* text : {"", "2023-02-29", "2024-13-01", "0000-01-01", "2024-1-1", "24.12.2024",
                           "2024-02-29 24:00:00", "2024-02-29 08:05", "2024-02-29T08:05:00"})
    EXPECT_FALSE(ParseDate(text)) << text;
}

TEST(DateTimeTest, CountsTheDaysOfLeapYears) {
  EXPECT_EQ(DayOfYear(MakeDate(2024, 12, 31, 23)), 366);
  // 31 + 28 + 1 = 60, where a leap year would give 61.
  EXPECT_EQ(DayOfYear(MakeDate(2025, 3, 1)), 60);
}

TEST(NumbersTest, ReadsWholeNumbersAndNothingElse) {
  EXPECT_EQ(ParseInt(" -12 "), -12);
  EXPECT_EQ(ParseFloat("+0.5"), 0.5f);
  // The last one has the right form but does not fit into an int.
  for (const char* text : {"", " ", "1.5", "12a", "+-1", "99999999999"})
    EXPECT_FALSE(ParseInt(text)) << text;
  for (const char* text : {"", "nan", "inf", "1,5", "1e99"}) EXPECT_FALSE(ParseFloat(text)) << text;
  // The short text 0.1 must lead back to exactly the same float.
  EXPECT_EQ(ParseFloat(NumberText(0.1f)), 0.1f);
}

}  // namespace
}  // namespace skip
