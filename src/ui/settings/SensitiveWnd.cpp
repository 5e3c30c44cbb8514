/*
 * Sets the drag speed in RunTuning, by three presets or by a slider. A preset only clears
 * Customize and moves the slider; it is the slider's handler that stores the speed and shows it,
 * so OnCreate attaches that handler before it calls BindToggles. Customize at 1 marks the speed as
 * the player's own, whatever its value.
 */
#include "ui/settings/SensitiveWnd.h"

#include <algorithm>
#include <array>

#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "gameplay/song/RunTuning.h"
#include "shell/TextKeys.h"
#include "shell/util/Numbers.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/settings/SettingsWnd.h"
#include "ui/widgets/EventTriggerListener.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/windows/UIRoot.h"

namespace skip {

static const RegisteredWindow<SensitiveWnd> registered{"SensitiveWnd"};

namespace {

struct Preset {
  std::string_view toggle, text;
  int speeds[2][2];  // in the calm test group or not; on a phone, on a pad
  float Speed() const {
    // Outside the calm group 35 is the middle on a phone but the low one on a pad, so a speed
    // names a preset only together with group and device.
    return static_cast<float>(speeds[gameState().OtherChannel == TestGroups::Calm ? 0 : 1]
                                    [gameState().isPad == 1 ? 1 : 0]);
  }
};
constexpr std::array kPresets{Preset{"low", TextKeys::SensitivityLow, {{23, 30}, {30, 35}}},
                              Preset{"middle", TextKeys::SensitivityMiddle, {{28, 35}, {35, 40}}},
                              Preset{"high", TextKeys::SensitivityHigh, {{33, 40}, {40, 45}}}};

RunTuning& tuning() { return RunTuning::Instance(); }

// That of the present speed; one that is none of them counts as the middle.
const Preset& PresentPreset() {
  // An exact comparison will do, because the presets are whole numbers that a float holds without
  // loss.
  const auto* found = std::ranges::find(kPresets, tuning().PlayerSpeed(), &Preset::Speed);
  return found == kPresets.end() ? kPresets[1] : *found;
}

}  // namespace

std::string_view SensitiveWnd::NameOfSpeed() {
  // Customize is asked first: an own speed of 35 is called custom even where a preset has 35 as
  // well.
  return tuning().Customize == 1 ? TextKeys::SensitivityCustom : PresentPreset().text;
}

void SensitiveWnd::OnCreate() {
  WinStyle = WindowStyle::KeepOriginal | WindowStyle::BackgroundBlur;
  if (UIRoot::Instance()->HasMainMenu()) UIRoot::Instance()->MainMenu().Hide();
  OnClick("close", [this] { OnClickClose(); });

  auto& slider = Need<Slider>("speed");
  // Set before the handler is added, so that opening the window does not store a speed; the text
  // is therefore filled by hand.
  slider.SetValue(tuning().PlayerSpeed());
  ShowSpeed(tuning().PlayerSpeed());
  slider.changed.Add(Host(), [this](float speed) {
    tuning().SetPlayerSpeed(speed);
    ShowSpeed(speed);
  });
  // The touch makes the speed an own one, not the change of value, because a preset moves the
  // slider too.
  EventTriggerListener::Get(slider.object()).onPointerDown = [this](const PointerEvent&) {
    Need<Toggle>("custom").SetOn(true);
    tuning().Customize = 1;
  };
  BindToggles();
}

void SensitiveWnd::BindToggles() {
  for (const Preset& preset : kPresets)
    Need<Toggle>(preset.toggle).changed.Add(Host(), [this, &preset](bool on) {
      // A toggle going off must not clear Customize or move the slider; the one going on does
      // that.
      if (!on) return;
      tuning().Customize = 0;
      Need<Slider>("speed").SetValue(preset.Speed());
    });
  Need<Toggle>(tuning().Customize == 1 ? "custom" : PresentPreset().toggle).SetOn(true);
}

void SensitiveWnd::ShowSpeed(float speed) const { SetText("speedText", NumberText(speed)); }

void SensitiveWnd::OnClickClose() {
  if (MainUIWnd::Exist()) UIRoot::Instance()->MainMenu().Show();
  // The settings need not be open; if they are, their row has to name the new speed.
  if (auto* settings = SettingsWnd::GetWindow()) settings->ResetAll();
  Close();
}

}  // namespace skip
