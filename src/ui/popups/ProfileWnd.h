#pragma once

#include "data/tables/WeaponTable.h"
#include "ui/windows/Window.h"

namespace skip {

// How far the player has come: stars, crowns, songs and pebbles, each of how many. Below
// them all pebbles pass by, grey as long as they are somebody else's.
class ProfileWnd : public WindowBase<ProfileWnd> {
 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void ShowRow(const std::string& row, int value, int most);
  void ShowShelf(const std::vector<WeaponRef>& pebbles);
  void OnClickPebble(const WeaponRef& pebble, int index);
  static std::string MakeRandomName();
};

}  // namespace skip
