#pragma once

#include <deque>
#include <optional>
#include <string>

#include "shell/core/ComponentSingleton.h"

namespace skip {

class SongData;

// A music file can also be dropped on the window, or chosen in the desktop's own dialog: it
// becomes a song as soon as the player is at home, and several do so one after another.
class SongImportReceiver : public ComponentSingleton<SongImportReceiver> {
 public:
  void onSongExportFinish(const std::string& filePath);
  // A song whose file holds another recording than its road; it is listened to again.
  bool TakeRecordedAnew(const SongData& song);
  bool HasMore() const { return !waiting.empty(); }
  void GiveUp() { waiting.clear(); }

  void OnFrame() override;

 private:
  struct Waiting {
    std::string file;
    std::optional<bool> calm;  // none: as the player last chose
  };
  std::deque<Waiting> waiting;
};

}  // namespace skip
