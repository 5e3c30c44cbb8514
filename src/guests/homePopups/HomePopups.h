#pragma once

#include "engine/core/Component.h"
#include "shell/prefs/Saved.h"

namespace skip {

// What home has to tell once it stands, one thing at most: a song that a new level
// has brought; songs for which the gems suffice; songs that one quiet pause opens.
class HomePopups : public Component {
 public:
  // Each is false when there is nothing to show.
  static bool ShowLevelUp(int level);
  static bool ShowGlodFillPop();
  static bool ShowMoreSongs();

  void OnCreated() override;

 private:
  bool PopUp();
  static bool NewLevel();
  bool GemsToSpend();
  bool NeedShowMoreSongs() const;

  bool isfromSettleWnd = false;  // home was reached from a result
  SavedDay gemsShown{"HomePopups.GemsShown", kLongAgo};
  Saved<int> canPopMoreHotSongs{"canPopMoreHotSongs", 1};
};

}  // namespace skip
