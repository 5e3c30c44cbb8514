#pragma once

#include "ui/windows/Window.h"

namespace skip {

// What a test run was last begun with.
struct PlayerStartData {
  float playerSpeedValue = 25, groundSpeedValue = 10;
  int defaultMusicIndex = 0;

  std::string Text() const;
  static PlayerStartData Read(const std::string& text);
};

// Begins a test run: how fast the song goes, how fast what passes beside the road
// becomes, and which song. It remembers all three.
class StartPanel : public WindowBase<StartPanel> {
 public:
  ECanvasLayer CanvasLayer() const override { return ECanvasLayer::Guide; }

 protected:
  void OnCreate() override;

 private:
  void BindSpeed(const char* control, const char* label, float& speed);
  void ListSongs();
  void LoadScene();

  PlayerStartData startData;
};

}  // namespace skip
