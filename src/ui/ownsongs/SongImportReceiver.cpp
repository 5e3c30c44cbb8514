#include "ui/ownsongs/SongImportReceiver.h"

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Registered.h"
#include "engine/host/Device.h"
#include "shell/core/GameLog.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/ownsongs/DIYSearchWnd.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<SongImportReceiver> registered{"SongImportReceiver"};

void SongImportReceiver::OnFrame() {
  for (const std::string& file : {engine().input->DroppedFile(), engine().device->PickedMusic()})
    if (!file.empty()) onSongExportFinish(file);
}

// Elsewhere the player is busy with something else.
void SongImportReceiver::onSongExportFinish(const std::string& filePath) {
  GameLog::Info("A music file has come: {0}", filePath);
  const Window* active = WindowManager::ActiveWindow();
  const bool atHome =
      dynamic_cast<const MainUIWnd*>(active) || dynamic_cast<const DIYSearchWnd*>(active);
  if (atHome && engine().input->uiEnabled) DIYSearchWnd::StartDIY(filePath);
}

}  // namespace skip
