#pragma once

namespace skip {

// What stands around a window while it is the active one, and how it is placed.
class WindowStyle {
 public:
  enum Flag {
    KeepOriginal = 1,   // bar and menu stay as they are; the bar can be read above this window
    ShowResources = 2,  // the resource bar
    Background = 4,     // the shared background behind it
    Return = 8,         // the common return button
    MainMenu = 16,      // the tab bar
    CullingMask = 32,   // all other screens fade away while it is open
    HideResources = 64,
    InRootLayer = 128,     // reaches under notches and rounded corners
    BackgroundBlur = 256,  // all that lies below it stands still and soft
    HideProfile = 512,     // of the resource bar only the purse
    IgnoreBlur = 1024,     // may lie over a soft background, which else clears up below it
    Notice = 2048,         // holds wherever the player is; all else goes when a song or home begins
  };

  constexpr WindowStyle(int option = 0) : option(option) {}
  constexpr bool Contains(int flags) const { return (option & flags) != 0; }
  constexpr WindowStyle operator+(int flags) const { return option | flags; }
  constexpr WindowStyle operator-(int flags) const { return option & ~flags; }

  int option;
};

}  // namespace skip
