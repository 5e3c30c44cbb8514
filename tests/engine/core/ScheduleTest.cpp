/*
 * Checks the coroutines, delayed calls, timers and tweens that a component can start, and what
 * ends them. A sequence runs at once up to its first wait and is then resumed by frames, on scaled
 * game time. Hiding or destroying the owner ends its sequences unless they were started to wait,
 * while delayed calls outlast hiding but not destruction. The Bearer offers one small sequence for
 * each case and counts its steps.
 */
#include "engine/EngineFixture.h"
#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"

namespace skip {
namespace {

class Bearer : public Component {
 public:
  int steps = 0;
  Sequence CountFrames() {
    for (;;) {
      ++steps;
      co_await NextFrame{};
    }
  }
  Sequence WaitFor(float seconds) {
    co_await Seconds{seconds};
    ++steps;
  }
  // Waits for a sequence that runs on its own, whereas WithPart runs another as a piece of itself.
  // This decides what a stop or an error reaches.
  Sequence WaitForOther(SequenceHandle other) {
    co_await other;
    ++steps;
  }
  Sequence WithPart() {
    co_await WaitFor(0.1f);
    co_await Until{[] { return true; }};
    ++steps;
  }
  Sequence Failing() {
    co_await NextFrame{};
    throw std::runtime_error("test: this error is expected");
  }
  Sequence WithFailingPart() {
    co_await Failing();
    ++steps;
  }
  Sequence DestroyHost() {
    co_await NextFrame{};
    object().Destroy();
    // Counts in a variable of the test, as the members of the host cannot be read once it is
    // destroyed.
    ++*outside;
    co_await NextFrame{};
    ++*outside;
  }
  int* outside = nullptr;
};
const Registered<Bearer> registeredHost{"TestSequenceHost"};

class ScheduleTest : public EngineTest {
 protected:
  Bearer& host = Object::Create("host").Add<Bearer>();
};

TEST_F(ScheduleTest, TheFirstStepRunsInsideTheCallTheNextOneNeverInTheSameFrame) {
  host.Run(host.CountFrames());
  EXPECT_EQ(host.steps, 1);
  Frames(1);
  EXPECT_EQ(host.steps, 2);
  Frames(3);
  EXPECT_EQ(host.steps, 5);
}

TEST_F(ScheduleTest, SequencesDieWithTheObjectsActivityNotWithTheComponentsSwitch) {
  host.Run(host.CountFrames());
  // Only the component is switched off; its object stays active, so the count goes on.
  host.SetEnabled(false);
  Frames(1);
  EXPECT_EQ(host.steps, 2);
  engine().schedule->Start(host, host.WaitFor(0), Schedule::WhenHidden::Waits);
  // This ends the counting for good, but the sequence started with Waits merely rests. It adds its
  // single step after the return: 2 + 1 = 3.
  host.object().SetActive(false);
  Frames(3);
  EXPECT_EQ(host.steps, 2);
  host.object().SetActive(true);
  Frames(3);
  EXPECT_EQ(host.steps, 3) << "some only wait";
}

TEST_F(ScheduleTest, WhatWaitsForAnObjectThatWasNeverSeenGoesWithIt) {
  Object& screen = Object::Create("screen");
  // Hidden before the button exists, so the button is never active and no deactivation will come
  // to end its sequence.
  screen.SetActive(false);
  auto& button = Object::Create("button", &screen).Add<Bearer>();
  const SequenceHandle waiting =
      engine().schedule->Start(button, button.WaitFor(0), Schedule::WhenHidden::Waits);
  button.object().Destroy();
  EXPECT_FALSE(waiting.Running());
}

TEST_F(ScheduleTest, WaitsFollowTheTimeScale) {
  engine().clock.SetTimeScale(0.5f);
  host.Run(host.WaitFor(0.5f));
  // Half a second at half speed takes one full second of frames, so the wait must still last after
  // 58 and be over by 62.
  Frames(58);
  EXPECT_EQ(host.steps, 0);
  Frames(4);
  EXPECT_EQ(host.steps, 1);
}

TEST_F(ScheduleTest, StoppingASequenceLeavesTheOneItWaitsFor) {
  const SequenceHandle inner = host.Run(host.WaitFor(0.1f));
  SequenceHandle outer = host.Run(host.WaitForOther(inner));
  outer.Stop();
  EXPECT_TRUE(inner.Running());
  Frames(10);
  // Only the inner sequence counted its step. The outer one was stopped before it could.
  EXPECT_EQ(host.steps, 1);
  const SequenceHandle waiting = host.Run(host.WaitForOther(host.Run(host.WaitFor(0))));
  Frames(1);
  EXPECT_FALSE(waiting.Running()) << "goes on in the frame in which the other ended";
}

TEST_F(ScheduleTest, PartsRunInsideAndPassTheirErrorsOn) {
  host.Run(host.WithPart());
  Frames(10);
  // One step comes from the part and one from the sequence around it.
  EXPECT_EQ(host.steps, 2);
  const SequenceHandle failing = host.Run(host.WithFailingPart());
  Frames(3);
  EXPECT_FALSE(failing.Running());
  // The error surfaces where the part is awaited, so the step after that is never reached.
  EXPECT_EQ(host.steps, 2);
}

TEST_F(ScheduleTest, AStepThatDestroysItsHostRunsOnToItsNextWait) {
  int outside = 0;
  host.outside = &outside;
  host.Run(host.DestroyHost());
  Frames(5);
  // The step that destroyed the host still ran to its next wait and counted once; what follows
  // that wait never runs.
  EXPECT_EQ(outside, 1);
}

TEST_F(ScheduleTest, DelayedCallsWaitAtLeastAFrameAndDieWithTheirOwner) {
  int calls = 0;
  host.In(0, [&] { ++calls; });
  EXPECT_EQ(calls, 0);
  Frames(1);
  EXPECT_EQ(calls, 1);
  host.object().SetActive(false);
  host.In(0.05f, [&] { ++calls; });
  Frames(5);
  EXPECT_EQ(calls, 2) << "a hidden owner still gets its calls";
  host.In(0.05f, [&] { ++calls; });
  host.object().Destroy();
  Frames(5);
  EXPECT_EQ(calls, 2);
}

TEST_F(ScheduleTest, ATimerMakesUpWhatALongFrameMissed) {
  int calls = 0;
  host.Every(0, 0.1f, [&] { ++calls; });
  EXPECT_EQ(calls, 1);
  // The first call came at once. 0.55 seconds hold five more intervals of 0.1, which makes six.
  Frames(1, 0.55);
  EXPECT_EQ(calls, 6);
  int limited = 0;
  // The last argument limits the calls. Two timers with two calls each make 4, although the long
  // frame would have room for more.
  for (const float delay : {0.0f, 0.1f})
    host.Every(
        delay, 0.1f, [&] { ++limited; }, 2);
  Frames(1, 0.9);
  EXPECT_EQ(limited, 4);
}

TEST_F(ScheduleTest, ATweenReadsItsStartWhenItBeginsAndEndsExactly) {
  Object& object = host.object();
  ScaleTo(object, 2, 0.1f);
  // Begins when the first one has reached 2 and adds 4, which gives 6. Had it read its start here,
  // where the scale is still 1, the result would be 5.
  ScaleTo(object, 4, 0.1f).Delay(0.1f).Relative();
  Frames(20);
  EXPECT_EQ(object.LocalScale().x, 6);
  ScaleTo(object, 1, 0);
  EXPECT_EQ(object.LocalScale().x, 1) << "no length: there at once";
}

TEST_F(ScheduleTest, AKilledTweenOwesItsCleanUp) {
  int killed = 0, completed = 0;
  float value = 0;
  // The animated value lives outside the host, so it can still be read after the host is gone and
  // shows that nothing writes to it.
  Animate(host, value, 1, 0.2f).OnKill([&] { ++killed; }).OnComplete([&] { ++completed; });
  Frames(3);
  const float before = value;
  host.object().Destroy();
  Frames(20);
  EXPECT_EQ(value, before);
  EXPECT_EQ(killed, 1);
  EXPECT_EQ(completed, 0);
}

TEST_F(ScheduleTest, AGroupRunsOnOneTimeLine) {
  std::string order;
  float a = 0, b = 0;
  TweenGroup group(host);
  // Each entry ends in 1 only if its value had already reached the end when the callback ran.
  group.Append(Animate(host, a, 1, 0.1f)).Call([&] { order += "a" + std::to_string(a >= 1); });
  group.Pause(0.1f).Append(Animate(host, b, 1, 0.1f)).OnComplete([&] {
    order += " b" + std::to_string(b >= 1);
  });
  // On the time line a runs to 0.1, the pause to 0.2 and b to 0.3. Eight frames end before b
  // begins.
  Frames(8);
  EXPECT_EQ(b, 0);
  Frames(15);
  EXPECT_EQ(order, "a1 b1");
  EXPECT_FALSE(group.Running());
}

}  // namespace
}  // namespace skip
