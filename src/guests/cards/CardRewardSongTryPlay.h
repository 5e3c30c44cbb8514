#pragma once

#include "data/tables/SongTable.h"
#include "hub/GameFlow.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// On the cover of a song that a card has brought: it plays a part of it, with a
// record that turns as long as one hears it, and falls silent at a tap.
class CardRewardSongTryPlay : public DataWidget<SongRef>, public ISongBehaviorListener {
 public:
  void OnSongBehavior() override;

 protected:
  void Initialize() override;
  void OnUpdate() override;
};

}  // namespace skip
