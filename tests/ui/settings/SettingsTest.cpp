/*
 * Works the settings windows by taps and drags and compares what they show with what is stored.
 * Most tests open a window through Open, touch its controls by name and then read the game state,
 * RunTuning or the audio. Some values are kept at once, such as switches, language and speed,
 * while a delay waits for its save button. Mirrored pages are tried too, as touches have to follow
 * what is seen.
 */
#include "engine/core/World.h"
#include "engine/host/TestDevice.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "gameplay/song/RunTuning.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioManager.h"
#include "ui/UiFixture.h"
#include "ui/parts/Switcher.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/settings/AdjustDelayWnd.h"
#include "ui/settings/LanguageWnd.h"
#include "ui/settings/NewMusicAdjustmentPanel.h"
#include "ui/settings/SensitiveWnd.h"
#include "ui/settings/SettingsWnd.h"
#include "ui/settings/SliderMusicAdjustmentPanel.h"
#include "ui/settings/UILanguageItem.h"

namespace skip {
namespace {

using testing::IsEmpty;

class SettingsTest : public UiTest {
 protected:
  template <class W>
  W& Open() {
    // The thirty frames let the window finish opening, since taps sent before that might not reach
    // its controls.
    W::Instance().Open();
    Frames(30);
    return W::Instance();
  }
  // Reads the switch on the screen and not the stored value, so a test can compare the two.
  static bool IsOn(std::string_view row) {
    return SettingsWnd::Instance().Need(row).template GetBelow<Switcher>(true)->IsOn();
  }
  template <class Panel>
  static Panel& Find() {
    return *engine().world->FindComponent<Panel>();
  }
};

TEST_F(SettingsTest, EachSwitchDoesWhatItSaysAndIsKept) {
  gameState().IsMusicOn = 2;  // whatever is above 0 is on
  Open<SettingsWnd>();
  const struct {
    const char* row;
    // A reference, so that the value is read after the tap and not when the table was made.
    Saved<int>& kept;
  } cases[] = {{"music", gameState().IsMusicOn},
               {"sound", gameState().IsSoundOn},
               {"hitSound", gameState().IsHitSoundOn}};
  for (const auto& [row, kept] : cases) {
    EXPECT_TRUE(IsOn(row)) << row;
    Tap(row);
    EXPECT_FALSE(IsOn(row)) << row;
    EXPECT_EQ(kept, 0) << row;
  }
  EXPECT_EQ(AudioManager::Instance().hitSoundVolume, 0);
  Tap("music");
  // Switching on again stores a plain 1; the 2 from the beginning doesn't come back.
  EXPECT_EQ(gameState().IsMusicOn, 1);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(SettingsTest, AVolumeTakesAllTouchesOnIt) {
  SettingsWnd& settings = Open<SettingsWnd>();
  auto& volume = *settings.Need("music").GetBelow<Slider>(true);
  // At full volume the knob stands at the end of its track and reaches beyond it, so a touch 3
  // pixels inside its right edge lies outside the track.
  ASSERT_EQ(volume.Value(), 1);
  const Box knob = volume.object().Find("knob")->GetRect()->Pixels();
  const Vec2 edge(knob.max.x - 3, knob.Center().y);
  Drag(edge, edge - Vec2(60, 0));
  EXPECT_LT(volume.Value(), 1) << "beyond the end of its track, too";
  Tap("volume");
  EXPECT_TRUE(IsOn("music")) << "the row around it has a switch";
}

TEST_F(SettingsTest, VisualEffectsAreAskedAboutEachTime) {
  Open<SettingsWnd>();
  for (const char* answer : {"cancel", "ok"}) {
    // In the second round this also shows that "cancel" has left the effects on.
    EXPECT_TRUE(IsOn("effects"));
    Tap("effects");
    Frames(30);
    Tap(answer);
    Frames(30);
  }
  EXPECT_FALSE(IsOn("effects"));
  // The stored value is the reverse of the switch: effects off means a low level.
  EXPECT_TRUE(gameState().IsLowLevel);
}

TEST_F(SettingsTest, RowsWithNothingBehindThemAreNotThere) {
  Open<SettingsWnd>();
  EXPECT_NE(Unreachable("vibration"), "") << "a desktop has no vibrator";
  EXPECT_FALSE(SettingsWnd::Instance().Need("privacy").IsActive()) << "there is no such page";
  // Closed before the device is changed, so that the rows are set up anew for the phone when the
  // window opens again.
  SettingsWnd::Instance().Close();
  struct Phone : TestDevice {
    bool HasVibrator() const override { return true; }
  };
  engine().device = std::make_unique<Phone>();
  Open<SettingsWnd>();
  EXPECT_EQ(Unreachable("vibration"), "");
}

TEST_F(SettingsTest, TheChosenLanguageSpeaksAtOnce) {
  SettingsWnd& settings = Open<SettingsWnd>();
  Tap("language");
  Frames(30);
  const auto names = LanguageManager::Instance().SupportedListShow();
  for (const UiControl& control : engine().ui->Controls())
    if (control.text == "Deutsch") {
      // The entry is found by the text it shows, so the touch is sent to the middle of its box and
      // not to a control's name.
      engine().input->Push({InputEvent::Kind::Down, 0, control.box.Center(), {}});
      engine().input->Push({InputEvent::Kind::Up, 0, control.box.Center(), {}});
    }
  Frames(2);
  EXPECT_EQ(gameState().Language, "German");
  EXPECT_FALSE(LanguageWnd::Exist());
  // The settings stayed open below the list, so their labels have to change without being opened
  // again.
  EXPECT_EQ(settings.Need("language").Find("label")->Get<Text>()->GetText(), "Sprache");
  EXPECT_EQ(settings.Need("language").Find("languageValue")->Get<Text>()->GetText(), "Deutsch");
}

TEST_F(SettingsTest, ALanguagesFileMayHaveAnyName) {
  auto& row = UIWidget::Create<UILanguageItem>(&UIRoot::Instance()->SafeLayer(ECanvasLayer::Main));
  // The name may hold underscores itself: the last one parts the code from the word that is shown.
  row.SetData("Portuguese_Brazil_Português");
  EXPECT_EQ(row.Code(), "Portuguese_Brazil");
  EXPECT_EQ(row.Need<Text>("mNameText").GetText(), "Português");
}

TEST_F(SettingsTest, ArabicScreensAreSeenMirrored) {
  Open<SettingsWnd>();
  const auto middle = [](std::string_view row) {
    return SettingsWnd::Instance().Need(row).GetBelow<Switcher>(true)->object().GetRect()->Pixels();
  };
  const Box before = middle("effects");
  gameState().Language = "Arabic";
  LanguageManager::Instance().InitLanguage();
  Frames(1);
  const Box after = middle("effects");
  // The page is 540 wide. A switch that reached from 400 to 500 would now reach from 40 to 140, at
  // the same height.
  EXPECT_NEAR(after.min.x, 540 - before.max.x, 0.5f);
  EXPECT_NEAR(after.min.y, before.min.y, 0.5f);
  // The tap has to land on the row where it is seen now.
  Tap("effects");
  EXPECT_TRUE(MessageBoxWnd::Exist());
}

// --- steering

TEST_F(SettingsTest, ASpeedIsAPresetOrThePlayersOwn) {
  const struct {
    float stored;
    int own;
    const char* on;
    float then;
  } cases[] = {{37, 0, "middle", 35},  // none of the presets
               {30, 0, "low", 30},
               {40, 0, "high", 40},
               {37, 1, "custom", 37}};
  for (const auto& [stored, own, on, then] : cases) {
    RunTuning::Instance().SetPlayerSpeed(stored);
    RunTuning::Instance().Customize = own;
    SensitiveWnd& window = Open<SensitiveWnd>();
    EXPECT_TRUE(window.Need<Toggle>(on).IsOn()) << stored;
    // Opening the window already corrects the speed: 37 without the player's own mark falls back
    // to the middle preset of 35, and with the mark it stays.
    EXPECT_EQ(RunTuning::Instance().PlayerSpeed(), then);
    window.Close();
  }
  Open<SensitiveWnd>();
  Tap("speed");  // even where the value stays
  EXPECT_EQ(RunTuning::Instance().Customize, 1);
  Tap("high");
  // A preset takes the player's own mark away again and moves the slider along.
  EXPECT_EQ(RunTuning::Instance().Customize, 0);
  EXPECT_EQ(SensitiveWnd::Instance().Need<Slider>("speed").Value(), 40);
}

TEST_F(SettingsTest, ThePebbleOfThePageGoesFartherWithMoreSpeed) {
  gameState().Language = "Arabic";  // with the finger, also on a mirrored page
  LanguageManager::Instance().InitLanguage();
  SensitiveWnd& window = Open<SensitiveWnd>();
  float farthest = 0;
  for (const char* speed : {"low", "middle", "high"}) {
    Tap(speed);
    const float before = window.Need("pebble").GetRect()->Pixels().Center().x;
    Drag({270, 600}, {300, 600}, 20);
    const float way = window.Need("pebble").GetRect()->Pixels().Center().x - before;
    // As farthest starts at 0, the first round also shows that the pebble moves to the right with
    // the finger, though the page is mirrored.
    EXPECT_GT(way, farthest) << speed;
    farthest = way;
    // Brings the pebble back, so that each speed starts from about the same place.
    Drag({300, 600}, {270, 600}, 20);
  }
}

// --- timing

TEST_F(SettingsTest, ADelayIsShownInHundredthsAndKeptOnlyWhenSaved) {
  const std::pair<double, std::string> cases[] = {
      {0.073, "+0.07"}, {-0.05, "-0.05"}, {0.1, "+0.10"}, {0, "+0.00"}, {-0.4, "-0.40"}};
  for (const auto& [delay, text] : cases) EXPECT_EQ(DelayText(delay), text);

  const auto open = [this]() -> SliderMusicAdjustmentPanel& {
    Open<AdjustDelayWnd>();
    return Find<SliderMusicAdjustmentPanel>();
  };
  gameState().MusicDelayTime = 73;
  // Closing without saving drops the change, so the 73 milliseconds stay as they were.
  open().delaySlider->SetValue(1);
  Tap("close");
  EXPECT_EQ(gameState().MusicDelayTime, 73);
  open();
  Tap("save");
  // Saving rounds to hundredths of a second even if nothing was moved: 73 becomes 70.
  EXPECT_EQ(gameState().MusicDelayTime, 70);
  open().delaySlider->SetValue(0);
  Tap("save");
  // The left end of the slider stands for -0.4 seconds.
  EXPECT_EQ(gameState().MusicDelayTime, -400);
  gameState().MusicDelayTime = -500;  // found by taps
  EXPECT_EQ(open().Delay(), -0.5f);
  // Going to the other page and back must not pull the value to the slider's end at -400.
  Tap("byTaps");
  Tap("byEye");
  Tap("save");
  EXPECT_EQ(gameState().MusicDelayTime, -500) << "though the slider ends before it";
  open();
  Tap("default");
  // The default is kept at once, without the save button.
  EXPECT_EQ(gameState().MusicDelayTime, 0);
}

TEST_F(SettingsTest, TapsTellHowSteadyTheyAreAndStepsMoveTheMark) {
  Open<AdjustDelayWnd>();
  Tap("byTaps");
  auto& panel = Find<NewMusicAdjustmentPanel>();
  // A tap falls on the first frame at or after its time, so the spread can only be known roughly
  // and the check below allows for that.
  for (const float beat : {0.7f, 1.38f, 2.06f}) {  // each a little later
    while (!panel.preLine || panel.Time() < beat) Frames(1);
    panel.OnPress({});
  }
  EXPECT_NEAR(panel.Spread(), 0.027f, 0.017f);
  EXPECT_EQ(panel.Delay(), 0) << "taps alone change nothing";
  Tap("minus");
  Tap("minus");
  // Each step is a hundredth of a second, so two of them are stored as -20 milliseconds.
  EXPECT_FLOAT_EQ(panel.Delay(), -0.02f);
  Tap("save");
  EXPECT_EQ(gameState().MusicDelayTime, -20);
}

}  // namespace
}  // namespace skip
