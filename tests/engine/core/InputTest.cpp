/*
 * Feeds raw finger events into Input and checks what each Step makes of them. Push only queues;
 * Step turns queued events into the touches of one frame, joining moves but keeping a press and
 * its release in separate frames. The primary finger is the one that leads, and it passes to
 * another only when that one moves.
 */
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
  // Both moves fall into one frame and add up: 2 + 3 = 5.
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
  // Four edges are queued at once for the same finger. Six frames leave room for one edge in each
  // and two to spare.
  for (int frame = 0; frame < 6; ++frame) {
    input.Step();
    downs += input.PrimaryDown();
    for (const Touch& touch : input.Touches()) ups += touch.phase == TouchPhase::Ended;
  }
  EXPECT_EQ(downs, 2);
  EXPECT_EQ(ups, 2);
}

TEST(InputTest, AFlickWithinASlowPictureIsNoTap) {
  Input input;
  input.Push({Kind::Down, 0, {0, 0}, {}});
  for (const float way : {10, 20, 30, 40}) input.Push({Kind::Move, 0, {0, way}, {}});
  input.Push({Kind::Up, 0, {0, 40}, {}});
  // The five events are spread over three frames, so the way up to 40 arrives as 10 + 20 + 10
  // instead of within the first frame.
  input.ShareAmong(3);
  for (const auto& [phase, way] :
       {std::pair{TouchPhase::Began, 10}, std::pair{TouchPhase::Moved, 20},
        std::pair{TouchPhase::Ended, 10}}) {
    input.Step();
    ASSERT_EQ(input.Touches().size(), 1u);
    EXPECT_EQ(input.Touches()[0].phase, phase);
    EXPECT_EQ(input.Touches()[0].delta.y, way);
  }
}

TEST(InputTest, TheSecondThumbTakesOverWithoutALeap) {
  Input input;
  const auto step = [&input](std::initializer_list<InputEvent> events) {
    for (const InputEvent& event : events) input.Push(event);
    input.Step();
    // -1 tells that no finger leads, as distinct from a leading finger at rest, which gives 0.
    return input.PrimaryHeld() ? input.PrimaryDelta().x : -1;
  };
  EXPECT_EQ(step({{Kind::Down, 1, {10, 0}, {}}, {Kind::Down, 2, {400, 0}, {}}}), 0);
  // Finger 1 came down first and leads: its 3 is reported, not the 5 of the other.
  EXPECT_EQ(step({{Kind::Move, 1, {13, 0}, {}}, {Kind::Move, 2, {405, 0}, {}}}), 3);
  EXPECT_EQ(step({{Kind::Up, 1, {13, 0}, {}}}), -1);
  EXPECT_EQ(step({}), -1) << "a hand that only rests there leads nothing";
  // Finger 2 leads once it moves. Its way is measured from its own last place, 407 - 405, not from
  // where finger 1 left off, and the takeover is no new press.
  EXPECT_EQ(step({{Kind::Move, 2, {407, 0}, {}}}), 2);
  EXPECT_FALSE(input.PrimaryDown());
  // One finger leaves and another lands in the same frame. That is a new press and starts at 0,
  // not with the distance between them.
  EXPECT_EQ(step({{Kind::Up, 2, {407, 0}, {}}, {Kind::Down, 1, {90, 0}, {}}}), 0);
  EXPECT_TRUE(input.PrimaryDown());
}

}  // namespace
}  // namespace skip
