#pragma once

#include <string>

#include "engine/core/Component.h"

namespace skip {

class Image;
class ParticleSystem;

// One of the three marks on the bar of a song: a star, in hard mode a crown, in
// cup mode a cup. It lights up when the pebble has won it.
class ComStar : public Component {
 public:
  void SetThreshold(float share);  // its place along the song
  void ActiveStar(bool lit);
  bool flies = true;  // up from the pebble, if its bar is there; off where that is out of sight

  void OnStarted() override;

  // --- authored
  Ref<Image> starBg, star;
  Ref<ParticleSystem> activeEffect;  // as it lights up

 private:
  void FlyIn();
  void Light();
  bool isLit = false;
  std::string kind;  // the name of its picture
};

}  // namespace skip
