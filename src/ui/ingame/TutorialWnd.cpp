/*
 * Runs the lesson of the first song: callers switch hints, miss tips and story lines on, and the
 * buttons lead on to the song or home. Hints are alpha groups that get faded, while miss tips and
 * story lines play the animator state "pass", whose progress ShowsMissTips() reads back.
 * ShowFirstSongPanel() puts up the closing panel together with tips that OnClose() takes away
 * again.
 */
#include "ui/ingame/TutorialWnd.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Messages.h"
#include "engine/render/Animator.h"
#include "engine/ui/Groups.h"
#include "engine/ui/UiTweens.h"
#include "hub/GameFlow.h"
#include "hub/HintFlow.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "shell/doors/Screens.h"
#include "ui/menu/EnterSong.h"

namespace skip {

static const RegisteredWindow<TutorialWnd> registered{"TutorialWnd"};

namespace {
constexpr float kFade = 0.3f;  // seconds
}  // namespace

void TutorialWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::HideResources;
  OnClick("playButton", [this] { OnPlayFirstSongClick(); });
  OnClick("skipButton", [this] { OnSkipClick(); });
  OnClick("homeButton", [] { GameFlow::LoadScene(SceneNames::Home); });
}

void TutorialWnd::ShowHint(const std::string& hint, bool shown) {
  FadeTo(Need<AlphaGroup>(hint), shown ? 1 : 0, kFade);
}

void TutorialWnd::ShowMissTips(const std::string& key) {
  // The offer still covers the word that was due when the pebble fell.
  for (const char* hint : {"steer", "middle", "star"}) Need<AlphaGroup>(hint).alpha = 0;
  SetWords("missText", key);
  Need<Animator>("missHint").Play("pass");
}

// True from the start of the state until its normalized time reaches 1, so no timer is kept here.
bool TutorialWnd::ShowsMissTips() const {
  const Animator& hint = Need<Animator>("missHint");
  return hint.IsIn("pass") && hint.NormalizedTime() < 1;
}

void TutorialWnd::Hush(bool hush) {
  // std::exchange hands back the old value, so a repeated call with the same value starts no
  // second fade.
  if (std::exchange(hushed, hush) != hush) ShowHint("hints", !hush);
}

void TutorialWnd::ShowStroy(const std::string& key, bool isLast) {
  SetWords("storyText", key);
  SetShown("storyEnd", isLast);
  Need<Animator>("story").Play("pass");
}

void TutorialWnd::ShowFirstSongPanel() {
  // Hides the whole group at once, without the fade that Hush() gives it.
  SetShown("hints", false);
  SetShown("firstSongPanel", true);
  GameFlow::SetTips("hint_steer");
}

void TutorialWnd::OnClose() { GameFlow::HideTips(); }

void TutorialWnd::OnPlayFirstSongClick() {
  const int songId = gameState().playSong->SongId;
  AnalyticHelper::QVSongEvent(AnalyticsEventId::btn_firstsong_play, songId);
  // The active window's name is read here, before Close().
  AnalyticHelper::QVFireEvent(AnalyticsEventId::gt_button_play,
                              {{"window", screens().ActiveWindowName()}, {"source", "lesson"}});
  ReportFirstPlay(songId);
  Close();
  engine().messages->Send(MessageNames::LevelRePlay, 0);
}

void TutorialWnd::OnSkipClick() {
  gameState().NeedTutorial = 0;
  GameFlow::LoadScene(SceneNames::Home);
}

}  // namespace skip
