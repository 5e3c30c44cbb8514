/*
 * Sends finger events through the running engine and checks which components hear of them, and in
 * what order. Small components write what they are told into one shared list by way of Note. The
 * fixture shows a list with a button, a test touches it a frame at a time, and Heard takes the
 * notes and empties the list, so the next check starts afresh. The last test asks straight out
 * which object lies on top.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenTest.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> heard;
std::function<void(const std::string&)> onHeard;

// The name is read and the note stored before the hook runs, as the hook may destroy the component
// that is speaking.
void Note(const Component& component, const std::string& what) {
  heard.push_back(component.object().Name() + " " + what);
  if (onHeard) onHeard(heard.back());
}

class Tapped : public Component, public PressTaker, public ClickTaker {
 public:
  void OnPress(const PointerEvent&) override { Note(*this, "press"); }
  void OnRelease(const PointerEvent&) override { Note(*this, "release"); }
  void OnClick(const PointerEvent&) override { Note(*this, "click"); }
};
const Registered<Tapped> tapped{"Tapped"};

class Clicked : public Component, public ClickTaker {
 public:
  void OnClick(const PointerEvent&) override { Note(*this, "click too"); }
};
const Registered<Clicked> clicked{"Clicked"};

class Dragged : public Component, public DragTaker, public DropTaker {
 public:
  void OnBeginDrag(const PointerEvent&) override { Note(*this, "begin"); }
  void OnDrag(const PointerEvent&) override { Note(*this, "drag"); }
  void OnEndDrag(const PointerEvent&) override { Note(*this, "end"); }
  void OnDrop(const PointerEvent&) override { Note(*this, "drop"); }
};
const Registered<Dragged> dragged{"Dragged"};

// A list over the lower half of the window, with a button in its middle.
class FingersTest : public ScreenTest {
 protected:
  FingersTest() {
    // Both are globals and outlive a test. A hook left by the one before would refer to locals
    // that are gone.
    heard.clear();
    onHeard = nullptr;
    main = &Show(R"(
      {"name": "list", "anchor": [0, 0, 1, 0.5], "Graphic": {}, "Dragged": {}, "children": [
        {"name": "button", "size": [200, 200], "Tapped": {}, "Clicked": {}, "children": [
          {"name": "label", "anchor": "fill", "Graphic": {}}]}]})");
    Frames(1);
  }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }
  Object* main;
  // In pixels. The button covers 100 × 100 around its middle, beside is on the list 160 higher,
  // and above is in the upper half, where the fixture shows nothing.
  const Vec2 button{270, 240}, beside{270, 400}, above{270, 900};
};

TEST_F(FingersTest, ATapGoesUpwardToTheNearestTakerAndAllItsComponents) {
  // The touch hits the label, which takes nothing, so it goes up to the button. The list further
  // up hears nothing of a tap.
  Tap(button);
  EXPECT_THAT(Heard(),
              ElementsAre("button press", "button release", "button click", "button click too"));
}

TEST_F(FingersTest, TheSecondHalfOfADoubleTapIsNotForWhatComesInSight) {
  Object& popup = Show(R"({"name": "popup", "anchor": "fill", "Graphic": {}, "Tapped": {}})");
  Frames(1);
  // The first tap destroys the popup, so the second falls on a button that has only just come in
  // sight. After 20 frames both taps count, with four notes each.
  onHeard = [&](const std::string& what) {
    if (what == "popup click") popup.Find("popup")->Destroy();
  };
  Tap(button);
  Tap(button);
  EXPECT_THAT(Heard(), ElementsAre("popup press", "popup release", "popup click"));
  Frames(20);
  Tap(button);
  Tap(button);
  EXPECT_EQ(Heard().size(), 8u) << "a button may be tapped as quickly as one likes";
}

TEST_F(FingersTest, AReleaseElsewhereIsNoClick) {
  // Without its drag taker the list cannot turn the move into a drag, so here the missing click is
  // due to the place of the release.
  main->Find("list")->Get<Dragged>()->SetEnabled(false);
  Press(button);
  Move(above);
  Release(above);
  EXPECT_THAT(Heard(), ElementsAre("button press", "button release"));
}

TEST_F(FingersTest, AClearMoveOverAListIsADrag) {
  Press(button);
  Move(button + Vec2(0, 5));
  EXPECT_THAT(Heard(), ElementsAre("button press")) << "a hand is never quite still";
  // The drag begins at 6 pixels, not at 5. It takes the press from the button, which gets its
  // release but no click.
  Move(button + Vec2(0, 6));
  EXPECT_THAT(Heard(), ElementsAre("button release", "list begin", "list drag"));
  Frames(1);
  EXPECT_THAT(Heard(), IsEmpty());
  Move(beside);
  Release(beside);
  EXPECT_THAT(Heard(), ElementsAre("list drag", "list drop", "list end"));
}

TEST_F(FingersTest, AFingerMaySlipFurtherInATapThanTheMouse) {
  Press(button, 1);
  Move(button + Vec2(0, 10), 1);
  EXPECT_THAT(Heard(), ElementsAre("button press"));
  Move(button + Vec2(0, 11), 1);
  EXPECT_THAT(Heard(), ElementsAre("button release", "list begin", "list drag"));
}

TEST_F(FingersTest, AWideWindowTakesNoLongerDrags) {
  running->Resize(1920, 960);
  Frames(1);
  const Vec2 middle{960, 240};
  Press(middle);
  Move(middle + Vec2(0, 5));
  EXPECT_THAT(Heard(), ElementsAre("button press"));
  Move(middle + Vec2(0, 6));
  EXPECT_THAT(Heard(), ElementsAre("button release", "list begin", "list drag"));
}

TEST_F(FingersTest, EachFingerHasItsOwnPress) {
  Press(button, 0);
  Press(button, 1);
  // The first finger's click destroys the button once Tapped has heard of it. So Clicked hears
  // nothing, nor does anyone when the second finger is lifted.
  onHeard = [&](const std::string& what) {
    if (what == "button click") main->Find("list/button")->Destroy();
  };
  Release(button, 0);
  Release(button, 1);
  EXPECT_THAT(Heard(),
              ElementsAre("button press", "button press", "button release", "button click"));
}

TEST_F(FingersTest, ScreensThatAreSwitchedOffLetGo) {
  Press(button);
  // A press that is under way still ends with a release, but without a click.
  running->input->uiEnabled = false;
  Release(button);
  Tap(button);
  EXPECT_THAT(Heard(), ElementsAre("button press", "button release"));
  running->input->uiEnabled = true;
  Tap(button);
  EXPECT_EQ(Heard().size(), 4u);
}

TEST_F(FingersTest, WhatKeepsTouchesAway) {
  // The button stands above the list's own rectangle now, where a mask cuts it off.
  Object& list = *main->Find("list");
  // The list is now 192 units high with its middle at 96. The button goes 384 above that, to 480,
  // which is pixel 240 as before, so the same touch still aims at it.
  list.GetRect()->SetAnchors({0, 0}, {1, 0.1f});
  main->Find("list/button")->GetRect()->SetAnchoredPosition({0, 384});
  Object& cover = Object::Create("cover", main);
  cover.EnsureRect().SetSizeDelta({2000, 3000});
  Graphic& veil = cover.Add<Graphic>();
  // While the hole is on, touches pass through the veil. The cases that need the veil in the way
  // switch the hole off.
  auto& hole = cover.Add<HitHole>();
  auto& group = list.Add<AlphaGroup>();
  auto& caster = list.Add<RayCaster>();
  auto& mask = list.Add<RectMask>();
  mask.SetEnabled(false);
  const struct {
    const char* what;
    bool blocks;
    std::function<void(bool)> change;
  } cases[] = {
      {"a graphic above", true, [&](bool on) { hole.SetEnabled(!on); }},
      {"one above that takes no hits", false,
       [&](bool on) {
         veil.hit = !on;
         hole.SetEnabled(!on);
       }},
      {"an invisible group", false, [&](bool on) { group.alpha = on ? 0 : 1; }},
      {"a ray caster that is off", true, [&](bool on) { caster.SetEnabled(!on); }},
      {"a mask that ends below", true, [&](bool on) { mask.SetEnabled(on); }},
  };
  // Each change is undone and the button tapped again, to show that nothing else kept the touch
  // away.
  for (const auto& [what, blocks, change] : cases) {
    change(true);
    Tap(button);
    EXPECT_EQ(Heard().empty(), blocks) << what;
    change(false);
    Tap(button);
    EXPECT_FALSE(Heard().empty()) << "without " << what;
  }
}

TEST_F(FingersTest, LaterCanvasesAndThoseWithAHigherOrderLieAbove) {
  const auto top = [&] { return running->ui->Touched(button)->Name(); };
  Prototype::Read(R"({"name": "Popup", "anchor": "fill", "Canvas": {"order": 20}, "Graphic": {}})",
                  "test")
      ->Instantiate();
  EXPECT_EQ(top(), "Popup");
  Canvas& own = main->Find("list/button")->Add<Canvas>();
  EXPECT_EQ(top(), "Popup") << "its own order is still 0";
  own.SetOrder(21);
  EXPECT_EQ(top(), "label");
  own.SetOrder(1);
  EXPECT_EQ(top(), "Popup");
  // The button's canvas now counts as 20 + 1 = 21, against the popup's 20.
  main->GetAbove<Canvas>()->SetOrder(20);
  EXPECT_EQ(top(), "label") << "its order counts from the canvas around it";
  // The label falls back to the outer canvas and its 20. The popup has 20 as well and wins because
  // it came later.
  own.Destroy();
  EXPECT_EQ(top(), "Popup");
}

}  // namespace
}  // namespace skip
