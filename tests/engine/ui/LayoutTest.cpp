/*
 * Checks where layout groups put their children, how boxes grow with their content and how
 * canvases fit the window. Most tests build a box of 300 × 200 with Arrange, which lets a frame
 * pass so that the layout is done, and compare the places of its children as text. Later changes
 * take effect with the next frame, or at once through RebuildLayout.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenTest.h"
#include "engine/ui/Text.h"

namespace skip {
namespace {

// Where objects lie in their parent: "x y width height", from its top left corner.
std::string Place(const Object& object) {
  // Both boxes are measured from their own origins, and y is turned round to count downward. With
  // origins in the middle, a child of 100 × 40 at (-100, 80) in a box of 300 × 200 gives x = -100
  // - 50 + 150 = 0 and y = 100 - 80 - 20 = 0.
  const Box around = object.Parent()->GetRect()->Local(), own = object.GetRect()->Local();
  const Vec2 at(object.LocalPosition());
  char text[64];
  std::snprintf(text, sizeof text, "%g %g %g %g", at.x + own.min.x - around.min.x,
                around.max.y - at.y - own.max.y, own.Size().x, own.Size().y);
  return text;
}

class LayoutTest : public ScreenTest {
 protected:
  // Places of the children of an object with these components.
  std::vector<std::string> Arrange(const std::string& components, const std::string& children) {
    box = Show(R"({"name": "box", "size": [300, 200], )" + components + R"(, "children": [)" +
               children + "]}")
              .Find("box");
    Frames(1);
    return Places();
  }
  std::vector<std::string> Places() const {
    std::vector<std::string> places;
    for (const Object* child : box->Children())
      if (child->ActiveSelf()) places.push_back(Place(*child));
    return places;
  }
  Object* box = nullptr;
};

TEST_F(LayoutTest, GroupsPlaceTheirChildren) {
  const std::string two = R"({"size": [100, 40]}, {"size": [60, 80]})";
  // Padding goes left, bottom, right, top. In the second case the rows need 40 + 5 + 80 = 125, so
  // the first begins at 200 - 20 - 125 = 55, and its left side is at 300 - 30 - 100 = 170. Where
  // children fill the width and none stretches, the rest is shared evenly: 300 - 150 leaves 75 for
  // each, so 100 and 50 become 175 and 125.
  const struct {
    const char* components;
    std::string children;
    std::vector<std::string> places;
  } cases[] = {
      {R"("VerticalGroup": {})", two, {"0 0 100 40", "0 40 60 80"}},
      {R"("VerticalGroup": {"padding": [10, 20, 30, 40], "spacing": [0, 5], "align": "bottomRight"})",
       two,
       {"170 55 100 40", "210 100 60 80"}},
      {R"("HorizontalGroup": {"spacing": [20, 0], "align": "center"})",
       two,
       {"60 80 100 40", "180 60 60 80"}},
      {R"("HorizontalGroup": {"childWidth": "fill", "childHeight": "fill"})",
       R"({"size": [1, 1], "LayoutElement": {"width": 100}}, {"size": [1, 1], "LayoutElement": {"width": 50}})",
       {"0 0 175 200", "175 0 125 200"}},
      {R"("HorizontalGroup": {"childWidth": "fill"})",
       R"({"size": [1, 9], "LayoutElement": {"width": 100}}, {"size": [1, 9], "LayoutElement": {"stretchWidth": 1}})",
       {"0 0 100 9", "100 0 200 9"}},
      {R"("VerticalGroup": {})",
       R"({"size": [9, 9], "active": false}, {"size": [9, 9], "LayoutElement": {"ignored": true}}, {"size": [9, 9]})",
       {"145.5 95.5 9 9", "0 0 9 9"}},
      {R"("GridGroup": {"cell": [90, 50], "spacing": [10, 10]})",
       R"({"size": [1, 1]}, {"size": [1, 1]}, {"size": [1, 1]}, {"size": [1, 1]})",
       {"0 0 90 50", "100 0 90 50", "200 0 90 50", "0 60 90 50"}},
      {R"("GridGroup": {"cell": [90, 50], "rows": 2, "align": "topRight"})",
       R"({"size": [1, 1]}, {"size": [1, 1]}, {"size": [1, 1]})",
       {"120 0 90 50", "210 0 90 50", "120 50 90 50"}},
  };
  for (const auto& [components, children, places] : cases)
    EXPECT_EQ(Arrange(components, children), places) << components;
}

TEST_F(LayoutTest, ChangesAreArrangedBeforeTheNextPicture) {
  Arrange(R"("VerticalGroup": {}, "ContentFitter": {})",
          R"({"size": [9, 10]}, {"size": [9, 20]}, {"size": [9, 30]})");
  EXPECT_EQ(box->GetRect()->Height(), 60);
  box->Child(0).SetActive(false);
  Frames(1);
  EXPECT_EQ(Places(), (std::vector<std::string>{"0 0 9 20", "0 20 9 30"}));
  // The size is set before the order changes, since moving the third child to the front shifts the
  // indices. The hidden child still has an index but takes no room, so the height is 30 + 50.
  box->Child(1).GetRect()->SetSizeDelta({9, 50});
  box->Child(2).SetAsFirstSibling();
  RebuildLayout(*box);
  EXPECT_EQ(Places(), (std::vector<std::string>{"0 0 9 30", "0 30 9 50"})) << "or at once";
  EXPECT_EQ(box->GetRect()->Height(), 80);
}

TEST_F(LayoutTest, APanelGrowsWithItsText) {
  Arrange(
      R"("VerticalGroup": {"childWidth": "fill", "childHeight": "preferred"}, "ContentFitter": {})",
      R"({"name": "text", "Text": {"wrap": true, "text": "one"}})");
  auto& text = *box->Child(0).Get<Text>();
  int told = 0;
  // Counts how often the text reports a new size: once for the change, although the box and the
  // text both adapt to it.
  text.resized.Add(text, [&] { ++told; });
  const float one = box->GetRect()->Height();
  EXPECT_GT(one, 40);
  text.SetText("a text that is much too long for one line of so narrow a panel");
  Frames(1);
  EXPECT_GE(box->GetRect()->Height(), 3 * one);
  EXPECT_FLOAT_EQ(box->GetRect()->Height(), text.PreferredHeight());
  EXPECT_EQ(told, 1);
}

TEST_F(LayoutTest, AHiddenTextFindsRoomWhenItIsSeenAgain) {
  Arrange(R"("HorizontalGroup": {"childWidth": "preferred"})", R"({"Text": {"text": "Wild"}})");
  // The text changes while layout passes it by, so showing it again must be enough to have its
  // width measured anew.
  box->SetActive(false);
  auto& text = *box->Child(0).Get<Text>();
  text.SetText("Stürmisch");
  Frames(2);
  box->SetActive(true);
  Frames(1);
  EXPECT_FLOAT_EQ(box->Child(0).GetRect()->Width(), text.PreferredWidth());
}

TEST_F(LayoutTest, CanvasesFollowTheWindow) {
  Object& main = Show(R"({"name": "whole", "anchor": "fill", "inset": [10, 10, 10, 10]},
                         {"name": "corner", "anchor": "topRight", "size": [100, 50]})");
  const auto corner = [&] { return Vec2(main.Find("corner")->WorldMatrix() * Vec4(0, 0, 0, 1)); };
  EXPECT_EQ(main.Find("whole")->GetRect()->Size(), Vec2(1060, 1900));
  EXPECT_EQ(corner(), Vec2(540, 960)) << "in pixels";
  // The smaller scale wins: 540 / 1080 = 0.5 but 480 / 1920 = 0.25. The canvas is then 540 / 0.25
  // = 2160 units wide, less 10 on either side. The sizes are right without a frame in between.
  running->Resize(540, 480);
  EXPECT_EQ(main.Find("whole")->GetRect()->Size(), Vec2(2140, 1900))
      << "the whole reference stays in view";
  EXPECT_EQ(corner(), Vec2(540, 480));
}

TEST_F(LayoutTest, ARectangleWithoutAParentMeasuresAsOnACanvas) {
  // Here the width decides with 0.5, so the height is 1200 / 0.5 = 2400 units, less 100.
  running->Resize(540, 1200);
  Rect& rect = Object::Create("window").EnsureRect();
  rect.SetAnchors({0, 0}, {1, 1});
  rect.SetSizeDelta({0, -100});
  EXPECT_EQ(rect.Size(), Vec2(1080, 2300));
}

}  // namespace
}  // namespace skip
