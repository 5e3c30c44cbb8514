#pragma once

#include <string>

#include "engine/core/Component.h"

namespace skip {

class RawImage;
class Slider;
class Text;

// The first thing a player sees. It shows how far the start has come and then
// hands over: to the first song on a first start, later to the home scene.
class SplashScene : public Component {
 public:
  void OnStarted() override;
  void OnDestroyed() override;

  // For what the start has waited for: its own words go.
  void MakeRoom() { Run(FadeOut()); }

  // Pictures a second: on small machines half as many, where that is wanted.
  static int ChooseFrameRate();

  // --- authored
  Ref<Object> howFar;       // bar and figures, seen only where the start takes long
  Ref<Slider> loadBar;      // 0 to 100
  Ref<Text> showTipObject;  // the same in figures
  Ref<Object> curtain;      // all of it, with an alpha group
  Ref<RawImage> lastSeen;   // of the lake, while the first song opens beneath it

 private:
  Sequence Start();
  // What the player must know before anything is won or lost.
  Sequence TellOfSavedValues();
  Sequence HandOver(std::string scene);
  // Whether the start ends in a song: the first one, or for one test group the last.
  static bool ChooseSong();
  Sequence KeepLake();
  Sequence FadeOut();
  void ShowProgress(int percent);
  static void CountReturn();
  bool told = false, songStands = false;
};

}  // namespace skip
