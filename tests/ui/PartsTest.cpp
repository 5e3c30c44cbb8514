/*
 * Checks reusable interface parts, mostly on small trees described in JSON. Make turns such a
 * description into a live object on the main layer; a test then feeds it touches, keys, texts or
 * window sizes and compares sizes, positions or recorded events. Many checks come after Frames or
 * Wait, which give layout and gestures time to take effect; those with no frame in between pin
 * down what must hold at once.
 */
#include "UiFixture.h"
#include "engine/host/TestDevice.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"
#include "ui/parts/BallJump.h"
#include "ui/parts/LongPressButton.h"
#include "ui/parts/Switcher.h"
#include "ui/parts/TextFrame.h"
#include "ui/parts/UIBaseIcon.h"
#include "ui/sprites/ImageSetter.h"
#include "ui/widgets/EventTriggerListener.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

namespace {

using testing::ElementsAre;

class PartsTest : public UiTest {
 protected:
  static Object& Make(const std::string& json) {
    Author("test/Part", json);
    return UIWidget::Copy("test/Part", &UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
  }
};

TEST_F(PartsTest, ClicksAndLongPressesAreToldApart) {
  auto& button =
      *Make(
           R"({ "name": "part", "Graphic": {}, "LongPressButton": { "responseOnceByPress": true } })")
           .Get<LongPressButton>();
  std::vector<std::string> told;
  button.onClick.Add(button, [&] { told.push_back("click"); });
  button.onDoubleClick.Add(button, [&] { told.push_back("double"); });
  button.onPress.Add(button, [&] { told.push_back("press"); });
  Frames(1);
  Tap("part");
  // The pauses decide the outcome: a tap followed by 0.6 seconds of quiet is a click, while two
  // taps 0.3 apart make one double click and no single ones. The last wait gives a stray click
  // after the long press time to show up.
  Wait(0.6);
  Tap("part");
  Wait(0.3);
  Tap("part");
  Wait(0.6);
  Drag({270, 480}, {270, 480}, 130);  // held for two seconds
  Wait(0.6);
  EXPECT_THAT(told, ElementsAre("click", "double", "press"));
}

TEST_F(PartsTest, APebbleThatTurnsTakesTaps) {
  auto& icon = UIWidget::Attach<UIBaseIcon>(Make(R"({ "name": "part", "size": [400, 400],
      "Image": { "hit": false }, "children": [ { "use": "parts/PebbleStand" } ] })"));
  int taps = 0;
  icon.SetIconData(RewardIconData(RewardIconType::Weapon, 4005));
  icon.AddClickListener([&taps] { ++taps; });
  Frames(1);
  Tap("part");
  EXPECT_EQ(taps, 1);
}

TEST_F(PartsTest, ASwitchMayBeSetBeforeItIsSeen) {
  Object& part = Make(R"({ "name": "part", "active": false, "children": [
      { "use": "parts/Switch" } ] })");
  auto& switcher = *part.GetBelow<Switcher>(true);
  // Set while the part is inactive. The knob is read right after activation, with no frame
  // between, so waking must keep the off state and already show it at -28.
  switcher.SetIsOn(false);
  part.SetActive(true);
  const Rect& knob = *part.Find("switch/knob")->GetRect();
  EXPECT_EQ(knob.AnchoredPosition().x, -28);
  switcher.SetIsOn(true);
  EXPECT_EQ(knob.AnchoredPosition().x, 28);
}

TEST_F(PartsTest, WhatHopsComesDownWhereItWasPut) {
  auto& stone = Object::Create("stone").Add<BallJump>();
  // The stone is moved after BallJump was added, so it must come back to this place and not to the
  // one it had at Add.
  stone.object().SetLocalPosition({3, 7, 0});
  float highest = 0;
  for (int frame = 0; frame < 60; ++frame, Frames(1))
    highest = std::max(highest, stone.object().LocalPosition().y);
  EXPECT_GT(highest, 7.5f);
  stone.SetJump(false);
  EXPECT_EQ(stone.object().LocalPosition(), Vec3(3, 7, 0));
}

TEST_F(PartsTest, AFrameWithoutWordsIsEmpty) {
  Object& part = Make(R"({ "name": "part", "TextGetSize": {}, "children": [
      { "name": "line", "size": [50, 4], "TextUnderLine": {} } ] })");
  EXPECT_EQ(part.Get<TextGetSize>()->GetSize(), Vec2(0));
  // Without a text the underline shrinks from 50 to 0 in width but keeps its height of 4.
  EXPECT_EQ(part.Find("line")->GetRect()->Size(), Vec2(0, 4));
}

TEST_F(PartsTest, WhatBelongsToATextGoesWithItsLength) {
  Object& part = Make(R"({ "name": "part", "children": [
      { "name": "line", "size": [50, 4] },
      { "name": "pane", "UGUISizeAutoChange":
          { "target": "../words", "left": 30, "right": 10, "top": 2, "bottom": 6 } },
      { "name": "words", "size": [200, 50], "Text": {}, "LineGetSize": { "LinePoint": "../line" },
        "TextLink": { "linkText": "." } } ] })");
  Text& words = *part.Find("words")->Get<Text>();
  words.SetText(".");
  const float dot = words.PreferredWidth();
  // The line is as long as the text or its place, whichever is shorter, and the dots number one
  // more than fit that length: 0 gives 1, 3 gives 4. The pane adds its margins, 30 + 10 across and
  // 2 + 6 down, so 200 by 50 becomes 240 by 58.
  const struct {
    const char* text;
    float width, length;  // of its place, of the line
    const char* dots;
  } cases[] = {{"", 200, 0, "."},
               {"...", 200, 3 * dot, "...."},
               {"......", 3 * dot, 3 * dot, "...."}};  // there is no room for more
  for (const auto& [text, width, length, dots] : cases) {
    words.object().GetRect()->SetSize({width, 50});
    words.SetText(text);
    Frames(2);
    EXPECT_NEAR(part.Find("line")->GetRect()->Width(), length, 0.01f) << text;
    EXPECT_EQ(part.Find("words/dots")->Get<Text>()->GetText(), dots) << text;
    EXPECT_EQ(part.Find("pane")->GetRect()->Size(), Vec2(width + 40, 58)) << text;
  }
}

TEST_F(PartsTest, AnImageTakesTheSizeOfItsPicture) {
  Image& image = *Make(R"({ "name": "part", "size": [1, 1], "Image": {} })").Get<Image>();
  for (const char* name : {"heart", "panel"}) {  // the second one stretches
    ImageSetter::SetImageNativeSize(name, image);
    const Sprite& picture = *image.GetSprite();
    // Outsets 0 and 2 count towards the picture's width, 1 and 3 towards its height; the control's
    // size leaves them out.
    const Vec2 glow{picture.outset[0] + picture.outset[2], picture.outset[1] + picture.outset[3]};
    EXPECT_EQ(image.object().GetRect()->Size(), picture.size - glow) << name;
  }
}

TEST_F(PartsTest, AControlHearsOfFingersAndKeys) {
  std::vector<std::string> told;
  const auto tell = [&](const char* what) {
    // Taking any arguments lets one recorder fit callbacks with different signatures.
    return [&told, what](auto&&...) { told.push_back(what); };
  };
  Object& part = Make(R"({ "name": "part", "size": [400, 400], "Graphic": {}, "children": [
      { "name": "quiet", "size": [100, 100], "Graphic": {}, "EventTriggerListener": {} } ] })");
  EventTriggerListener& listener = EventTriggerListener::Get(part);
  listener.onEnable = tell("enable");
  listener.onPointerEnter = tell("enter");
  listener.onPointerExit = tell("exit");
  listener.onSelect = tell("select");
  listener.onDeselect = tell("deselect");
  listener.onCancel = tell("cancel");
  listener.onMove = [&](const Vec2& step) { told.push_back(step.x < 0 ? "left" : "elsewhere"); };
  listener.onPress = [&](bool pressed) { told.push_back(pressed ? "press" : "release"); };
  listener.onPointerDown = tell("down");
  listener.onPointerUp = tell("up");
  listener.onPointerClick = tell("click");
  // Reading the list also empties it, so each check sees only what came since the last one.
  const auto heard = [&] { return std::exchange(told, {}); };

  part.SetActive(false);
  part.SetActive(true);
  EXPECT_THAT(heard(), ElementsAre("enable"));
  Frames(1);
  Tap("part/quiet");
  EXPECT_THAT(heard(), ElementsAre()) << "what takes no click still keeps it";
  // The finger lands beside the small control in the middle, so part itself hears it, and in
  // exactly this order.
  Drag({200, 480}, {200, 480}, 1);
  EXPECT_THAT(heard(), ElementsAre("enter", "press", "down", "release", "up", "click", "exit"));
  engine().ui->Select(&part);
  for (const char* key : {"Left", "Escape"}) {
    engine().input->Push({InputEvent::Kind::KeyDown, 0, {}, key});
    Frames(1);
  }
  engine().ui->Select(nullptr);
  EXPECT_THAT(heard(), ElementsAre("select", "left", "cancel", "deselect"));
}

TEST_F(PartsTest, AVeilReachesTheEdgesOfAnyWindow) {
  const Object& veil = *Make(R"({ "name": "column", "anchor": "fill", "scale": 0.5,
      "children": [ { "name": "veil", "anchor": "fill", "OppositeSafeArea": {} } ] })")
                            .Find("veil");
  // The column's scale of 0.5 would leave a veil that merely fills it at half the size, so the
  // veil has to make up for that in tall and wide windows alike.
  for (const auto& [width, height] : {std::pair(540, 960), {720, 960}, {540, 1260}, {1600, 900}}) {
    engine().Resize(width, height);
    Frames(2);
    const Vec2 size = veil.GetRect()->Pixels().Size();
    EXPECT_NEAR(size.x, width, 1);
    EXPECT_NEAR(size.y, height, 1);
  }
}

TEST_F(PartsTest, ScreensKeepClearOfACamera) {
  auto phone = std::make_unique<TestDevice>();
  // The notch is set before the device is handed over, and the device is in place before Resize.
  // The 60 pixels come off one end only: 2340 - 60 = 2280.
  phone->notch = 60;
  game->device = std::move(phone);
  engine().Resize(1080, 2340);
  Frames(2);
  for (const ECanvasLayer layer : {ECanvasLayer::Main, ECanvasLayer::Guide}) {
    const Box column = UIRoot::Instance()->SafeLayer(layer).GetRect()->Pixels();
    EXPECT_EQ(column.min, Vec2(0));
    EXPECT_EQ(column.max, Vec2(1080, 2280));
  }
}

TEST_F(PartsTest, WhatIsDraggedAwayStaysInReach) {
  Object& area = Make(R"({ "name": "area", "size": [800, 800], "children": [
      { "name": "part", "size": [100, 100], "Graphic": {}, "AutoDrag": { "MaxSizeTransform": ".." } } ] })");
  const Rect& part = *area.Find("part")->GetRect();
  Frames(1);
  // One pixel of finger travel is two units here, so 30 pixels move the part by about 60. The next
  // drag would carry it to about 520, but a part of 100 in an area of 800 stops at (800 - 100) / 2
  // = 350.
  Drag({270, 480}, {300, 500});
  EXPECT_NEAR(part.AnchoredPosition().x, 60, 10);
  Drag({300, 500}, {530, 20});
  EXPECT_EQ(part.AnchoredPosition(), Vec2(350, -350));
}

TEST_F(PartsTest, ALongNameSlidesUntilAllOfItWasRead) {
  Object& place = Make(
      R"({ "name": "place", "size": [300, 60], "RectMask": {}, "ComMarquee": { "graphic": "name", "speed": 5 },
      "children": [ { "name": "name", "Text": { "text": "Short" } } ] })");
  const Rect& name = *place.Find("name")->GetRect();
  Wait(3);
  EXPECT_EQ(name.AnchoredPosition().x, 0);
  place.Find("name")->Get<Text>()->SetText("A name that nobody can read at one glance");
  float farthest = 0;
  for (int i = 0; i < 300; ++i) {
    Frames(1);
    // The lowest x marks the farthest slide. A name 700 wide would have to reach about -400, where
    // 700 - 400 = 300 puts its end at the edge of the place.
    farthest = std::min(farthest, name.AnchoredPosition().x);
  }
  EXPECT_NEAR(name.Width() + farthest, 300, 6);
}

TEST_F(PartsTest, ALongNameBeginsWithItsFirstLetter) {
  Object& place = Make(
      R"({ "name": "place", "size": [300, 60], "RectMask": { "fadeAside": 48 },
      "ComMarquee": { "graphic": "name" }, "children": [ { "name": "name", "Text": {} } ] })");
  const Vec2& fades = place.Get<RectMask>()->sides;
  EXPECT_EQ(fades, Vec2(0));
  Object& name = *place.Find("name");
  // The flag tells whether the text runs leftwards. The first letter decides it, so the digits
  // that open the third text do not count.
  const std::pair<const char*, bool> cases[] = {{"A song of a long evening - أغنية المساء", false},
                                                {"أغنية المساء - a song of a long evening", true},
                                                {"20270101201532 أغنية", true}};
  for (const bool mirrored : {true, false}) {
    engine().ui->SetMirrored(mirrored);
    for (const auto& [text, leftwards] : cases) {
      name.Get<Text>()->SetText(text);
      Frames(2);
      // Adding the name's position to its own box gives its edges as the place sees them. A
      // leftward text must meet the right edge and fade on the left, the others the reverse,
      // whether or not the interface is mirrored.
      const Box room = place.GetRect()->Local(), whole = name.GetRect()->Local();
      const float at = name.LocalPosition().x;
      EXPECT_NEAR(leftwards ? at + whole.max.x : at + whole.min.x,
                  leftwards ? room.max.x : room.min.x, 1)
          << text;
      EXPECT_EQ(fades, leftwards ? Vec2(1, 0) : Vec2(0, 1)) << text;  // it goes on there
    }
  }
}

}  // namespace

}  // namespace skip
