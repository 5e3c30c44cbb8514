/*
 * Feeds a small hand-made text mesh to effects that recolour or outline it, and checks the
 * vertices that come back. Make puts an effect on a fresh object, the test sets its fields, and
 * Repaint sizes the object, runs a frame and hands the mesh to ModifyMesh. Reds then folds the
 * result into a map from place to red, so a gradient reads as a few pairs. The last test looks at
 * the material of the picture instead.
 */
#include <gmock/gmock.h>

#include "effects/gradients/Outlines.h"
#include "effects/gradients/UIGradient.h"
#include "engine/EngineFixture.h"
#include "engine/ui/Image.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::Pair;

class GradientsTest : public EngineTest {
 protected:
  // Two letters in a box of 100 by 40, and what the effect makes of them.
  template <class Effect>
  UiMesh Repaint(Effect& effect) {
    effect.object().EnsureRect().SetSize({100, 40});
    Frames(1);
    UiMesh mesh;
    mesh.Add({{-50, -20}, {0, 20}}, {0, 0}, {0.5f, 1}, {1, 1, 1, 0.5f});
    mesh.Add({{0, -20}, {50, 20}}, {0.5f, 0}, {1, 1}, {1, 1, 1, 0.5f});
    // Each letter owns four vertices in a row, so the second one's triangles are 4, 5, 6 and 4, 6,
    // 7.
    for (int i = 0; i < 2; ++i)
      for (const int corner : {0, 1, 2, 0, 2, 3})
        mesh.indices.push_back(static_cast<std::uint16_t>(4 * i + corner));
    effect.ModifyMesh(mesh);
    return mesh;
  }
  template <class Effect>
  Effect& Make() {
    return Object::Create("text").Add<Effect>();
  }
  // The red at each place: from side to side, or from bottom to top.
  static std::map<float, float> Reds(const UiMesh& mesh, int axis) {
    std::map<float, float> reds;
    // Vertices at the same place overwrite each other and the last one wins. The two letters meet
    // at 0, which is why four columns of vertices give three pairs below.
    for (const Vertex2D& vertex : mesh.vertices) reds[vertex.position[axis]] = vertex.color.r;
    return reds;
  }
};

TEST_F(GradientsTest, AGradientRunsOverTheWholeTextOrOverEachLetter) {
  auto& whole = Make<UIGradient>();  // black to white
  EXPECT_THAT(Reds(Repaint(whole), 0), ElementsAre(Pair(-50, 0), Pair(0, 0.5f), Pair(50, 1)));
  whole._gradientType = UIGradientType::Vertical;
  EXPECT_THAT(Reds(Repaint(whole), 1), ElementsAre(Pair(-20, 0), Pair(20, 1)));

  auto& letters = Make<UIQuadCornerGradient>();
  letters.m_topLeftColor = letters.m_bottomLeftColor = {0, 0, 0, 1};
  letters.m_topRightColor = letters.m_bottomRightColor = {1, 1, 1, 1};
  const UiMesh mesh = Repaint(letters);
  // Corners 1 and 2 are the right side of a letter, so the red must run 0, 1, 1, 0 and then the
  // same again.
  for (std::size_t i = 0; i < 8; ++i)
    EXPECT_EQ(mesh.vertices[i].color.r, i % 4 == 1 || i % 4 == 2) << i;
}

TEST_F(GradientsTest, TwoColoursKeepTheTextsOwnAlpha) {
  auto& effect = Make<UIGradient3>();
  effect.m_color1 = {1, 1, 1, 1};
  effect.m_color2 = {0, 0, 0, 1};
  const UiMesh mesh = Repaint(effect);
  EXPECT_THAT(Reds(mesh, 1), ElementsAre(Pair(-20, 0), Pair(20, 1)));
  for (const Vertex2D& vertex : mesh.vertices) EXPECT_EQ(vertex.color.a, 0.5f);
}

TEST_F(GradientsTest, AnOutlineLiesUnderItsLetters) {
  auto& effect = Make<BetterOutline>();
  effect.effectColor = {1, 0, 0, 0.8f};
  effect.effectDistance = {3, 3};
  const UiMesh mesh = Repaint(effect);
  // Nine layers of the two letters: 9 * 8 = 72 vertices and 9 * 12 = 108 indices.
  ASSERT_EQ(mesh.vertices.size(), 9 * 8u);
  ASSERT_EQ(mesh.indices.size(), 9 * 12u);
  EXPECT_EQ(mesh.vertices.front().color.g, 0);
  // The outline's own alpha is multiplied by that of the text: 0.8 * 0.5 = 0.4.
  EXPECT_FLOAT_EQ(mesh.vertices.front().color.a, 0.4f) << "as faint as the letters";
  EXPECT_EQ(mesh.vertices.back().color.g, 1);
  EXPECT_EQ(mesh.indices.back(), 9 * 8 - 1) << "drawn last";
}

TEST_F(GradientsTest, ADrawnOutlineGrowsAroundTheLetterNotTheLetter) {
  auto& effect = Make<OutlineEx>();
  effect.OutlineWidth = 5;
  const UiMesh mesh = Repaint(effect);
  const Vertex2D& corner = mesh.vertices[0];  // top left
  EXPECT_EQ(Vec2(corner.position), Vec2(-55, 25));
  // The letter fills the same 50 of now 60 units.
  EXPECT_NEAR(corner.extra.x, -0.1f, 1e-5f);
  // The 5 units added on each side are a tenth of the letter's 50, so its range of 0 to 1 now
  // starts at -0.1 and ends at 1.1.
  EXPECT_NEAR(mesh.vertices[1].extra.x, 1.1f, 1e-5f);
  // The letter spans only half of the texture, so a tenth of it is 0.1 * 0.5 = 0.05.
  EXPECT_NEAR(corner.uv.x, -0.05f, 1e-5f);
}

TEST_F(GradientsTest, ADrawnOutlineTakesOnAnotherColourAndWidth) {
  const Graphic& picture = Object::Create("picture").Add<Image>();
  auto& effect = picture.object().Add<OutlineEx>();
  // The second round changes an effect that has already painted once, so a material filled only
  // the first time would fail here.
  for (const auto& [color, width] : {std::pair(Color{1, 0, 0, 1}, 3), {Color{0, 0, 1, 1}, 9}}) {
    effect.OutlineColor = color;
    effect.OutlineWidth = width;
    Repaint(effect);
    EXPECT_EQ(picture.GetMaterial()->GetColor("outlineColor"), color);
    EXPECT_EQ(picture.GetMaterial()->Float("outlineWidth"), width);
  }
}

}  // namespace
}  // namespace skip
