#include "ui/menu/PrepareWnd.h"

#include "data/state/GameState.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "shell/GameFlow.h"
#include "ui/ingame/SongStart.h"
#include "ui/widgets/EventTriggerListener.h"

namespace skip {

class GuideWnd;

static const RegisteredWindow<PrepareWnd> registered{"PrepareWnd"};

void PrepareWnd::OnCreate() {
  WinStyle = WinStyle + WindowStyle::HideResources;
  BallCtrl::Instance().ShowTuoWei(false);
  GameScene::Instance()->ChooseDifficulty();
  EventTriggerListener::Get(Need("lake")).onPointerDown = [this](const PointerEvent&) {
    StartSong();
    Close();
  };
  gameState().ShowPlayGameWndNum += 1;
  if (gameState().ShowPlayGameWndNum < 2) GameFlow::OpenWnd<GuideWnd>();
}

}  // namespace skip
