/*
 * Lets the player set the music delay with one of two panels, a slider or tapping. Buttons act on
 * the panel that byTaps selects, and switching carries the delay across.
 */
#include "ui/settings/AdjustDelayWnd.h"

#include "data/state/GameState.h"
#include "engine/ui/Toggle.h"
#include "hub/GameFlow.h"
#include "shell/core/Reports.h"
#include "ui/settings/MusicAdjustmentPanel.h"

namespace skip {

static const RegisteredWindow<AdjustDelayWnd> registered{"AdjustDelayWnd"};

void AdjustDelayWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::Background + WindowStyle::HideResources;
  Initialize();
}

void AdjustDelayWnd::Initialize() {
  // Either panel can close the whole window.
  for (const bool taps : {false, true}) Panel(taps).closeEvent = [this] { Close(); };
  OnClick("save", [this] { Panel(byTaps).OnSave(); });
  OnClick("default", [this] { Panel(byTaps).OnSetDefault(); });
  OnClick("close", [this] { Panel(byTaps).OnCancel(); });
  Need<Toggle>("byEye").SetOn(true);
  // Listening starts after the first choice is made, so that choice does not run ShowPanel.
  Need<Toggle>("byTaps").changed.Add(Host(), [this](bool taps) { ShowPanel(taps); });
}

void AdjustDelayWnd::OnActive() {
  Window::OnActive();
  SetCanStart(true);
}

// Nothing chimes below another page.
void AdjustDelayWnd::SetCanStart(bool can) const {
  // The window object may already be gone when this is called.
  if (!WndObject()) return;
  for (const bool taps : {false, true}) Panel(taps).SetCanStart(can);
}

MusicAdjustmentPanel& AdjustDelayWnd::Panel(bool taps) const {
  return Need<MusicAdjustmentPanel>(taps ? "tapPanel" : "sliderPanel");
}

// What one panel has found is where the other one goes on.
void AdjustDelayWnd::ShowPanel(bool taps) {
  // The delay must be read before byTaps changes, as Panel would then return the other panel.
  const float found = Panel(byTaps).Delay();
  Panel(byTaps).object().SetActive(false);
  byTaps = taps;
  Panel(byTaps).object().SetActive(true);
  Panel(byTaps).SetDelay(found);
}

void AdjustDelayWnd::OnClose() {
  GameFlow::PlayBackMusic();
  GameFlow::ChangeMusicNotes();
  // Reports the stored delay, however the window was closed.
  Reports::Event(AnalyticsEventId::btn_setting_adjustment_ok,
                 {{"delay", std::to_string(gameState().MusicDelayTime)}});
}

}  // namespace skip
