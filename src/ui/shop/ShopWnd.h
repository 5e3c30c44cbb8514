#pragma once

#include "ui/windows/Window.h"

namespace skip {

// The shop: the pebble that the player throws now, a surprise from the lake, and
// below them the shelf with all pebbles. A second page has gems for those who rest
// at the lake. It is a tab of home, and one can come here from a song that lies ready.
class ShopWnd : public WindowBase<ShopWnd> {
 public:
  static constexpr int kPebbles = 1, kGems = 3;  // pages
  void ChangeBtnStay(int page);                  // as if its tab were tapped
  // Opened from a song: it leads back there.
  void ShowWayBack();

 protected:
  void OnCreate() override;
  void OnShow() override;
  void OnActive() override;

 private:
  void BindPages();
  void ShowPage(int page);
  void RefshRandomBtn();
  void OnRandomClick();
  void GoBack();

  int CurrenPage = 0;  // none yet
};

}  // namespace skip
