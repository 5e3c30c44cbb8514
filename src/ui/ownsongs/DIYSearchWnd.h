#pragma once

#include <optional>

#include "shell/prefs/Saved.h"
#include "ui/windows/Window.h"

namespace skip {

// Lists the music in the player's music folder, album by album, and fewer while one types a
// part of a name, an artist or an album. A tap makes a song of one, with many stones or with
// few; a pull at the list looks through the folder again.
class DIYSearchWnd : public WindowBase<DIYSearchWnd> {
 public:
  static void StartDIY(const std::string& path, std::optional<bool> calm = {});
  static bool IsBusy();  // making a song

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  Sequence FindMusic();
  Sequence LookForMusic();
  Sequence SortMusic();
  void Search(const std::string& text);
  void ShowPicker();
  void ShowCalm();

  struct Music {
    std::string words;  // its album and name, in plain small letters
    std::string path;
  };
  std::vector<Music> files;
  Saved<int> calm{"OwnMusic.Calm", 0};  // 1: few stones
};

}  // namespace skip
