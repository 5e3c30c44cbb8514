#pragma once

#include "data/tables/SongTable.h"
#include "data/tables/WeaponTable.h"

namespace skip {

enum class CardQuality { Normal, Middle, High };
// What the button of an opened card does.
enum class BtnType {
  Video,  // gems; a house card brings five times as many
  Equip,  // a pebble to wear
  Open,   // several songs to look at
  Play    // one song
};

// The prize on one card.
struct RewardCardData {
  CardQuality cardQuality = CardQuality::Normal;
  int DiamonCount = 0;
  WeaponRef skinData;
  SongList songs;
  BtnType Button() const;

  // There is always a prize: where pebbles or songs have run out, gems take their place.
  static RewardCardData Draw();
  // The player owns it from here on, whatever happens to the screen.
  void Grant() const;

 private:
  bool TakePebble();
  bool TakeSongs();
};

}  // namespace skip
