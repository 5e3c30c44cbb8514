#pragma once

#include "ui/windows/Window.h"

namespace skip {

// How far the player has come: stars, crowns, songs and pebbles, each of how many.
class ProfileWnd : public WindowBase<ProfileWnd> {
 protected:
  void OnCreate() override;

 private:
  void ShowRow(const std::string& row, int value, int most);
  static std::string MakeRandomName();
};

}  // namespace skip
