#pragma once

#include "ui/widgets/UIWidget.h"

namespace skip {

// On the ready screen of a song whose sky is a picture. A picture file that is
// dropped on the window takes its place; a tap changes between the two.
class OwnSky : public UIWidget {
 public:
  void OnCreated() override;
  void OnFrame() override;

 private:
  void OnClickBackground();
  void MarkSeen();
  static void AskForPicture();
  Sequence Take(std::string file);
  static void Use(bool own);
};

}  // namespace skip
