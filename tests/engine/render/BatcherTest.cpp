/*
 * Draws quads and triangles through a Batcher into a picture of 40 by 30 pixels, then checks
 * single pixels and the number of draw calls. Positions given to the Batcher count from the bottom
 * left, while Pixel counts rows from the top. DrawFlat wraps each test's drawing in Begin and End
 * and fills picture and calls, so the expectations come after it.
 */
#include "engine/render/DrawingTest.h"

namespace skip {
namespace {

class BatcherTest : public DrawingTest {};

TEST_F(BatcherTest, PicturesStandUprightAndMixByTheirAlpha) {
  // The lowest byte is red and the highest alpha: 0xFF0000FF is opaque red.
  const std::uint32_t corners[] = {0xFF0000FF, 0xFF00FF00, 0xFFFF0000, 0xFFFFFFFF};  // r g / b w
  const auto texture = Texture::Make(2, 2, Texture::Format::Rgba8, corners, /*smooth=*/false);
  DrawFlat([&](Batcher& batcher) {
    batcher.Quads(texture.get(), Ink::Picture, Quad({{10, 10}, {30, 20}}));
    // Half-transparent black over the right half of the picture, drawn second, so it darkens what
    // lies there: 255 * 0.5 gives 7F.
    batcher.Quads(nullptr, Ink::Picture, Quad({{20, 0}, {40, 30}}, {0, 0, 0, 0.5f}));
  });
  EXPECT_EQ(Pixel(12, 12), "FF0000");  // top left
  EXPECT_EQ(Pixel(12, 18), "0000FF");  // bottom left
  EXPECT_EQ(Pixel(28, 12), "007F00");  // top right, half hidden
  EXPECT_EQ(Pixel(28, 18), "7F7F7F");
  EXPECT_EQ(Pixel(9, 12), "000000");
  EXPECT_EQ(Pixel(12, 20), "000000");
}

TEST_F(BatcherTest, CoverageTakesTheColourOfTheText) {
  const std::uint8_t glyph[] = {255, 128};
  const auto texture = Texture::Make(2, 1, Texture::Format::R8, glyph, /*smooth=*/false);
  DrawFlat([&](Batcher& batcher) {
    batcher.Quads(nullptr, Ink::Picture, Quad({{0, 0}, {40, 30}}, {0, 0, 1, 1}));
    batcher.Quads(texture.get(), Ink::Coverage, Quad({{0, 0}, {40, 30}}, {1, 1, 0, 1}));
  });
  EXPECT_EQ(Pixel(5, 5), "FFFF00");
  // A coverage of 128 / 255 mixes yellow over blue: red and green rise to 80, and blue falls to
  // 7F.
  EXPECT_EQ(Pixel(35, 5), "80807F");
}

TEST_F(BatcherTest, AFullScreenOfPicturesAndTextsTakesAFewCalls) {
  std::vector<std::shared_ptr<Texture>> pages;
  for (const std::uint32_t color :
       {0xFF0000FFu, 0xFF00FF00u, 0xFFFF0000u, 0xFF00FFFFu, 0xFFFF00FFu})
    pages.push_back(Plain(color));
  const std::uint8_t full = 255;
  const auto glyphs = Texture::Make(1, 1, Texture::Format::R8, &full);
  Material glow;  // additive light joins the others
  glow.blend = Blend::Additive;
  DrawFlat([&](Batcher& batcher) {
    for (int i = 0; i < 300; ++i) {
      const auto x = static_cast<float>(i % 40), y = static_cast<float>(i / 40);
      // The clip covers the whole picture, so switching it on and off changes no pixel and should
      // not split the batch.
      batcher.SetClip(i % 2 ? std::optional<Pane>(Pane{{{0, 0}, {40, 30}}}) : std::nullopt);
      batcher.Quads(pages[static_cast<std::size_t>(i % 5)].get(), Ink::Picture,
                    Quad({{x, y}, {x + 1, y + 1}}));
      // Every third cell also gets a white glyph ten rows higher and a red additive square on top
      // of its picture.
      if (i % 3) continue;
      batcher.Quads(glyphs.get(), Ink::Coverage, Quad({{x, y + 10}, {x + 1, y + 11}}));
      batcher.Quads(pages[0].get(), Ink::Picture, Quad({{x, y}, {x + 1, y + 1}}), &glow);
    }
  });
  // 500 quads from six textures with two kinds of ink and two blends.
  EXPECT_LE(calls, 6);
  EXPECT_EQ(Pixel(1, 29), "00FF00");
  EXPECT_EQ(Pixel(2, 29), "0000FF");
  EXPECT_EQ(Pixel(6, 29), "FFFF00");   // green and the red light over it
  EXPECT_EQ(Pixel(12, 29), "FF00FF");  // blue and the red light over it
  EXPECT_EQ(Pixel(3, 19), "FFFFFF");
}

TEST_F(BatcherTest, MoreTexturesThanOneCallHoldsStillShowTheRightOnes) {
  std::vector<std::shared_ptr<Texture>> textures;
  // The low byte is red, so each texture has its own shade: 5, 15 and so on up to 195.
  for (std::uint32_t i = 0; i < 20; ++i) textures.push_back(Plain(0xFF000000 | (i * 10 + 5)));
  DrawFlat([&](Batcher& batcher) {
    for (int i = 0; i < 20; ++i) {
      const auto x = static_cast<float>(i);
      batcher.Quads(textures[static_cast<std::size_t>(i)].get(), Ink::Picture,
                    Quad({{x, 0}, {x + 1, 30}}));
    }
  });
  EXPECT_EQ(calls, 4);
  // The red byte of pixel i in one row. Each quad is one pixel wide and as high as the picture, so
  // any row would do.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(picture[static_cast<std::size_t>(i * 4)], i * 10 + 5);
}

TEST_F(BatcherTest, AClipCutsWithoutMovingThePicture) {
  std::uint32_t steps[8];
  // Eight shades over 40 pixels are 5 pixels each: pixel 12 lies in step 2, and 2 * 30 = 60 is 3C.
  for (std::uint32_t i = 0; i < 8; ++i) steps[i] = 0xFF000000 | (i * 30);
  const auto texture = Texture::Make(8, 1, Texture::Format::Rgba8, steps, /*smooth=*/false);
  // Two triangles that share the diagonal from corner 0 to corner 2 cover the same quad.
  const std::uint16_t corners[] = {0, 1, 2, 0, 2, 3};
  const auto quad = Quad({{0, 0}, {40, 30}});
  for (const bool triangles : {false, true}) {
    DrawFlat([&](Batcher& batcher) {
      batcher.SetClip(Pane{{{12, 5}, {33, 25}}});
      if (triangles)
        batcher.Triangles(texture.get(), Ink::Picture, quad, corners);
      else
        batcher.Quads(texture.get(), Ink::Picture, quad);
      // Ends at x = 12, exactly where the clip begins, so it must leave no pixel and cost no call.
      batcher.Quads(nullptr, Ink::Picture, Quad({{0, 0}, {12, 30}}));  // wholly outside
    });
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(Pixel(11, 15), "000000");
    EXPECT_EQ(Pixel(12, 15), "3C0000");  // the third of eight steps, as without the clip
    EXPECT_EQ(Pixel(32, 15), "B40000");
    EXPECT_EQ(Pixel(33, 15), "000000");
    EXPECT_EQ(Pixel(20, 4), "000000");
    EXPECT_EQ(Pixel(20, 5), "780000");
    EXPECT_EQ(Pixel(20, 24), "780000");
    EXPECT_EQ(Pixel(20, 25), "000000");
  }
}

TEST_F(BatcherTest, APaneFadesEvenlyTowardsItsLowerAndUpperEdge) {
  DrawFlat([&](Batcher& batcher) {
    batcher.SetClip(Pane{{{0, 0}, {40, 30}}, 10, 4});
    // Reaches 20 pixels beyond the pane at both ends, so the fade has to be measured from the
    // pane's edges and not from the quad's.
    batcher.Quads(nullptr, Ink::Picture, Quad({{0, -20}, {40, 50}}));
  });
  EXPECT_EQ(Pixel(20, 29), "0D0D0D");  // a twentieth, in the middle of the lowest pixel
  // The middle of this pixel is 5.5 above the lower edge: 5.5 / 10 * 255 = 140, which is 8C.
  EXPECT_EQ(Pixel(5, 24), "8C8C8C");
  EXPECT_EQ(Pixel(35, 24), "8C8C8C");
  EXPECT_EQ(Pixel(20, 19), "FFFFFF");
  EXPECT_EQ(Pixel(20, 4), "FFFFFF");
  // Here 1.5 below the upper edge, whose fade is 4 high: 1.5 / 4 * 255 = 96, which is 60.
  EXPECT_EQ(Pixel(20, 1), "606060");
}

}  // namespace
}  // namespace skip
