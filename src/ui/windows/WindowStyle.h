#pragma once

namespace skip {

// What stands around a window while it is the active one, and how it is placed.
class WindowStyle {
 public:
  enum Flag {
    KeepOriginal = 1,   // bar and menu stay as they are, above this window
    ShowResources = 2,  // the resource bar
    Background = 4,     // the shared background behind it
    Return = 8,         // the common return button
    MainMenu = 16,      // the tab bar
    CullingMask = 32,   // the UI camera draws nothing but this window's layer
    HideResources = 64,
    InRootLayer = 128,     // reaches under notches and rounded corners
    BackgroundBlur = 256,  // the screen behind it, blurred
    HideProfile = 512,     // of the resource bar
    IgnoreBlur = 1024,     // leaves a blur as it is
  };

  constexpr WindowStyle(int option = 0) : option(option) {}
  constexpr bool Contains(int flags) const { return (option & flags) != 0; }
  constexpr bool IsEmpty() const { return option == 0; }
  constexpr WindowStyle operator+(int flags) const { return option | flags; }
  constexpr WindowStyle operator-(int flags) const { return option & ~flags; }

  int option;
};

}  // namespace skip
