#pragma once

#include <deque>
#include <string>

#include "shell/core/ComponentSingleton.h"

namespace skip {

// A music file can also be dropped on the window, or chosen in the desktop's own dialog: it
// becomes a song as soon as the player is at home, and several do so one after another.
class SongImportReceiver : public ComponentSingleton<SongImportReceiver> {
 public:
  void onSongExportFinish(const std::string& filePath);
  bool HasMore() const { return !waiting.empty(); }
  void GiveUp() { waiting.clear(); }

  void OnFrame() override;

 private:
  std::deque<std::string> waiting;
};

}  // namespace skip
