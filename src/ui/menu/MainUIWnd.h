#pragma once

#include "ui/menu/UISongList.h"
#include "ui/windows/Window.h"

namespace skip {

// Home: the songs, and the way into them. Above them stands the song that was
// played last; tabs show all songs, those that many play, and the player's
// favourites.
class MainUIWnd : public WindowBase<MainUIWnd> {
 public:
  // Songs or the day have changed. Nothing while home is closed.
  static void UpdateAllSong();
  // One of the player's own has just been made: who is among the favourites finds it in sight.
  static void ShowNewSong(const SongRef& song);

  // Before home is left for a song: the next one opens on this tab, at this place.
  void SetPositionRecord() const;
  void SetBackToTop(bool toAllSongs = false) const;  // else of the tab that is shown

 protected:
  void OnCreate() override;
  void OnActive() override;

 private:
  void BindTabs();
  void ShowTab(int tab);
  void ShowCurrentSong();
  Sequence LetOnePopUp();
  static bool TryShowTryWeaponTips();
  static std::vector<SongRow> RowsOf(int tab);

  struct Tab {
    Ref<Object> page;
    Ref<UISongList> list;
    bool filled = false;
  };
  std::vector<Tab> tabs;
  int curTab = -1;
};

}  // namespace skip
