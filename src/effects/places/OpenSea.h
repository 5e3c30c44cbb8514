#pragma once

#include "engine/core/Prototype.h"

namespace skip {

struct NotePoint;

// On the open sea the water answers the stones: it sprays from leaning ones and
// along spirals, and wide ones send a wave over the whole picture.
class OpenSea : public Component {
 public:
  Template spray, sound;
  void OnCreated() override;

 private:
  void Answer(const NotePoint& note);
};

}  // namespace skip
