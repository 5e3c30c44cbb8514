#pragma once

#include <string>

#include "data/tables/SongTable.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// What the card of a player's own song has beside all that a song card does: it
// can be removed. The card of a music file that is no song yet makes it one.
class DIYSongItem : public UIWidget {
 public:
  void SetData(const SongRef& song);
  void SetData(const std::string& path);  // of a file

 private:
  static void AskToRemove(const SongRef& song);
};

}  // namespace skip
