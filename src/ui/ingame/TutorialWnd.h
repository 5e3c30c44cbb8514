#pragma once

#include <string>

#include "ui/windows/Window.h"

namespace skip {

// The hints of the very first song, each of them faded in and out over the road.
// Whoever ends that song in its middle is asked here how to go on.
class TutorialWnd : public WindowBase<TutorialWnd> {
 public:
  void ShowHint(const std::string& hint, bool shown);
  void ShowMissTips(const std::string& key);  // for some seconds, in place of any other hint
  bool ShowsMissTips() const;
  // While the song itself has something to say, its lesson is silent.
  void Hush(bool hush);
  // A line of the story, for some seconds; a mark below says that it was the last.
  void ShowStroy(const std::string& key, bool isLast);
  void ShowFirstSongPanel();

 protected:
  void OnCreate() override;
  void OnClose() override;

 private:
  void OnPlayFirstSongClick();
  void OnSkipClick();

  bool hushed = false;
};

}  // namespace skip
