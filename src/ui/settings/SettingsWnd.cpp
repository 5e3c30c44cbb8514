/*
 * Ties the rows of the settings to gameState(), the audio and other windows. OnCreate attaches the
 * handlers once, and OnActive shows anew the values that may have changed elsewhere. The plain
 * switches flip a saved number first and then show it and act on it, while the visual effects wait
 * for an answer in a message box. Music and sound have a switch and a slider in the same row, kept
 * apart: the switch in gameState(), the volume in AudioManager.
 */
#include "ui/settings/SettingsWnd.h"

#include "data/state/GameState.h"
#include "engine/host/Device.h"
#include "engine/ui/Slider.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioManager.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "shell/core/Reports.h"
#include "ui/menu/TryPlaySong.h"
#include "ui/parts/Switcher.h"
#include "ui/popups/AboutUsWnd.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/settings/MusicAdjustmentPanel.h"
#include "ui/settings/SensitiveWnd.h"
#include "ui/text/LanguageManager.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/UIRoot.h"

namespace skip {

// A declaration is enough for these two, as they are only named here as template arguments of
// OpenWnd.
class AdjustDelayWnd;
class LanguageWnd;

static const RegisteredWindow<SettingsWnd> registered{"SettingsWnd"};

namespace {

void Report(AnalyticsEventId id, int value) {
  Reports::Event(id, {{"value", std::to_string(value)}});
}

// Sent along with the answer about visual effects, whether yes or no.
Reports::Properties Machine() {
  const Device& device = *engine().device;
  return {{"device", device.Model()}, {"memory", std::to_string(device.MemoryMb())}};
}

// A switch kept as a number: whatever is above 0 counts as on.
int Flip(Saved<int>& setting) {
  // 2 becomes 0, while 0 and -1 become 1. The result is exactly 0 or 1, which OnHitSoundToggle
  // relies on when it takes it for a volume.
  setting = setting < 1 ? 1 : 0;
  return setting;
}

}  // namespace

void SettingsWnd::OnCreate() {
  // Adds to the style the window has already, where SensitiveWnd replaces it.
  WinStyle =
      WinStyle + WindowStyle::Background + WindowStyle::ShowResources + WindowStyle::MainMenu;
  BindSwitches();
  BindVolumes();
  BindWays();
}

void SettingsWnd::OnActive() {
  ResetAll();
  WindowBase::OnActive();
}

void SettingsWnd::ResetAll() {
  // IsLowLevel counts the other way round from the switch: when it is set, the effects are off.
  // BindSwitches leaves this switch out, so here is where it gets its first state.
  ShowSwitch("effects", !gameState().IsLowLevel);
  // Kept in milliseconds: 70 reads as +0.07.
  SetWords("timingValue", "seconds",
           DelayText(static_cast<float>(gameState().MusicDelayTime) / 1000));
  SetWords("sensitivityValue", SensitiveWnd::NameOfSpeed());
  SetWords("languageValue", TextKeys::LanguageName);
  SetWords("aboutValue", TextKeys::Version, GameConst::AppVersion);
}

// --- switches

void SettingsWnd::ShowSwitch(std::string_view row, bool on) const {
  // The row is found by name and has to have a Switcher below it.
  Need(row).GetBelow<Switcher>(true)->SetIsOn(on);
}

void SettingsWnd::BindSwitches() {
  ShowSwitch("music", gameState().IsMusicOn > 0);
  ShowSwitch("sound", gameState().IsSoundOn > 0);
  ShowSwitch("hitSound", gameState().IsHitSoundOn > 0);
  ShowSwitch("vibration", gameState().IsVibrate > 0);
  // Hidden on a pad even if the device reports a vibrator.
  SetShown("vibration", engine().device->HasVibrator() && !gameState().isPad);
  OnClick("music", [this] { OnMusicToggle(); });
  OnClick("sound", [this] { OnSoundToggle(); });
  OnClick("hitSound", [this] { OnHitSoundToggle(); });
  OnClick("vibration", [this] { OnVibrateToggle(); });
  OnClick("effects", [this] { OnVisualEffectToggle(); });
}

void SettingsWnd::OnMusicToggle() {
  const int on = Flip(gameState().IsMusicOn);
  ShowSwitch("music", on);
  if (!on) TryPlaySong::Instance().EndListening();
  // The two calls are told nothing of the switch, but gameState() holds its new value by now. When
  // no background music is meant to play, they are left out and just the setting changes.
  if (GameFlow::notes().IsPlayBackMusic) {
    AudioManager::Instance().SetMusic();
    GameFlow::ChangeMusicNotes();
  }
  Report(AnalyticsEventId::btn_setting_background, on);
}

void SettingsWnd::OnSoundToggle() {
  const int on = Flip(gameState().IsSoundOn);
  ShowSwitch("sound", on);
  AudioManager::Instance().SetSound(on);
  Report(AnalyticsEventId::btn_setting_soundeffect, on);
}

void SettingsWnd::OnHitSoundToggle() {
  const int on = Flip(gameState().IsHitSoundOn);
  ShowSwitch("hitSound", on);
  // Hit sounds have no slider here, so the switch itself is the volume: 0 or 1.
  AudioManager::Instance().hitSoundVolume = static_cast<float>(on);
}

void SettingsWnd::OnVibrateToggle() {
  const int on = Flip(gameState().IsVibrate);
  ShowSwitch("vibration", on);
  Report(AnalyticsEventId::btn_setting_vibrate, on);
}

// --- visual effects: asked first, because the whole lake changes

void SettingsWnd::OnVisualEffectToggle() {
  // True while the effects are off, so it is also the state being asked for: the event says "true"
  // when they are to be turned on. Nothing changes before onOk.
  const bool off = gameState().IsLowLevel;
  using enum AnalyticsEventId;
  Reports::Event(btn_setting_visualeffect, {{"value", off ? "true" : "false"}});
  MessageBoxWnd::Show({
      .title = Localization::Name(TextKeys::EffectsTitle),
      .content = Localization::Name(off ? TextKeys::EffectsTurnOn : TextKeys::EffectsTurnOff),
      .ok = Localization::Name(TextKeys::Confirm),
      .cancel = Localization::Name(TextKeys::Cancel),
      .onOk = [this] { VisualEffectTurn(); },
      .onCancel =
          [off] {
            // Names ending in _0 are for a refusal; VisualEffectTurn sends those ending in _1. The
            // lambda holds its own copy of off, as the answer may come after this method has
            // returned.
            Reports::Event(off ? btn_poptip_visualeffect_open_0 : btn_poptip_visualeffect_colse_0,
                           Machine());
          },
  });
  Reports::Event(off ? show_poptip_visualeffect_open : show_poptip_visualeffect_close);
}

void SettingsWnd::VisualEffectTurn() {
  // Read before the change, because the old "off" is the new "on": with IsLowLevel set,
  // SetVisualEffects gets true and the switch goes on.
  const bool off = gameState().IsLowLevel;
  using enum AnalyticsEventId;
  Reports::Event(off ? btn_poptip_visualeffect_open_1 : btn_poptip_visualeffect_colse_1, Machine());
  GameFlow::SetVisualEffects(off);
  ShowSwitch("effects", off);
}

// --- volumes

void SettingsWnd::BindVolumes() {
  // The handlers below capture this reference and outlive the method. That works because they then
  // refer to the AudioManager itself and not to a local variable.
  AudioManager& audio = AudioManager::Instance();
  const auto bind = [this](std::string_view row, float now, std::function<void(float)> take) {
    auto& slider = *Need(row).GetBelow<Slider>(true);
    // Set before the handler is added, so that opening the window does not run it.
    slider.SetValue(now);
    slider.changed.Add(Host(), std::move(take));
  };
  bind("music", audio.MusicVolume, [&audio](float volume) {
    audio.MusicVolume = volume;
    audio.SetMusic();
  });
  bind("sound", audio.SoundVolume, [&audio](float volume) {
    audio.SoundVolume = volume;
    // The state of the switch goes along, so that moving the slider while the sound is off does
    // not ask for it to be on.
    audio.SetSound(gameState().IsSoundOn > 0);
  });
}

// --- rows that lead on

void SettingsWnd::BindWays() {
  OnClick("timing", [] {
    GameFlow::OpenWnd<AdjustDelayWnd>();
    Reports::Event(AnalyticsEventId::btn_setting_adjustment);
  });
  OnClick("sensitivity", [] {
    GameFlow::OpenWnd<SensitiveWnd>();
    Reports::Event(AnalyticsEventId::btn_setting_rating);
  });
  OnClick("language", [] { GameFlow::OpenWnd<LanguageWnd>(); });
  OnClick("tutorial", [this] { OnTutorialResetToggle(); });
  OnClick("share", [] { GameFlow::DoShareAppStore(Localization::Name(TextKeys::ShareText)); });
  AboutUsWnd::BindPages(*this);
  OnClick("about", [] { GameFlow::OpenWnd<AboutUsWnd>(); });
}

void SettingsWnd::OnTutorialResetToggle() {
  // Stored before the scene is loaded, so that Home already finds the new choice when it starts.
  gameState().NeedTutorial = gameState().IsNeedTutorial() ? 0 : 1;
  GameFlow::LoadScene(SceneNames::Home);
  UIRoot::Instance()->ResourceBar().Hide();
  UIRoot::Instance()->MainMenu().Hide();
  Reports::Event(AnalyticsEventId::btn_setting_tutorial);
}

}  // namespace skip
