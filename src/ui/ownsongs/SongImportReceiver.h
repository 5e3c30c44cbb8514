#pragma once

#include <string>

#include "engine/core/Component.h"

namespace skip {

// At home a music file can also be dropped on the window, or chosen in the desktop's own
// dialog: it becomes a song at once.
class SongImportReceiver : public Component {
 public:
  void onSongExportFinish(const std::string& filePath);
  void OnFrame() override;
};

}  // namespace skip
