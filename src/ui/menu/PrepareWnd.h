#pragma once

#include "data/tables/SongData.h"
#include "data/tables/WeaponTable.h"
#include "ui/windows/Window.h"

namespace skip {

// The song lies ready on the lake: its name, its best results, three ways to
// play it. The first touch on the water begins it.
class PrepareWnd : public WindowBase<PrepareWnd> {
 public:
  void ShowBest();  // of the way in which the song would be played

 protected:
  void OnCreate() override;

 private:
  void BindModes();
  void ShowSong();
  void SetHighthead();
  void ChooseMode(SongMode mode);
  void OnTapToStart();
  void OnClickHome();
  void ShowGunSide();  // for riders that hold something
  void OnClickGunSide();

  // The player's pebbles, one after the other, lead to the shelf.
  void StartWeaponShowcase();
  void ShowNextWeapon();
  void OnClickWeapon();
  int nextWeapon = WeaponData::kFirst;
  Saved<bool> cupsPlayed{"CupsPlayed", false};
};

}  // namespace skip
