// What a frame costs when nothing special happens, in a scene as full as a song's.
#ifndef __SANITIZE_ADDRESS__  // which counts memory itself and makes everything slower
#include <ctime>

#include "HeapCount.h"
#include "engine/EngineFixture.h"
#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"

namespace skip {
namespace {

struct Stepper : Component {
  int steps = 0;
  void OnFrame() override { ++steps; }
};
const Registered<Stepper> registeredStepper{"SteadyFrameStepper"};

struct Waiter : Component {
  float alpha = 0;
  Sequence Blink() {
    for (;;) co_await Seconds{0.05f};
  }
};
const Registered<Waiter> registeredWaiter{"SteadyFrameWaiter"};

class SteadyFrameTest : public EngineTest {
 protected:
  SteadyFrameTest() {
    for (int i = 0; i < 5000; ++i) {
      Object& object = Object::Create("thing");
      if (i % 10 == 0) object.Add<Stepper>();
      if (i % 25 == 0) {
        Waiter& waiter = object.Add<Waiter>();
        waiter.Run(waiter.Blink());
        if (i % 50 == 0) Animate(waiter, waiter.alpha, 1.0f, 0.5f).Loop(0, true);
      }
    }
    Frames(60);
  }
};

TEST_F(SteadyFrameTest, AllocatesNothing) {
  const std::size_t before = takenFromHeap;
  Frames(120);
  EXPECT_EQ(takenFromHeap - before, 0u);
}

double ProcessorSeconds() {
  timespec time{};
  ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

TEST_F(SteadyFrameTest, TakesAtMostThreeTenthsOfAMillisecond) {
  // The best of many frames is what the code costs; the others tell of the machine.
  double best = 1;
  for (int i = 0; i < 200; ++i) {
    const double before = ProcessorSeconds();
    Frames(1);
    best = std::min(best, ProcessorSeconds() - before);
  }
  EXPECT_LE(best * 1000, 0.3);
}

}  // namespace
}  // namespace skip
#endif
