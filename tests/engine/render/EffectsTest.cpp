/*
 * Runs particle systems and trails in a real scene and judges them by particle counts and by the
 * pixels a camera sees. The fixture places the camera so that world units match pixels, with the
 * origin at pixel (20, 15). Make builds an effect from JSON, Frames lets time pass, and
 * PixelAfterFrame runs one more frame before it reads the picture back. The last test checks
 * Gradient by itself.
 */
#include "engine/core/Prototype.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawingTest.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Trail.h"

namespace skip {
namespace {

class EffectsTest : public DrawingTest {
 protected:
  EffectsTest() {
    Camera& camera = Object::Create("camera").Add<Camera>();
    // At 90 degrees and a distance of 15, the view reaches 15 units up and down, so 30 units fill
    // the 30 pixels of height.
    camera.fieldOfView = 90;
    camera.object().SetLocalPosition({0, 0, -15});  // a unit is a pixel
  }

  static Object& Make(const char* json) { return Prototype::Read(json, "effect")->Instantiate(); }

  // Time moves on with each call, so two calls look at different frames; Pixel alone reads the
  // same one again.
  std::string PixelAfterFrame(int x, int y) {
    Frames(1);
    picture = renderer().ReadPixels(pictureWidth, pictureHeight);
    return Pixel(x, y);
  }
};

TEST_F(EffectsTest, ABurstIsSeenInItsFirstFrameAndEndsByItself) {
  Object& root =
      Make(R"({"name": "hit", "ParticleSystem": {"duration": 0.2, "loop": false, "rate": 0,
    "bursts": [[0, 3]], "speed": 0, "size": 10, "lifetime": 0.3, "color": "#FF0000"},
    "children": [{"name": "ring", "ParticleSystem": {"duration": 0.1, "loop": false, "rate": 0, "bursts": [[0.05, 1]], "lifetime": 0.6}}]})");
  auto& sparks = *root.Get<ParticleSystem>();
  EXPECT_EQ(PixelAfterFrame(20, 15), "FF0000");
  // A size of 10 around x = 20 ends at 25, so pixel 24 is red and pixel 26 is empty.
  EXPECT_EQ(Pixel(24, 19) + Pixel(26, 19), "FF0000000000");
  EXPECT_EQ(sparks.Count(), 3);
  // Now 21 frames have run, about 0.35 s, which is past the 0.3 s the sparks live. The ring
  // appears at 0.05 s and lives until 0.65 s.
  Frames(20);
  EXPECT_TRUE(sparks.HasStopped());
  EXPECT_FALSE(ParticlesHaveStopped(root));  // the ring is still there
  Frames(20);
  EXPECT_TRUE(ParticlesHaveStopped(root));

  root.SetActive(false);
  root.SetActive(true);  // an effect from the pool starts again
  EXPECT_EQ(PixelAfterFrame(20, 15), "FF0000");
  EXPECT_FALSE(ParticlesHaveStopped(root));
}

TEST_F(EffectsTest, PauseHoldsEverythingStopLetsTheLastOnesFly) {
  Object& root = Make(R"({"name": "mist", "ParticleSystem": {"rate": 60, "lifetime": 0.5},
    "children": [{"name": "below", "ParticleSystem": {"rate": 60, "lifetime": 0.5}}]})");
  auto &mist = *root.Get<ParticleSystem>(), &below = *root.Child(0).Get<ParticleSystem>();
  Frames(10);
  const int count = mist.Count();
  EXPECT_NEAR(count, 10, 1);
  mist.Pause(/*withBelow=*/false);
  Frames(100);
  EXPECT_EQ(mist.Count(), count);
  // A rate of 60 and a life of 0.5 s settle at 30 particles.
  EXPECT_NEAR(below.Count(), 30, 1);
  mist.Play();
  Frames(100);
  EXPECT_NEAR(mist.Count(), 30, 1);
  mist.Stop();
  // Between the two states: nothing new is emitted, but the last particles are still alive.
  EXPECT_FALSE(mist.HasStopped() || mist.IsPlaying());
  Frames(31);
  EXPECT_TRUE(mist.HasStopped() && below.HasStopped());
}

TEST_F(EffectsTest, ParticlesFlyFallAndFadeAsAuthored) {
  Object& root =
      Make(R"({"name": "drop", "ParticleSystem": {"loop": false, "rate": 0, "bursts": [[0, 1]],
    "direction": [1, 0, 0], "speed": 10, "gravity": 10, "size": 4, "lifetime": 2,
    "colorOverLife": [[0, "#FFFFFFFF"], [1, "#FF0000FF"]], "sizeOverLife": [[0, 0], [0.5, 1]]}})");
  (void)root;
  // The frame that PixelAfterFrame adds makes it 60, one full second.
  Frames(59, 1.0 / 60);
  // After a second 10 units to the right and 5 below, half red, and at its full size.
  const std::string middle = PixelAfterFrame(29, 20);
  EXPECT_EQ(middle.substr(0, 2), "FF");
  // At half its life the colour is midway between white and red, so green is near 128.
  EXPECT_NEAR(std::stoi(middle.substr(2, 2), nullptr, 16), 128, 3);
  EXPECT_EQ(Pixel(33, 20) + Pixel(26, 20) + Pixel(29, 24), "000000000000000000");
}

TEST_F(EffectsTest, ATrailGlowsWhereItsObjectHasBeen) {
  Object& runner = Make(
      R"({"name": "ball", "Trail": {"time": 0.5, "startColor": "#00FF00", "endColor": "#00FF0000",
    "startWidth": 6, "endWidth": 6}})");
  auto& trail = *runner.Get<Trail>();
  // One unit a frame, so the ball ends at x = 15, which is pixel 35.
  for (int i = 0; i <= 15; ++i) {
    runner.SetLocalX(static_cast<float>(i));
    Frames(1);
  }
  const auto green = [&](int x, int y) {
    return std::stoi(PixelAfterFrame(x, y).substr(2, 2), nullptr, 16);
  };
  // Pixel 33 lies two units behind the ball and pixel 24 eleven, so the tail is older and has
  // faded further.
  const int front = green(33, 15), tail = green(24, 15);
  EXPECT_TRUE(front > tail && tail > 20) << front << " " << tail;
  EXPECT_LT(green(33, 12), front / 2);  // soft towards its edge
  EXPECT_EQ(green(37, 15), 0);
  trail.time = 0;
  EXPECT_EQ(green(33, 15), 0);
}

TEST_F(EffectsTest, ATrailStaysSoftWhereItsWayTurnsBack) {
  Object& runner = Make(
      R"({"name": "ball", "Trail": {"time": 1, "startColor": "#00FF00C0", "endColor": "#00FF00C0",
    "startWidth": 16, "endWidth": 16}})");
  for (int i = -8; i <= 8; ++i) {
    // Runs from x = -8 to 0 and back again, climbing to y = 4 on the return, so the wide trail
    // overlaps itself at a sharp turn.
    runner.SetLocalPosition({-std::abs(i), i > 0 ? i / 2.0f : 0, 0});
    Frames(1);
  }
  picture = renderer().ReadPixels(pictureWidth, pictureHeight);
  const auto green = [&](int x, int y) { return std::stoi(Pixel(x, y).substr(2, 2), nullptr, 16); };
  int brightest = 0, steepest = 0;
  // Compares each pixel with its left and upper neighbour, hence the start at 1. A hard edge
  // anywhere would show as a big step.
  for (int y = 1; y < pictureHeight; ++y)
    for (int x = 1; x < pictureWidth; ++x) {
      brightest = std::max(brightest, green(x, y));
      for (const int beside : {green(x - 1, y), green(x, y - 1)})
        steepest = std::max(steepest, std::abs(green(x, y) - beside));
    }
  // Without this a trail that is hardly visible would pass as soft.
  EXPECT_GT(brightest, 150);
  EXPECT_LT(steepest, 60);
}

TEST_F(EffectsTest, GradientsMixBetweenTheirKeys) {
  const Gradient gradient{{{0.2f, {1, 0, 0, 1}}, {0.6f, {0, 1, 0, 1}}}, {{0, 0}, {1, 1}}};
  EXPECT_EQ(gradient.At(0.1f), (Color{1, 0, 0, 0.1f}));
  // 0.3 lies a quarter of the way from the key at 0.2 to the one at 0.6.
  EXPECT_NEAR(gradient.At(0.3f).g, 0.25f, 1e-5f);
  EXPECT_EQ(gradient.At(2), (Color{0, 1, 0, 1}));
  EXPECT_EQ(Gradient{}.At(0.5f), Color{});
}

}  // namespace
}  // namespace skip
