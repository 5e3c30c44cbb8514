#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace skip {

class TutorialWnd;

// A hint and the seconds of the song between which it is seen.
struct InGameTutorialData {
  float startTime = 0, endTime = 0;
  std::string imgNameStr;     // the part of TutorialWnd that shows it
  std::string txtContentStr;  // in its place a line of the story: the key of its words
  bool isShow = false;
};

// Gives the player of the very first song a word at the right moment, and one
// more after the first fall in which a finger steered. The song's template says
// which and when.
class InGameTutorialManager : public Component {
 public:
  std::vector<InGameTutorialData> inGameTutorialDatas;

  void OnCreated() override;
  void OnFrame() override;

 private:
  void Begin();
  void ProcessTutorial(TutorialWnd& window);
  void ShowMissTips();
  bool missTipPending = false;
  bool steered = false;  // a finger lay on the water when the pebble fell
};

}  // namespace skip
