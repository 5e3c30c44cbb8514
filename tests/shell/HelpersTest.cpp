/*
 * Pins down the results of the maths, vector, string and common helpers, above all at their edges:
 * zero divisors, swapped bounds, bad text and repeated draws. The timing check moves the clock by
 * running frames of a TestGame.
 */
#include <gmock/gmock.h>

#include "shell/TestGame.h"
#include "shell/util/CommonUtil.h"
#include "shell/util/ParseUtil.h"
#include "shell/util/StringUtil.h"
#include "shell/util/VectorUtil.h"

namespace skip {

enum class Shore { West, East };
// ToEnum reads these names exactly as written: "east" is found, "East" throws.
template <>
inline constexpr EnumName<Shore> kEnumNames<Shore>[] = {{"west", Shore::West},
                                                        {"east", Shore::East}};

namespace {

using testing::ElementsAre;

TEST(MathUtilTest, RoundsWrapsAndWrites) {
  using namespace MathUtil;
  // The second argument is the fraction from which RoundToInt goes up, so 2.5 with 0.3 gives 3.
  // ToEven meets two ties here, 5 going down to 4 and 7 up to 8.
  EXPECT_THAT((std::vector{RoundToInt(2.75f, 0.75f), RoundToInt(2.5f, 0.3f), CeilToEven(3),
                           CeilToEven(-3), ToEven(5), ToEven(7)}),
              ElementsAre(3, 3, 4, -2, 4, 8));
  // 96 lies midway between 64 and 128 and goes up; the largest int stops at 512.
  EXPECT_THAT((std::vector{ToClosestPowerOfTwo(95), ToClosestPowerOfTwo(96),
                           ToClosestPowerOfTwo(std::numeric_limits<int>::max())}),
              ElementsAre(64, 128, 512));
  // A negative number still gives a result from 0 up, and a divisor of zero gives 0. In the last
  // case, adding the divisor to the number first would make 4,100,000,000, more than an int holds.
  EXPECT_THAT((std::vector{Mod(7, 3), Mod(-7, 3), Mod(-6, 3), Mod(4, 0),
                           Mod(2'000'000'000, 2'100'000'000)}),
              ElementsAre(1, 2, 0, 0, 2'000'000'000));
  EXPECT_EQ(Clamp(15, 10, 0), 10);
  EXPECT_TRUE(IsBetween(5, 10, 1));
  // A turn of 360 brings -190 to 170, while 180 and -180 are both kept as ends.
  EXPECT_THAT((std::vector{ClampAngle180(-190), ClampAngle180(540), ClampAngle180(-540),
                           ClampAngle180(std::numeric_limits<float>::infinity())}),
              ElementsAre(170, 180, -180, 0));
  EXPECT_THAT(
      (std::vector{ToD2(7), ToMinute(3725), ToHour(90000), ToNO(2), ToNO(22), ToPercent(0.125f)}),
      ElementsAre("07", "02:05", "25:00:00", "2nd", "22th", "12%"));
}

TEST(VectorUtilTest, KnowsAnglesAndLines) {
  using namespace VectorUtil;
  EXPECT_FLOAT_EQ(Angle(Vec2(1, 0), Vec2(0)), 90);
  EXPECT_FLOAT_EQ(Angle(Vec3(1, 0, 0), Vec3(-1, 0, 0)), 180);
  // The two directions lie at nearly pi and minus pi, and their difference isn't wrapped, so it is
  // a whole turn. It is in radians, where Angle uses degrees.
  EXPECT_NEAR(SignedAngle({-1, 0.001f}, {-1, -0.001f}), -2 * kPi, 0.01f);
  // The square of the length 5, not the length itself.
  EXPECT_FLOAT_EQ(Distance(Vec3(0), Vec3(3, 4, 0)), 25);
  EXPECT_EQ(GetVectorY(Vec3(1, 2, 3)), Vec3(0, 2, 0));
  EXPECT_FALSE(NotZero(Vec3(0.0001f)));
  EXPECT_EQ(Project(Vec2(3, 4), Vec2(2, 0)), Vec2(3, 0));
  EXPECT_EQ(Project(Vec2(3, 4), Vec2(0)), Vec2(0));
  EXPECT_EQ(Reflect(Vec2(1, -1), Vec2(0, 1)), Vec2(1, 1));
  EXPECT_EQ(ClampMagnitude(Vec2(3, 4), 5), Vec2(3, 4));
  EXPECT_EQ(ClampMagnitude(Vec2(0, 8), 2), Vec2(0, 2));
  EXPECT_EQ(ClosestPointOnLineSegment({5, 1, 0}, Vec3(0), {2, 0, 0}), Vec3(2, 0, 0));
  EXPECT_EQ(ClosestPointOnLineSegment({5, 1, 0}, Vec3(2), Vec3(2)), Vec3(2));
  EXPECT_TRUE(IsPointOnLine(Vec3(0), Vec3(0), {2, 0, 0}));
  EXPECT_FALSE(IsPointOnLine({3, 0, 0}, Vec3(0), {2, 0, 0}));
  Random random(1);
  EXPECT_FLOAT_EQ(glm::length(RandomUnitVector3(random)), 1);
}

TEST(StringUtilTest, ReadsWhatPeopleWriteAndWritesShortNumbers) {
  using namespace StringUtil;
  // An entry that isn't a number counts as 0, while an empty one ends the list, so the 5 is not
  // reached.
  EXPECT_THAT(ParseIntList("1,x,3,,5"), ElementsAre(1, 0, 3));
  EXPECT_TRUE(ParseBool("7"));
  EXPECT_FALSE(ParseBool("true"));
  // Up to 9999 a number is written in full. Digits past the second decimal are cut, not rounded,
  // so 999999 doesn't become 1000K.
  for (const auto& [number, text] : {std::pair{9999, "9999"},
                                     {10000, "10K"},
                                     {10050, "10.05K"},
                                     {12300, "12.3K"},
                                     {999999, "999.99K"},
                                     {1234567, "1.23M"}})
    EXPECT_EQ(FormatNumber(number), text);
  // A 64-bit number is shortened sooner than an int, which keeps 9999 in full.
  EXPECT_EQ(FormatNumber(std::int64_t{5000}), "5K");
  for (const auto& [number, text] : {std::pair{9999.5f, "9999.5"}, {1234567.0f, "1.23M"}})
    EXPECT_EQ(FormatNumber(number), text);
  EXPECT_EQ(ParseFormattedNumber("1.5k"), 1500);
  EXPECT_THROW(ParseFormattedNumber("many"), std::invalid_argument);
  EXPECT_EQ(ParseNOForNumber("1,234,567"), 1234567);
  EXPECT_THROW(ParseNOForNumber("1.5"), std::invalid_argument);
  EXPECT_EQ(ToEnum<Shore>("east"), Shore::East);
  EXPECT_THROW(ToEnum<Shore>("East"), std::invalid_argument);
  // One day in ticks of 100 nanoseconds.
  EXPECT_EQ(DeltaTimeFormat(864'000'000'000), "1 d 00:00:00");
}

TEST(CommonUtilTest, ActsNotTooOften) {
  TestGame game;
  const auto wait = [&](int seconds) {
    for (int i = 0; i < 2 * seconds; ++i) game.Frame(0.5);
  };
  int acted = 0;
  const auto act = [&](bool reset) {
    return CommonUtil::DoActWithTimeInterCheck(
        "key", [&] { ++acted; }, 5, reset);
  };
  EXPECT_TRUE(CommonUtil::CheckTime("key", 5));
  EXPECT_TRUE(act(true));
  wait(3);
  EXPECT_FALSE(CommonUtil::CheckTime("key", 5));
  wait(2);
  EXPECT_TRUE(CommonUtil::CheckTime("key", 5));
  EXPECT_FALSE(act(true)) << "not before more than that has passed";
  wait(1);
  // Neither the question at 5 seconds nor the act refused there starts the wait anew, or this act
  // would be refused too.
  EXPECT_TRUE(act(false));  // at 6; counted from 10
  wait(3);
  EXPECT_FALSE(CommonUtil::CheckTimeInterval("key", 5));
  EXPECT_EQ(acted, 2);
}

TEST(CommonUtilTest, DrawsJoinsAndSaves) {
  TestGame game;
  const std::vector<int> places = CommonUtil::GetRandomIndexArr(3, 20);
  EXPECT_EQ(places.size(), 60u);
  EXPECT_EQ(std::ranges::adjacent_find(places), places.end());
  EXPECT_THAT(CommonUtil::ShuffleNew(std::vector{1, 2, 3, 4}),
              testing::UnorderedElementsAre(1, 2, 3, 4));
  std::vector<int> drawn = CommonUtil::GetRandomArr(std::vector{1, 2, 3, 4}, 3);
  // Sorted so that equal values would be neighbours, as adjacent_find compares nothing else.
  std::ranges::sort(drawn);
  EXPECT_EQ(drawn.size(), 3u);
  EXPECT_EQ(std::ranges::adjacent_find(drawn), drawn.end());  // none comes twice

  EXPECT_EQ(CommonUtil::Join("a", 3, true), "a3true");
  EXPECT_EQ(CommonUtil::JoinList(std::vector<std::string>{"", "a", ""}, ','), ",a,");
  CommonUtil::SetList("places", std::vector{1, 2, 3});
  EXPECT_EQ(SecurePrefs::GetString("places", ""), "1,2,3");
  CommonUtil::SetBoolArr("lights", {true, false});
  EXPECT_EQ(SecurePrefs::GetString("lights", ""), "1,0");
}

}  // namespace
}  // namespace skip
