#include <gtest/gtest.h>

#include "engine/core/Input.h"

namespace skip {
namespace {

using Kind = InputEvent::Kind;

TEST(InputTest, AStillFingerIsReportedInEveryFrame) {
  Input input;
  input.Push({Kind::Down, 0, {10, 10}, {}});
  input.Step();
  ASSERT_EQ(input.Touches().size(), 1u);
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Began);
  EXPECT_TRUE(input.PrimaryDown());
  input.Push({Kind::Move, 0, {12, 10}, {}});
  input.Push({Kind::Move, 0, {15, 10}, {}});
  input.Step();
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Moved);
  EXPECT_EQ(input.Touches()[0].delta.x, 5);
  input.Step();
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Stationary);
  input.Push({Kind::Up, 0, {15, 10}, {}});
  input.Step();
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Ended);
  EXPECT_EQ(input.Touches()[0].phase, TouchPhase::Ended);
  input.Step();
  EXPECT_TRUE(input.Touches().empty());
}

TEST(InputTest, QuickTapsLoseNoEdge) {
  Input input;
  for (int tap = 0; tap < 2; ++tap) {
    input.Push({Kind::Down, 0, {1, 1}, {}});
    input.Push({Kind::Up, 0, {1, 1}, {}});
  }
  int downs = 0, ups = 0;
  for (int frame = 0; frame < 6; ++frame) {
    input.Step();
    downs += input.PrimaryDown();
    for (const Touch& touch : input.Touches()) ups += touch.phase == TouchPhase::Ended;
  }
  EXPECT_EQ(downs, 2);
  EXPECT_EQ(ups, 2);
}

}  // namespace
}  // namespace skip
