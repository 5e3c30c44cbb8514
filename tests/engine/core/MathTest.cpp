/*
 * Checks the rounding of floats to int at its edges, and that random directions have length 1 and
 * favour no quarter of the circle.
 */
#include <gmock/gmock.h>

#include <limits>

#include "engine/core/Random.h"

namespace skip {
namespace {

// Halves go to the even neighbour in the nearest case: 2.5 gives 2 and 3.5 gives 4. Values beyond
// int stop at its maximum, and infinity gives 0.
TEST(MathTest, RoundsEachWayToWholeNumbers) {
  constexpr int most = std::numeric_limits<int>::max();
  struct {
    float value;
    int ceil, floor, nearest;
  } const cases[] = {{2, 2, 2, 2},
                     {2.5f, 3, 2, 2},
                     {3.5f, 4, 3, 4},
                     {-2.5f, -2, -3, -2},
                     {1e12f, most, most, most},
                     {std::numeric_limits<float>::infinity(), 0, 0, 0}};
  for (const auto& [value, ceil, floor, nearest] : cases) {
    EXPECT_EQ(CeilToInt(value), ceil) << value;
    EXPECT_EQ(FloorToInt(value), floor) << value;
    EXPECT_EQ(RoundToInt(value), nearest) << value;
  }
}

TEST(RandomTest, PointsAllAround) {
  Random random(1);
  constexpr int count = 4000;
  int quarters[2][2] = {};
  for (int i = 0; i < count; ++i) {
    const Vec2 way = RandomUnitVector2(random);
    ASSERT_NEAR(glm::length(way), 1, 1e-5f);
    // The signs of x and y choose the quarter. Each should get 1000 of the 4000 points, give or
    // take 200.
    ++quarters[way.x > 0][way.y > 0];
  }
  for (const auto& half : quarters)
    for (const int quarter : half) EXPECT_NEAR(quarter, count / 4, count / 20);
}

}  // namespace
}  // namespace skip
