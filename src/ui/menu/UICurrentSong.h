#pragma once

#include "data/tables/SongTable.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// The large card above the song list: the song that was played last, ready to
// be played again.
class UICurrentSong : public DataWidget<SongRef> {
 protected:
  void Initialize() override;
  void OnUpdate() override;
};

}  // namespace skip
