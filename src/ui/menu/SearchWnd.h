#pragma once

#include "data/tables/SongTable.h"
#include "ui/windows/Window.h"

namespace skip {

// Finds songs while one types their name or their author, or by a tap on one of the
// authors; below stand some that many play.
class SearchWnd : public WindowBase<SearchWnd> {
 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void ListArtists();
  void ShowArtist(const std::string& name);
  void Search();
  void ShowTyped();
  void ShowFound(const SongList& found, bool asked);

  std::vector<std::string> artists;
  std::string chosen;  // of them; empty: the field counts
};

}  // namespace skip
