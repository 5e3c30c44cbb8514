#pragma once

#include "data/tables/SongTable.h"
#include "engine/core/Listeners.h"
#include "hub/GameFlow.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

// One song wherever songs are listed: what it is, how well the player knows it
// and, while it is closed, what opens it. A tap plays or opens it; a tap on its
// cover lets one hear a part of it.
class UISongItem : public DataWidget<SongRef>, public ISongBehaviorListener {
 public:
  int GetSongId() const { return Data() ? Data()->SongId : -1; }
  // What the player has made of the song may have changed.
  void Refresh() { OnUpdate(); }
  void UnLockSongUI();          // the same, and it shines: the song has just been opened
  void ShowMoreHotSongsItem();  // as many play it, which a closed song says then
  void ShowReward();            // it shines if a level has opened the song, until that is played

  // --- taps, which other screens may stand for
  virtual void OnClickCard();
  void OnClickAdEnter();   // a house card opens the song
  void OnClickTryEnter();  // or lends it for one play

  void LevelUpTryPlay(int id);  // plays a part of this song, if it is the card's

  void OnSongBehavior() override;  // the music of the menu has changed
  void OnDestroyed() override;

  // It shows its song anew. Guests may add a way to open it.
  Listeners<> drawn;

 protected:
  void Initialize() override;
  void OnUpdate() override;
  // What keeps the song closed, by the catalogue. Some cards have a rule of their own.
  virtual SongLockType Lock() const;
  virtual void ShowLock();
  void ShowWaysIn(const SongStyle& style);
  // Its edge, while it has nothing else to say. Those of an event come with it.
  virtual std::string_view Background() const;
  void Shine();

 private:
  // --- what it shows (UISongItem.cpp)
  void KeepWordsClear();
  void ShowTimeLeft();
  void SetBackground(bool plays);

  // --- playing and opening (SongItemActions.cpp)
  void OnClickCostEnter();
  void AskForCard(RewardAdType purpose);
};

// On the result a house card opens every closed song.
class UISongItemAD : public UISongItem {
 protected:
  SongLockType Lock() const override { return SongLockType::ADUnlock; }
};

}  // namespace skip
