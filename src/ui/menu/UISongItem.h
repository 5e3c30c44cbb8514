#pragma once

#include "data/tables/SongTable.h"
#include "hub/GameFlow.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// One song wherever songs are listed: what it is, how well the player knows it
// and, while it is closed, what opens it. A tap plays or opens it; a tap on its
// cover lets one hear a part of it.
class UISongItem : public DataWidget<SongRef>,
                   public ISongBehaviorListener,
                   public AdRewardReceiver {
 public:
  int GetSongId() const { return Data() ? Data()->SongId : -1; }
  // What the player has made of the song may have changed.
  void Refresh() { OnUpdate(); }
  void UnLockSongUI();  // the same, and it shines: the song has just been opened

  // --- taps, which other screens may stand for
  void OnClickCard();
  void OnClickAdEnter();  // a house card opens the song

  void OnSongBehavior() override;  // the music of the menu has changed
  void OnAdRewarded() override;

  // It shows its song anew. Guests may add a way to open it.
  Listeners<> drawn;

  // Authored: on the result screen a house card opens every closed song.
  bool opensForCard = false;

 protected:
  void Initialize() override;
  void OnUpdate() override;

 private:
  SongLockType Lock() const;

  // --- what it shows (UISongItem.cpp)
  bool OpenIfEarned();
  void ShowLock();
  void ShowTimeLeft();

  // --- playing and opening (SongItemActions.cpp)
  void OnClickCostEnter();
  void AskForCard(RewardAdType purpose);
  void Open(const SongRef& song);

  SongRef asked;         // the song that a house card was asked for
  bool forOnce = false;  // it may be played then, and stays closed
};

}  // namespace skip
