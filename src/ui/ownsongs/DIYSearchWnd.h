#pragma once

#include <unicode/unistr.h>

#include <optional>

#include "shell/prefs/Saved.h"
#include "ui/windows/Window.h"

namespace skip {

// Lists the music in the player's music folder, and fewer while one types a part
// of a name. A tap makes a song of one, with many stones or with few; a pull at the list
// looks through the folder again.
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
  void Search(const std::string& text);
  void ShowPicker();
  void ShowCalm();

  struct MusicName {
    icu::UnicodeString folded;  // without a difference between small and large letters
    std::string path;
  };
  std::vector<MusicName> files;
  Saved<int> calm{"OwnMusic.Calm", 0};  // 1: few stones
};

}  // namespace skip
