/*
 * Drives toggles, a slider, buttons and text fields by touch, keys and code, and compares what
 * their handlers are told with what should have changed. Show() builds the controls from a
 * prototype, and handlers note each message in a list or a count. Key and text events are pushed
 * to the input and take effect in the frame that is run next. Touches are given in pixels, with y
 * counted from the bottom and the middle of the screen at (270, 480).
 */
#include "engine/ui/Button.h"
#include "engine/ui/ScreenTest.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ToggleTest : public ScreenTest {
 protected:
  ToggleTest() {
    Object& main = Show(R"(
      {"name": "tabs", "ToggleGroup": {}},
      {"name": "a", "anchor": "top", "Graphic": {}, "Toggle": {"group": "../tabs"}},
      {"name": "b", "Graphic": {}, "Toggle": {"group": "../tabs", "onLook": "lit", "offLook": "dark"},
       "children": [{"name": "lit"}, {"name": "dark"}]},
      {"name": "free", "anchor": "bottom", "Graphic": {}, "Toggle": {}})");
    a = main.Find("a")->Get<Toggle>();
    b = main.Find("b")->Get<Toggle>();
    free = main.Find("free")->Get<Toggle>();
    for (Toggle* toggle : {a, b, free})
      toggle->changed.Add(*toggle, [this, toggle](bool on) {
        // Notes the state of b at the moment of the message too, which shows whether a group has
        // settled before it tells anyone.
        told.push_back(toggle->object().Name() + (on ? " on" : " off") + ", b is " +
                       (b->IsOn() ? "on" : "off"));
      });
  }
  // Hands over the messages and empties the list, so each check sees what came since the last one.
  std::vector<std::string> Told() { return std::exchange(told, {}); }
  Toggle *a, *b, *free;
  std::vector<std::string> told;
};

TEST_F(ToggleTest, AGroupTurnsTheOldOneOffFirst) {
  EXPECT_FALSE(a->IsOn() || b->IsOn()) << "it turns nothing on by itself";
  a->SetOn(true);
  EXPECT_THAT(Told(), ElementsAre("a on, b is off"));
  b->SetOn(true);
  // When a hears that it is off, b is already on: both states change first, then the messages go
  // out, the old toggle's before the new one's.
  EXPECT_THAT(Told(), ElementsAre("a off, b is on", "b on, b is on"));
}

TEST_F(ToggleTest, AGroupIsNeverLeftWithNone) {
  b->SetOn(true);
  Told();
  // The chosen toggle of a group can't be turned off, neither by code nor by a tap, and turning it
  // on again changes nothing. None of the three calls sends a message.
  b->SetOn(false);
  b->SetOn(true);
  Tap({270, 480});
  EXPECT_TRUE(b->IsOn());
  EXPECT_THAT(Told(), IsEmpty());
}

TEST_F(ToggleTest, ATapAndCodeTellTheSame) {
  Tap({270, 25});
  // The tap has turned it on already, so this tells nothing. Having no group, it may go off again
  // in the next line.
  free->SetOn(true);
  free->SetOn(false);
  EXPECT_THAT(Told(), ElementsAre("free on, b is off", "free off, b is off"));
}

TEST_F(ToggleTest, ArrowsLeadToTheNextOne) {
  const auto press = [this](const char* key) {
    engine().input->Push({InputEvent::Kind::KeyDown, 0, {}, key});
    Frames(1);
    // A dash stands for neither of the two.
    return a->IsOn() ? 'a' : b->IsOn() ? 'b' : '-';
  };
  EXPECT_EQ(press("Right"), '-') << "none was chosen";
  // Lands 25 pixels below the top edge, on a; from here on the arrows have a place to start from.
  // They stop at both ends of the group and do not go round.
  Tap({270, 935});
  EXPECT_EQ(press("Left"), 'a') << "the first";
  EXPECT_EQ(press("Right"), 'b');
  EXPECT_EQ(press("Down"), 'b') << "the last";
  EXPECT_EQ(press("Left"), 'a');
  b->object().SetActive(false);
  EXPECT_EQ(press("Right"), 'a') << "what no finger reaches, no key does";
}

TEST_F(ToggleTest, EachStateHasItsLook) {
  const Object &lit = *b->object().Find("lit"), &dark = *b->object().Find("dark");
  EXPECT_TRUE(!lit.ActiveSelf() && dark.ActiveSelf());
  b->SetOn(true);
  EXPECT_TRUE(lit.ActiveSelf() && !dark.ActiveSelf());
}

TEST_F(ScreenTest, ASliderTellsNewValuesOnly) {
  Object& main =
      Show(R"({"name": "s", "size": [400, 100], "Graphic": {}, "Slider": {"min": 23, "max": 45}})");
  auto& slider = *main.Find("s")->Get<Slider>();
  std::vector<float> told;
  slider.changed.Add(slider, [&](float value) { told.push_back(value); });
  // Cut down to 45; setting 45 again is no news. The slider is 400 units or 200 pixels wide, so a
  // pixel is worth 22 / 200 = 0.11: the middle gives 34, one pixel further 34.11. The release far
  // to the left counts as a last move and gives the minimum, and so does NAN.
  slider.SetValue(100);
  slider.SetValue(45);
  Press({270, 480});
  Move({271, 480});
  Release({0, 480});
  slider.SetValue(30);
  slider.SetValue(NAN);
  EXPECT_THAT(told, ElementsAre(45, 34, testing::FloatNear(34.11f, 0.01f), 23, 30, 23));
}

TEST_F(ScreenTest, AButtonThatGoesUnderTheFingerComesBackInItsOwnSize) {
  Object& button = *Show(R"({"name": "b", "Graphic": {}, "Button": {"give": 0.9}})").Find("b");
  Press({270, 480});
  Frames(10);
  EXPECT_FLOAT_EQ(button.LocalScale().x, 0.9f);
  // The finger lifts while the button is off, so it can't grow back in answer to the release. It
  // must still end at exactly 1, or it would stay small for good.
  button.SetActive(false);
  Release({270, 480});
  button.SetActive(true);
  Frames(20);
  EXPECT_EQ(button.LocalScale().x, 1);
}

TEST_F(ScreenTest, AnErrorEndsOnlyTheHandlerItComesFrom) {
  Object& main = Show(R"({"name": "b", "Graphic": {}, "Button": {}})");
  int clicks = 0;
  auto& button = *main.Find("b")->Get<Button>();
  button.clicked.Add(main, [&] {
    // Counts before it throws, so a sum of 2 means that the second handler ran in spite of the
    // error.
    ++clicks;
    throw std::runtime_error("thrown by a handler");
  });
  button.clicked.Add(main, [&] { ++clicks; });
  Tap({270, 480});
  EXPECT_EQ(clicks, 2);
  button.clicked.Clear();
  Tap({270, 480});
  EXPECT_EQ(clicks, 2);
}

class TextInputTest : public ScreenTest {
 protected:
  TextInputTest() {
    Object& main = Show(R"({"name": "field", "size": [400, 100], "Graphic": {}, "TextInput": {},
      "children": [{"name": "typed", "anchor": "fill", "Text": {}}]})");
    field = main.Find("field")->Get<TextInput>();
    label = main.Find("field/typed")->Get<Text>();
    field->changed.Add(*field, [this](const std::string& text) { told.push_back(text); });
    Frames(1);
  }
  void Type(const std::string& text) { Send(InputEvent::Kind::Text, text); }
  void Key(const std::string& name) { Send(InputEvent::Kind::KeyDown, name); }
  // Runs a frame for each event. A test that needs two events in the same frame pushes the first
  // one itself.
  void Send(InputEvent::Kind kind, const std::string& text) {
    running->input->Push({kind, 0, {}, text});
    Frames(1);
  }
  TextInput* field;
  Text* label;
  std::vector<std::string> told;
};

TEST_F(TextInputTest, ItHearsTheKeysOnlyWhileItHasTheFocus) {
  Type("x");
  EXPECT_EQ(field->GetText(), "");
  Tap({270, 480});
  EXPECT_TRUE(running->input->textFocus);
  Type("lake");
  Tap({270, 900});
  EXPECT_FALSE(running->input->textFocus);
  Type("x");
  field->SetText("pond");
  // The same text again is no change and is not told, so pond appears once in the list.
  field->SetText("pond");
  EXPECT_EQ(label->GetText(), "pond");
  EXPECT_THAT(told, ElementsAre("lake", "pond"));
}

TEST_F(TextInputTest, ComposedLettersGiveWayToWhatTheyBecome) {
  field->SetText("a");
  field->Focus();
  for (const char* composed : {"\u3131", "\uac00"}) Send(InputEvent::Kind::Composed, composed);
  EXPECT_EQ(label->GetText(), "a\uac00");
  // Pushed without a frame of its own, so that the key and the settled letter arrive together, key
  // first. The letter has to go in before the caret moves left, which puts b between a and it.
  // Carried out as they came, the events would leave b before a instead.
  running->input->Push({InputEvent::Kind::KeyDown, 0, {}, "Left"});
  Type("\uac00");  // settled by the key, and told after it
  Type("b");
  EXPECT_EQ(field->GetText(), "ab\uac00");
}

TEST_F(TextInputTest, TheCaretStaysInSight) {
  Object& main =
      Show(R"({"name": "narrow", "size": [200, 100], "Graphic": {}, "TextInput": {"text": "lake"},
    "children": [{"name": "typed", "anchor": "fill", "Text": {}}]})");
  auto& narrow = *main.Find("narrow")->Get<TextInput>();
  narrow.Focus();
  // The field makes this child itself, below its text.
  const Object& caret = *main.Find("narrow/typed/caret");
  const float before = caret.Position().x;
  Type(" at dusk");
  EXPECT_GT(caret.Position().x, before);
  Type(", and more");
  // The field is 200 units, or 100 pixels, wide, so its ends are 50 pixels from the middle. The
  // text is now longer than the field and has to slide for the caret to stay inside.
  EXPECT_NEAR(caret.Position().x, 270 + 50, 4) << "the right end of the field, in pixels";
  Key("Home");
  EXPECT_NEAR(caret.Position().x, 270 - 50, 4);
}

TEST_F(TextInputTest, KeysMoveAndDeleteWholeLetters) {
  field->Focus();
  Type("a\u00e9e\u0301b");  // the third letter is an e with a mark of its own
  Key("Left");
  // Takes the e and its mark together, though they are two characters in the text.
  Key("Backspace");
  EXPECT_EQ(field->GetText(), "a\u00e9b");
  Key("Left");
  Key("Delete");
  Key("Home");
  Type("1");
  Key("End");
  Type("2");
  EXPECT_EQ(field->GetText(), "1ab2");
  // So long a text in one event is refused as a whole; not even its first letters are taken.
  Type(std::string(61, 'x'));
  EXPECT_EQ(field->GetText(), "1ab2");
  // A field that is switched off has to give up the focus by itself, as no tap elsewhere does it
  // here.
  field->object().SetActive(false);
  EXPECT_FALSE(running->input->textFocus);
}

}  // namespace
}  // namespace skip
