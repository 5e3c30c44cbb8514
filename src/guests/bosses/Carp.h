#pragma once

#include "engine/core/Component.h"

namespace skip {

struct NotePoint;

// An old carp that comes up from behind and swims beside the pebble, and beside
// whoever else swims there. At every tap it leaps, and is a little larger.
class Carp : public Component {
 public:
  void Come();
  void Grow(float share);  // 1: as large as it gets
  void Leave() { stays = false; }
  void OnLateStep() override;

 private:
  bool stays = false;
  float side = 1, behind = 0;  // the pebble
};

// A sea urchin on the stone of its note, for as long as that is near. Touched, it bursts.
class Urchin : public Component {
 public:
  const NotePoint* note = nullptr;
  void Burst();
  void OnFrame() override;
};

}  // namespace skip
