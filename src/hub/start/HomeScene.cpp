#include "hub/start/HomeScene.h"

#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/core/Registered.h"
#include "hub/GameFlow.h"
#include "shell/FixedKeys.h"
#include "shell/doors/Screens.h"

namespace skip {

class LoadingWnd;
class MainUIWnd;

static const Registered<HomeScene> registered{"HomeScene"};
static const Registered<LauncherScene> registeredLauncher{"LauncherScene"};

void HomeScene::OnStarted() {
  if (gameState().IsNeedTutorial()) {
    ChooseFirstSong();
    GameFlow::Close<LoadingWnd>();
    GameFlow::LoadScene(SceneNames::Song);
  } else {
    GameFlow::OpenWnd<MainUIWnd>();
    screens().ShowFirstTab();
  }
  gameState().SelectedTheme = 0;  // home wears it by now
}

Sequence LauncherScene::SceneInitSequence() {
  GameFlow::ShowLoading(false);
  GameFlow::LoadScene(SceneNames::Home);
  co_return;
}

void HomeScene::ChooseFirstSong() {
  gameState().NeedTutorial = 2;
  const SongRef song = SongTable::Instance().GetFirstSong();
  song->SetIsUnLock(1);
  song->IsHard() = SongMode::Normal;  // the lesson speaks of its stars
  gameState().SetPlaySong(song);
  gameState().IsFirstSong = true;
}

}  // namespace skip
