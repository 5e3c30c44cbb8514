#pragma once

#include <unicode/unistr.h>

#include "ui/windows/Window.h"

namespace skip {

// Lists the music in the player's music folder, and fewer while one types a part
// of a name. A tap makes a song of one; a pull at the list looks through the folder again.
class DIYSearchWnd : public WindowBase<DIYSearchWnd> {
 public:
  static void StartDIY(const std::string& path);

 protected:
  void OnCreate() override;

 private:
  Sequence FindMusic();
  Sequence LookForMusic();
  void Search(const std::string& text);
  void ShowPicker();

  struct MusicName {
    icu::UnicodeString folded;  // without a difference between small and large letters
    std::string path;
  };
  std::vector<MusicName> files;
};

}  // namespace skip
