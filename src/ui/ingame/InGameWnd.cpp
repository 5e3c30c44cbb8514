#include "ui/ingame/InGameWnd.h"

#include "engine/core/Log.h"
#include "gameplay/SongScreens.h"
#include "gameplay/song/PlayStats.h"
#include "shell/MessageNames.h"
#include "ui/ingame/InGamePanel.h"

namespace skip {

static const RegisteredWindow<InGameWnd> registered{"InGameWnd"};

// The panel listens, so with it all of this ends.
template <class Data>
void InGameWnd::Hear(Message message, void (InGamePanel::*answer)(Data)) {
  engine().messages->ListenWhileAlive(message, *panel, [this, answer](const Delivery& delivery) {
    if (const auto* data = delivery.data.As<std::decay_t<Data>>())
      (*panel.*answer)(*data);
    else
      Log::Warning(std::string(delivery.message.type) + " came with " + delivery.data.Describe());
  });
}

void InGameWnd::Hear(Message message, void (InGamePanel::*answer)()) {
  engine().messages->ListenWhileAlive(message, *panel,
                                      [this, answer](const Delivery&) { (*panel.*answer)(); });
}

void InGameWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::HideResources;
  panel = &Need<InGamePanel>("panel");
  Hear(MessageNames::LevelUpdateText, &InGamePanel::UpdateScoreText);
  Hear(MessageNames::LevelPopText, &InGamePanel::ShowText);
  Hear(MessageNames::LevelReduceHp, &InGamePanel::RefreshHp);
  Hear(MessageNames::LevelActivePauseBtn, &InGamePanel::ShowPauseButton);
  Hear(MessageNames::LevelResume, &InGamePanel::OnResume);
  Hear(MessageNames::PauseEvent_UpTouch, &InGamePanel::UpPauseEvent);
}

void InGameWnd::OnShow() {
  const GameFixedData& song = PlayStats::Instance().fixedData;
  for (int star = 0; star < static_cast<int>(song.starValue.size()); ++star)
    panel->SetStarPos(star, song.starValue[star]);
}

void InGameWnd::OnActive() {
  panel->HideAllScreen();
  Window::OnActive();
}

void InGameWnd::PauseEvent() {
  if (Visible()) panel->PauseEvent();
}

void InGameWnd::ShowSpeedUp() { panel->ShowSpeedUp(); }

}  // namespace skip
