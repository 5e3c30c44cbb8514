/*
 * Places models, a sprite and a particle among the controls of a canvas and checks single pixels
 * for their order, their clipping, their removal and their fading. The constructor builds a common
 * screen from a prototype and gives its two models mesh and colour. Tests draw that screen, some
 * with a second canvas above it, and read the picture back.
 */
#include "engine/core/Prototype.h"
#include "engine/core/World.h"
#include "engine/render/DrawingTest.h"
#include "engine/render/MeshRenderer.h"

namespace skip {
namespace {

class ScreenModelsTest : public DrawingTest {
 protected:
  // Blue stands behind red, though it comes later; both stick out of the list to the right.
  ScreenModelsTest() {
    Resize(108, 192);  // a pixel is ten units
    Prototype::Read(R"({"name": "Main", "anchor": "fill", "Canvas": {}, "children": [
      {"name": "list", "size": [400, 400], "RectMask": {}, "children": [
        {"name": "before", "size": [1000, 100], "Image": {"color": "#00FF00"}},
        {"name": "ball", "at": [200, 0, 0], "scale": 300, "children": [
          {"name": "red", "at": [0, 0, -1], "MeshRenderer": {}},
          {"name": "blue", "at": [0, 0, 1], "scale": 1.2, "MeshRenderer": {}}]},
        {"name": "after", "at": [100, 0], "size": [40, 40], "Image": {"color": "#FFFFFF"}}]}]})",
                    "test")
        ->Instantiate();
    const std::pair<const char*, Color> colors[] = {{"red", {1, 0, 0, 1}}, {"blue", {0, 0, 1, 1}}};
    for (const auto& [name, color] : colors) {
      auto& mesh = *running->world->Find(name)->Get<MeshRenderer>();
      mesh.mesh = renderer().meshes.Load("none");
      mesh.OwnMaterial().Set("color", color);
      mesh.OwnMaterial().blend = Blend::Opaque;
    }
  }
};

TEST_F(ScreenModelsTest, AModelStandsBetweenTheControlsAndIsCutWithThem) {
  // The second round shows that one frame leaves nothing behind that spoils the next.
  for (int twice = 0; twice < 2; ++twice) {
    Frames(1);
    picture = renderer().ReadPixels(pictureWidth, pictureHeight);
    // The list reaches 20 pixels from the middle, to column 74, so column 75 is beyond it. Blue is
    // 1.2 times as large as red and reaches higher, which is why row 79 meets blue alone.
    EXPECT_EQ(Pixel(40, 96), "00FF00");  // the control below it
    EXPECT_EQ(Pixel(63, 96), "FFFFFF");  // the one above it
    EXPECT_EQ(Pixel(70, 96), "990000");  // the nearer part
    EXPECT_EQ(Pixel(70, 79), "000099");  // the farther one around it
    EXPECT_EQ(Pixel(75, 96), "000000");  // beyond the list
    EXPECT_EQ(Pixel(75, 79), "000000");
  }
}

TEST_F(ScreenModelsTest, WhatIsDestroyedLeavesTheScreenAtOnce) {
  Object& mark = *Prototype::Read(R"({"name": "Top", "anchor": "fill", "Canvas": {"order": 1},
    "children": [{"name": "mark", "at": [0, 600, 0], "scale": 300,
      "SpriteRenderer": {"sprite": "none, so that it shows as missing"}}]})",
                                  "test")
                      ->Instantiate()
                      .Find("mark");
  const auto draw = [this] {
    // Draws without stepping the world, so nothing gets a chance to tidy up between Destroy() and
    // the next picture. The mark is 600 units, or 60 pixels, above the middle: row 96 - 60 = 36.
    renderer().DrawFrame();
    picture = renderer().ReadPixels(pictureWidth, pictureHeight);
    return Pixel(54, 36);
  };
  EXPECT_NE(draw(), "000000");
  mark.Destroy();
  EXPECT_EQ(draw(), "000000");
}

TEST_F(ScreenModelsTest, ParticlesFadeWithTheirScreen) {
  Prototype::Read(
      R"({"name": "Top", "anchor": "fill", "Canvas": {"order": 1}, "AlphaGroup": {"alpha": 0.5},
    "children": [{"name": "spark", "at": [0, 600, 0], "ParticleSystem":
      {"rate": 0, "bursts": [[0, 1]], "speed": 0, "size": 200, "lifetime": 9, "additive": true}}]})",
      "test")
      ->Instantiate();
  Frames(2);
  picture = renderer().ReadPixels(pictureWidth, pictureHeight);
  // Half of 255 rounds to 128, or 80 in hex. The one particle stands still and is added to black,
  // so its alpha alone decides the grey.
  EXPECT_EQ(Pixel(54, 36), "808080");
}

}  // namespace
}  // namespace skip
