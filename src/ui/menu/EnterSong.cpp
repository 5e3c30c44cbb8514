#include "ui/menu/EnterSong.h"

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioManager.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/doors/Screens.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/widgets/UIMainMenu.h"
#include "ui/widgets/UIResourceBar.h"
#include "ui/windows/Backgrounds.h"
#include "ui/windows/UIRoot.h"
#include "ui/windows/WindowManager.h"

namespace skip {
namespace {

struct Starting {
  SequenceHandle sequence;
};

Sequence Leave(SongRef song) {
  co_await Seconds{0.15f};  // the tap is seen and heard first
  gameState().SetPlaySong(song);
  if (MainUIWnd::Exist()) {
    MainUIWnd::Instance().SetPositionRecord();
    if (Window* shown = WindowManager::ActiveWindow()) shown->FadeClose(false);  // home or search
    UIRoot::Instance()->MainMenu().Fade();
    UIRoot::Instance()->ResourceBar().Fade();
    BackgroundExtWnd::Setbg();  // the loading screen shows the same picture
    BackgroundExtWnd::PlayVisiable(true, GameTuning::UI_Fade_Time);
    AudioManager::Instance().FadeOutMusic(GameTuning::UI_Fade_Time);
    co_await Seconds{GameTuning::UI_Fade_Time};
  }
  GameFlow::LoadScene(SceneNames::Song);
}

}  // namespace

bool IsOpen(const SongData& song) { return song.IsUnLock() == 1 || song.IsDailyFreeSong() == 1; }

void EnterSong(const SongRef& song) {
  SequenceHandle& starting = engine().Own<Starting>().sequence;
  if (starting.Running()) return;
  GameFlow::PlaySound(GameConst::Sound_Click);
  screens().SetInputMask(true);  // the song's scene lowers it
  engine().messages->Send(MessageNames::SetInsertEquipActive, false);
  if (song->IsDailyFreeSong() == 1) gameState().SetDailySongPlayed(song->SongId);
  gameState().EndAudition();  // the part that is heard fades with the screen
  AnalyticHelper::QVFireEvent(AnalyticsEventId::gt_button_play);
  starting = UIRoot::Instance()->Run(Leave(song));
}

}  // namespace skip
