/*
 * Checks the frame timing with invented times, so no test has to sleep. Next tells when a picture
 * is due, Steps how many game steps it takes to keep sixty a second, and FollowsDisplay which
 * refresh rates fit that beat.
 */
#include <gtest/gtest.h>

#include "engine/host/FramePacer.h"

namespace skip {
namespace {

TEST(FramePacerTest, FollowsDisplaysWhoseBeatFits) {
  for (const int rate : {59, 60, 61, 119, 120, 240})
    EXPECT_TRUE(FramePacer::FollowsDisplay(rate)) << rate;
  for (const int rate : {0, 30, 50, 75, 100, 144, 165})
    EXPECT_FALSE(FramePacer::FollowsDisplay(rate)) << rate;
}

TEST(FramePacerTest, KeepsTheBeatAfterALateFrameAndGivesUpAfterALongOne) {
  using namespace std::chrono_literals;
  FramePacer pacer;
  const auto start = FramePacer::Clock::time_point(1h);
  const auto first = pacer.Next(start, 50);
  EXPECT_EQ(first, start + 20ms);
  // Counted from the planned time and not from the late waking, so small delays do not add up.
  // After 500 ms the count begins again from now.
  EXPECT_EQ(pacer.Next(first + 3ms, 50), first + 20ms) << "the sleep was 3 ms too long";
  EXPECT_EQ(pacer.Next(first + 500ms, 50), first + 520ms) << "no rush to catch up";
}

TEST(FramePacerTest, TakesSixtyStepsASecondHoweverSlowThePicturesAre) {
  for (const int rate : {20, 30, 41, 45, 50, 60}) {
    FramePacer pacer;
    int steps = 0;
    for (int i = 0; i < 10 * rate; ++i) steps += pacer.Steps(1.0 / rate);
    // 10 * rate pictures of 1 / rate seconds last ten seconds, which makes 600 steps, give or take
    // 2 percent.
    EXPECT_NEAR(steps, 600, 12) << rate;
  }
}

// Two in one picture and none in the next would make the motion uneven.
TEST(FramePacerTest, ADisplayThatIsAsGoodAsRightHasOneStepInEachPicture) {
  for (const double rate : {59.0, 59.94, 60.0, 61.0}) {
    FramePacer pacer;
    for (int i = 0; i < 600; ++i) {
      // The pictures last 1 ms less, exactly, and 1 ms more than 1 / rate in turn, so the mean
      // stays right.
      const double late = i % 3 * 1e-3;  // the game's own work is not always as long
      EXPECT_EQ(pacer.Steps(1 / rate + late - 1e-3), 1) << rate;
    }
  }
}

}  // namespace
}  // namespace skip
