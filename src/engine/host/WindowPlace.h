#pragma once

#include <string>

struct SDL_Window;

namespace skip {

// The game's window on the desktop: it opens as it was left.
class WindowPlace {
 public:
  // That of the player, which keeps it; empty: nowhere does.
  explicit WindowPlace(const std::string& folder);
  SDL_Window* Open(const char* title);  // none when there can be no window
  void Follow();                        // after each move and change of size
  void SwitchFullScreen();
  void Keep() const;

 private:
  void Read();
  void FitDesktop();

  std::string file;
  SDL_Window* window = nullptr;
  // As it stands between others, with its frame.
  int x = 0, y = 0, width = 0, height = 0;
  bool fullScreen = false, maximized = false;
};

}  // namespace skip
