#include "hub/start/SceneBase.h"

#include "hub/GameFlow.h"
#include "hub/start/MainScript.h"
#include "shell/doors/Screens.h"

namespace skip {

void SceneBase::Initialize() {
  MainScript::Instance().Initialize();
  GameFlow::ShowLoading(true);
}

void SceneBase::OnStarted() { Run(Start()); }

Sequence SceneBase::Start() {
  co_await MainScript::WaitForReady();
  screens().ClearStage();
  co_await SceneInitSequence();
}

Sequence SceneBase::SceneInitSequence() {
  MainScript::Instance().LevelLoadFinish();
  co_return;
}

}  // namespace skip
