#pragma once

#include "engine/core/Component.h"

namespace skip {

class Text;

// Slides a text that is longer than its place to and fro, so that all of it can
// be read. Stands on the place with a RectMask, whose sides fade where it goes on.
class ComMarquee : public Component {
 public:
  Ref<Text> graphic;
  float speed = 1;    // units a frame
  float padding = 0;  // it slides so much further at either end
  int Index = -1;     // so many times to and fro; -1: for ever

  void OnCreated() override;
  void OnFrame() override;

 private:
  void Measure();
  void FadeSides();
  float room = 0, overflow = 0;  // how much of the text finds none
  float direction = -1;
  bool mirrored = false;
  float way = 1;  // -1: the text is read against the screen, so it starts at the other side
  int rest = 0;   // frames at an end, to begin to read
  int turns = 0;
};

}  // namespace skip
