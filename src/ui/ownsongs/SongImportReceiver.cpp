#include "ui/ownsongs/SongImportReceiver.h"

#include "engine/core/Engine.h"
#include "engine/core/Input.h"
#include "engine/core/Registered.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/ownsongs/DIYSearchWnd.h"
#include "ui/windows/WindowManager.h"

namespace skip {

static const Registered<SongImportReceiver> registered{"SongImportReceiver"};

void SongImportReceiver::OnFrame() {
  const std::string& file = engine().input->DroppedFile();
  if (!file.empty()) onSongExportFinish(file);
}

// Elsewhere the player is busy with something else.
void SongImportReceiver::onSongExportFinish(const std::string& filePath) {
  const Window* active = WindowManager::ActiveWindow();
  const bool atHome =
      dynamic_cast<const MainUIWnd*>(active) || dynamic_cast<const DIYSearchWnd*>(active);
  if (atHome && engine().input->uiEnabled) DIYSearchWnd::StartDIY(filePath);
}

}  // namespace skip
