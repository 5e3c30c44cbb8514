/*
 * Connects the messages of a running song to the InGamePanel found at creation, which does the
 * showing itself. The places of the stars are set at each show from the fixed data in PlayStats,
 * so that data must be filled in before the window is shown. Other windows call HideProgressBar to
 * fade points and bar out and in, as the revive offer does when it opens and closes.
 */
#include "ui/ingame/InGameWnd.h"

#include "engine/ui/Groups.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiTweens.h"
#include "gameplay/song/PlayStats.h"
#include "shell/MessageNames.h"
#include "ui/ingame/InGamePanel.h"

namespace skip {

static const RegisteredWindow<InGameWnd> registered{"InGameWnd"};

void InGameWnd::OnCreate() {
  // Added to the style the window already has, so the flags set before stay.
  WinStyle = WinStyle + WindowStyle::HideResources;
  panel = &Need<InGamePanel>("panel");
  // The panel listens, so with it all of this ends.
  Messages& messages = *engine().messages;
  messages.Listen(MessageNames::LevelUpdateText, *panel, &InGamePanel::UpdateScoreText);
  messages.Listen(MessageNames::LevelPopText, *panel, &InGamePanel::ShowText);
  messages.Listen(MessageNames::LevelReduceHp, *panel, &InGamePanel::RefreshHp);
  messages.Listen(MessageNames::BuffMissToNormal, *panel, &InGamePanel::ShowNotMissLine);
  messages.Listen(MessageNames::LevelRevive, *panel, &InGamePanel::ShowReviveMASK);
  messages.Listen(MessageNames::LevelStarActive, *panel, &InGamePanel::ActiveStar);
  messages.Listen(MessageNames::SetCoinNum, *panel, &InGamePanel::SetCoinNum);
  messages.Listen(MessageNames::LevelActivePauseBtn, *panel, &InGamePanel::ShowPauseButton);
  messages.Listen(MessageNames::EndLessSpeedBannerMove, *panel, &InGamePanel::ShowSpeedUp);
  messages.Listen(MessageNames::LevelRoundTransition, *panel, &InGamePanel::PlayRoundTransition);
  messages.Listen(MessageNames::LevelCountDown, *panel, &InGamePanel::ShowCountDown);
  // Out of a pause, which has hidden the points.
  messages.Listen(MessageNames::LevelGameOverDirectly, *panel, [this] {
    // The object has to be active first, since the fade below changes only the alpha and could not
    // bring back an inactive one.
    panel->scoreText->object().SetActive(true);
    HideProgressBar(true);
  });
}

void InGameWnd::OnShow() {
  const GameFixedData& song = PlayStats::Instance().fixedData;
  // Stars and values are matched by index, so starValue[0] places star 0; an empty list moves
  // none.
  for (int star = 0; star < static_cast<int>(song.starValue.size()); ++star)
    panel->SetStarPos(star, song.starValue[star]);
}

void InGameWnd::OnActive() {
  panel->HideAllScreen();
  Window::OnActive();
}

void InGameWnd::HideProgressBar(bool shown) const {
  constexpr float kFade = 0.3f;  // seconds; the stars on the bar stay lit meanwhile
  for (Object* part : {&panel->scoreText->object(), &panel->processBar->object()}) {
    AlphaGroup& group = part->Ensure<AlphaGroup>();
    // A hide followed within 0.3 seconds by a show would otherwise leave two fades pulling the
    // same alpha in opposite directions.
    engine().tweens->KillAll(group);
    FadeTo(group, shown ? 1 : 0, kFade);
  }
}

void InGameWnd::PauseEvent() {
  if (Visible()) panel->PauseEvent();
}

}  // namespace skip
