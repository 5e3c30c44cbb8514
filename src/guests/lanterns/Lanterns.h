#pragma once

#include "engine/core/Component.h"
#include "engine/core/Prototype.h"
#include "gameplay/song/PlayStats.h"

namespace skip {

struct NotePoint;

// Where a new part of the song begins, a lantern stands on the stone. A landing there
// lights it. Whoever falls later on is back at the last one that burns, with what the
// run had brought by then, and that one goes out.
class Lanterns : public Component {
 public:
  void OnCreated() override;
  void OnFrame() override;

 private:
  void Forget();
  static bool IsCheckPoint(const NotePoint& note);
  void Light(const NotePoint& note);
  Sequence GoBack(float second);

  Template lantern;
  float burning = -1;  // second of the last stone with a light; below 0: there is none
  RunCounts counted;   // by then
};

}  // namespace skip
