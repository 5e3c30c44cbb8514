#include <gmock/gmock.h>

#include "shell/TestGame.h"
#include "shell/util/CommonUtil.h"
#include "shell/util/StringUtil.h"
#include "shell/util/VectorUtil.h"

namespace skip {
namespace {

using testing::ElementsAre;

TEST(MathUtilTest, WrapsAndWrites) {
  using namespace MathUtil;
  EXPECT_THAT((std::vector{Mod(7, 3), Mod(-7, 3), Mod(-6, 3), Mod(4, 0)}), ElementsAre(1, 2, 0, 0));
  EXPECT_EQ(Clamp(15, 10, 0), 10);
  EXPECT_TRUE(IsBetween(5, 10, 1));
  EXPECT_THAT((std::vector{ClampAngle180(-190), ClampAngle180(540), ClampAngle180(-540),
                           ClampAngle180(std::numeric_limits<float>::infinity())}),
              ElementsAre(170, 180, -180, 0));
  EXPECT_THAT(
      (std::vector{ToD2(7), ToMinute(3725), ToHour(90000), ToNO(2), ToNO(22), ToPercent(0.125f)}),
      ElementsAre("07", "02:05", "25:00:00", "2nd", "22th", "12%"));
}

TEST(VectorUtilTest, KnowsAngles) {
  using namespace VectorUtil;
  EXPECT_FLOAT_EQ(Angle(Vec2(1, 0), Vec2(0)), 90);
  EXPECT_FLOAT_EQ(Angle(Vec3(1, 0, 0), Vec3(-1, 0, 0)), 180);
  EXPECT_NEAR(SignedAngle({-1, 0.001f}, {-1, -0.001f}), -2 * kPi, 0.01f);
}

TEST(StringUtilTest, ReadsWhatPeopleWriteAndWritesShortNumbers) {
  using namespace StringUtil;
  EXPECT_THAT(ParseIntList("1,x,3,,5"), ElementsAre(1, 0, 3));
  for (const auto& [number, text] : {std::pair{9999, "9999"},
                                     {10000, "10K"},
                                     {10050, "10.05K"},
                                     {12300, "12.3K"},
                                     {999999, "999.99K"},
                                     {1234567, "1.23M"}})
    EXPECT_EQ(FormatNumber(number), text);
  EXPECT_EQ(FormatNumber(std::int64_t{5000}), "5K");
  EXPECT_EQ(ParseFormattedNumber("1.5k"), 1500);
  EXPECT_THROW(ParseFormattedNumber("many"), std::invalid_argument);
  EXPECT_EQ(DeltaTimeFormat(864'000'000'000), "1 d 00:00:00");
}

TEST(CommonUtilTest, WatchesTheTimeAndShuffles) {
  TestGame game;
  EXPECT_TRUE(CommonUtil::CheckTime("key", 5));
  CommonUtil::RecordTime("key");
  for (const bool passed : {false, true}) {
    for (int i = 0; i < 6; ++i) game.Frame(0.5);
    EXPECT_EQ(CommonUtil::CheckTime("key", 5), passed);
  }

  const std::vector<int> places = CommonUtil::GetRandomIndexArr(3, 20);
  EXPECT_EQ(places.size(), 60u);
  EXPECT_EQ(std::ranges::adjacent_find(places), places.end());
  EXPECT_THAT(CommonUtil::ShuffleNew(std::vector{1, 2, 3, 4}),
              testing::UnorderedElementsAre(1, 2, 3, 4));
  EXPECT_EQ(CommonUtil::JoinList(std::vector<std::string>{"", "a", ""}, ','), ",a,");
}

}  // namespace
}  // namespace skip
