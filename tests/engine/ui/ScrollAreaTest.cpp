/*
 * Checks a scroll area under fingers, wheel and code. The fixture shows a list with 2000 units of
 * way to go and notes the positions it reports. Tests push input and let frames pass, then compare
 * Offset, the way of the content in units, with Position, a share that is 1 at the top and 0 at
 * the bottom.
 */
#include "engine/ui/Button.h"
#include "engine/ui/ScreenTest.h"
#include "engine/ui/ScrollArea.h"

namespace skip {
namespace {

// A list 1000 units high in the middle of the window, with 3000 units of content.
class ScrollAreaTest : public ScreenTest {
 protected:
  ScrollAreaTest() {
    Object& main = Show(
        R"({"name": "list", "size": [1000, 1000], "Graphic": {}, "ScrollArea": {"content": "rows"},
      "children": [{"name": "rows", "anchor": "fillTop", "size": [0, 3000]}]})");
    area = main.Find("list")->Get<ScrollArea>();
    area->moved.Add(*area, [this](const Vec2& position) { told.push_back(position.y); });
    Frames(1);
    // Whatever the first layout reported is dropped, so that told holds only what a test causes.
    told.clear();
  }
  float Offset() const { return area->Content()->GetRect()->AnchoredPosition().y; }
  void SetLength(float length) { area->Content()->GetRect()->SetSizeDelta({0, length}); }
  void Swipe(float pixels) {
    Press({270, 480});
    // Five moves, a frame each, so that the content has a speed when the finger lets go. The first
    // only begins the drag: of 100 pixels, 80 count, which is 160 units.
    for (int i = 1; i <= 5; ++i) Move({270, 480 + pixels * static_cast<float>(i) / 5});
    Release({270, 480 + pixels});
  }
  ScrollArea* area;
  std::vector<float> told;
};

TEST_F(ScrollAreaTest, PositionsCountFromTheBottom) {
  EXPECT_FLOAT_EQ(area->Position(1), 1);
  area->SetPosition(1, 0);
  EXPECT_FLOAT_EQ(Offset(), 2000);
  EXPECT_FLOAT_EQ(area->Position(1), 0);
  // A quarter from the bottom is (1 - 0.25) × 2000 = 1500. Both positions were set within one
  // frame, so only the last is reported.
  area->SetPosition(1, 0.25f);
  EXPECT_FLOAT_EQ(Offset(), 1500);
  Frames(2);
  EXPECT_EQ(told, (std::vector<float>{0.25f})) << "code that moves it is told, too, once a frame";
  SetLength(800);
  Frames(60);
  EXPECT_EQ(Offset(), 0);
  EXPECT_EQ(area->Position(1), 0) << "exactly, with all content in view";
}

TEST_F(ScrollAreaTest, AFingerPullsItAndItGlidesOn) {
  Press({270, 480});
  Move({270, 500});
  // The first move of 20 pixels begins the drag and pulls nothing yet. The 40 after it make 80
  // units.
  Move({270, 540});
  EXPECT_FLOAT_EQ(Offset(), 80) << "two units a pixel, from where the drag began";
  Release({270, 540});
  const float speed = area->velocity.y;
  EXPECT_GT(speed, 0);
  Frames(30);
  EXPECT_GT(Offset(), 100);
  EXPECT_LT(area->velocity.y, speed);
  area->Stop();
  const float rest = Offset();
  Frames(10);
  EXPECT_EQ(Offset(), rest);
}

TEST_F(ScrollAreaTest, ATouchStopsItAndIsNoClick) {
  Object& row = *area->Content();
  row.Add<Graphic>();
  int clicks = 0;
  // The button on the rows takes the press, while drags go up to the list.
  row.Add<Button>().clicked.Add(row, [&] { ++clicks; });
  Swipe(100);
  Frames(3);
  Press({270, 480});
  Frames(1);
  const float held = Offset();
  Frames(10);
  EXPECT_EQ(Offset(), held);
  Release({270, 480});
  EXPECT_EQ(clicks, 0);
  Press({270, 480});
  Release({270, 480});
  EXPECT_EQ(clicks, 1);

  // Now the glide is left to slow down to 300 or less. The touch still stops it, but this time it
  // counts as a click as well.
  Swipe(100);
  while (area->velocity.y > 300) Frames(1);
  Press({270, 480});
  Frames(1);
  EXPECT_EQ(area->velocity.y, 0);
  Release({270, 480});
  EXPECT_EQ(clicks, 2) << "while it only creeps one hits what one sees";
}

TEST_F(ScrollAreaTest, WhereOneReadsFromTheRightARowBeginsThere) {
  for (const bool mirrored : {false, true}) {
    engine().ui->SetMirrored(mirrored);
    Object& row = Show(
        R"({"name": "row", "size": [1000, 200], "Graphic": {},
            "ScrollArea": {"content": "cells", "horizontal": true, "vertical": false},
            "children": [{"name": "cells", "anchor": "fillLeft", "size": [3000, 0]}]})");
    auto& cells = *row.Find("row")->Get<ScrollArea>();
    Frames(1);
    EXPECT_EQ(cells.Position(0), 0);
    const float before = cells.Content()->GetRect()->Pixels().min.x;
    // In pixels, and the sign turns with the reading direction. 100 pixels are 200 of 2000 units,
    // so the position is 0.1 either way. The first fifth goes into beginning the drag and comes on
    // top.
    const float way = mirrored ? 100 : -100;
    Press({270, 480});
    Move({270 + way / 5, 480});  // there the drag begins
    Move({270 + way * 6 / 5, 480});
    EXPECT_FLOAT_EQ(cells.Position(0), 0.1f);
    EXPECT_FLOAT_EQ(cells.Content()->GetRect()->Pixels().min.x, before + way);
    Release({270 + way * 6 / 5, 480});
    cells.Stop();
    const float released = cells.Content()->GetRect()->Pixels().min.x;
    // For the wheel the position holds the turn, here one step onward, worth 120 units or 60
    // pixels.
    running->input->Push({InputEvent::Kind::Wheel, 0, {-way / 100, 0}, ""});
    Frames(60);
    EXPECT_NEAR(cells.Content()->GetRect()->Pixels().min.x, released + way * 0.6f, 1);
    // Hides this row before the next one is shown in the same place.
    row.SetActive(false);
  }
}

TEST_F(ScrollAreaTest, OfTwoFingersTheOneThatStaysLeadsOn) {
  for (const int finger : {1, 2}) {
    Press({270, 480}, finger);
    Move({270, 520}, finger);
  }
  Release({270, 520}, 2);
  const float before = Offset();
  // The finger that stays moves 50 pixels from where it was, which are 100 units. The content must
  // not jump when the other is lifted.
  Move({270, 570}, 1);
  EXPECT_FLOAT_EQ(Offset(), before + 100);
}

TEST_F(ScrollAreaTest, BeyondAnEndItResistsAndSpringsBack) {
  for (const float length : {3000.0f, 500.0f}) {
    SetLength(length);
    Press({270, 480});
    Move({270, 470});
    // 200 pixels would be 400 units without resistance. The shorter content has no way to go, so
    // its position does not rise above 1 even while it is pulled.
    Move({270, 270});
    EXPECT_LT(Offset(), -100) << length;
    EXPECT_GT(Offset(), -400) << "less than the finger has moved";
    EXPECT_EQ(area->Position(1) > 1, length > 1000);
    Release({270, 270});
    Frames(90);
    EXPECT_EQ(Offset(), 0) << length;
    EXPECT_EQ(area->velocity.y, 0);
  }
}

TEST_F(ScrollAreaTest, AFastSwipeEndsExactlyAtTheEnd) {
  // Each swipe drags up to 640 units, so eight go far past the 2000 there are.
  for (int i = 0; i < 8; ++i) Swipe(400);
  Frames(240);
  EXPECT_EQ(Offset(), 2000);
  EXPECT_FLOAT_EQ(area->Position(1), 0);
}

TEST_F(ScrollAreaTest, TheWheelTurnsItWithinItsEnds) {
  // A wheel event carries no place, so a move puts the pointer over the list first. One step is
  // 120 units; five steps back would be 600 and end at 0.
  running->input->Push({InputEvent::Kind::Move, 0, {270, 480}, ""});
  running->input->Push({InputEvent::Kind::Wheel, 0, {0, -1}, ""});
  Frames(60);
  EXPECT_NEAR(Offset(), 120, 1);
  running->input->Push({InputEvent::Kind::Wheel, 0, {0, 5}, ""});
  Frames(60);
  EXPECT_EQ(Offset(), 0);
}

}  // namespace
}  // namespace skip
