#pragma once

#include "ui/widgets/UIResourceItem.h"

namespace skip {

class Text;

// Who plays, on the left of the bar: the level leads to the player's page, the worn
// pebble to the shelf.
class UIProfile : public UIWidget {
 protected:
  void Initialize() override;
};

// The player's level, stars and gems at the top of a screen. It reads the
// account anew whenever the message UpdateResource comes.
class UIResourceBar : public UIWidget {
 public:
  Object& GetDiamondTF() const { return gem->Icon(); }  // where flying gems land
  void ShowProfile(bool shown) { Profile->SetActive(shown); }
  void ComeHome();  // home tells once more of a level that is new since the last visit

  // --- authored
  Ref<UIResourceItem> level, star, gem;
  Ref<Object> expBar;        // as wide as the level is full
  Ref<Object> expGainPopup;  // after a song, for a while
  Ref<Text> expGainText;

 protected:
  void Initialize() override;

 private:
  void Refresh();
  void ShowLevel();
  void ShineForLevel();
  float ExpFill() const;
  void ShowExpFill(float seconds);
  void ShowExpText();
  void CountTap();
  Ref<UIProfile> Profile;
  int shownLevel = 0, levelAtHome = 0;  // a new one is kept back until it can be seen
  int cheatNum = 0;                     // taps on the stars in a row
};

}  // namespace skip
