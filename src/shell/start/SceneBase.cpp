#include "shell/start/SceneBase.h"

#include "shell/GameFlow.h"
#include "shell/doors/Screens.h"
#include "shell/start/MainScript.h"

namespace skip {

class LoadingWnd;

void SceneBase::Initialize() {
  MainScript::Instance().Initialize();
  GameFlow::ShowLoading(true);
}

void SceneBase::OnStarted() { Run(Start()); }

Sequence SceneBase::Start() {
  co_await MainScript::WaitForReady();
  screens().CloseAll({WindowType::Of<LoadingWnd>()});
  co_await SceneInitSequence();
}

Sequence SceneBase::SceneInitSequence() {
  MainScript::Instance().LevelLoadFinish();
  co_return;
}

}  // namespace skip
