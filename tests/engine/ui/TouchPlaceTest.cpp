/*
 * Checks what the screens tell about their controls: which ones a person can see and touch, what
 * is written on them, and where to touch an object of a given name or why that cannot be done.
 * Both tests show a few overlapping objects and ask after one frame.
 */
#include "engine/ui/ScreenTest.h"

namespace skip {
namespace {

TEST_F(ScreenTest, APersonSeesTheControlsThatCanBeTouched) {
  Show(R"(
    {"name": "card", "anchor": "top", "size": [900, 200], "Graphic": {}, "Button": {}, "children": [
      {"name": "title", "anchor": "top", "size": [500, 90], "Text": {"text": "First Light"}},
      {"name": "author", "anchor": "bottom", "size": [500, 90], "Text": {"text": "Lakeside Quartet"}},
      {"name": "play", "anchor": "right", "size": [100, 100], "Graphic": {}, "Button": {},
       "children": [{"name": "price", "Text": {"text": "300"}}]}]},
    {"name": "hidden", "active": false, "Graphic": {}, "Button": {}},
    {"name": "faint", "AlphaGroup": {"alpha": 0}, "Graphic": {}, "Button": {}},
    {"name": "veiled", "Graphic": {}, "Button": {}},
    {"name": "veil", "size": [300, 300], "Graphic": {}},
    {"name": "outside", "anchor": "bottom", "at": [0, -200], "Graphic": {}, "Button": {}})");
  Frames(1);
  const std::vector<UiControl> controls = running->ui->Controls();
  // Only the card and its play button are left. The card's box is 900 × 200 units, so 450 × 100
  // pixels from x = 45. The price belongs to the inner button and is not part of the card's text.
  ASSERT_EQ(controls.size(), 2u);
  EXPECT_EQ(controls[0].name, "card");
  EXPECT_EQ(controls[0].text, "First Light Lakeside Quartet");
  EXPECT_EQ(controls[0].box.min, Vec2(45, 860));
  EXPECT_EQ(controls[0].box.max, Vec2(495, 960));
  EXPECT_EQ(controls[1].text, "300");

  // An empty reason means that a place was found. Names match in any case or as a path, and
  // objects without a button, such as the title, have a place too.
  const struct {
    const char *name, *reason;
  } cases[] = {{"card", ""},
               {"PLAY", ""},
               {"card/play", ""},
               {"Main", ""},
               {"title", ""},
               {"other/play", "there is nothing of that name"},
               {"hidden", "hidden"},
               {"faint", "hidden"},
               {"veiled", "covered by veil"},
               {"outside", "off the screen"}};
  for (const auto& [name, reason] : cases)
    EXPECT_EQ(running->ui->FindTouchPlace(name).reason, reason) << name;
  running->input->uiEnabled = false;
  EXPECT_FALSE(running->ui->FindTouchPlace("card").found);
}

TEST_F(ScreenTest, AControlIsTouchedWhereNothingLiesOverIt) {
  Show(R"(
    {"name": "wide", "size": [800, 200], "Graphic": {}, "Button": {}},
    {"name": "popup", "size": [700, 800], "Graphic": {}})");
  Frames(1);
  // The popup covers the middle and leaves 50 units on either side, so the answer cannot simply be
  // the centre of the control.
  const TouchPlace place = running->ui->FindTouchPlace("wide");
  ASSERT_TRUE(place.found);
  EXPECT_EQ(running->ui->Touched(place.position)->Name(), "wide");
}

}  // namespace
}  // namespace skip
