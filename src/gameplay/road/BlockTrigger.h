#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

class Drawable;
class HitLook;
class KuaiSideMove;
class BallXFollow;
class Pickup;
struct NotePoint;

enum class Landing { None = 0, Perfect = 1, Good = 2, Death = 3, LifeLost = 4 };

// A stone on the lake. It judges how the pebble lands on it, by the distance to
// its middle alone, and gives way under it. Stones come from the pool and are
// used again and again.
//
// Every stone has the child "normal", shown until it is hit, and may have
// "hit", shown from then on, and "ride", shown while it carries the pebble.
class BlockTrigger : public Component {
 public:
  static constexpr float kPerfect = 1;     // from the middle, on every stone
  static constexpr int kWeatherBurst = 3;  // what a note's event asks of the weather

  Ref<Drawable> surface;  // fades away after a landing
  bool isFalse = false;   // a decoy: it looks the same all the time

  // Takes up its place for a note; a decoy gets the note of the stone it lies beside.
  void Init(NotePoint& note);
  // The pebble comes down here. Books points and lives, and ends the run when it
  // has missed; in a screw run and after a revive it is safe from that.
  Landing Land(const Vec3& pebble, bool safe);
  void GiveWay(bool perfect);  // under the pebble
  void TakeGems();
  void LeaveOutGems();  // the pebble has had them
  // Gives this stone, its decoys and all that hangs on it back to the pool.
  void RecycleObj();

  NotePoint* block = nullptr;
  std::vector<Ref<BlockTrigger>> XJList;  // its decoys
  // What lies on it, and what stands at its sides.
  Ref<Object> star, highPoint, arrow, find, hitEffect, lights;
  void TakeOff(Ref<Object>& marker);

  // Moves it to another lane, and its decoys with it.
  void MoveTo(float x);
  // Its middle in so many seconds.
  float XIn(float seconds) const;
  // Under the pebble, up to the wall.
  void Carry(bool pebble);

  void OnCreated() override;
  void OnFrame() override;

 private:
  enum class Motion { Rest, Sinking, Sunk, Rising };

  Landing Judge(float distance, bool decoy, bool safe) const;
  float HalfWidth(bool safe) const;
  BlockTrigger* DecoyUnder(float x) const;
  bool Carries() const;  // the pebble stays on it for a while
  void Sink(bool perfect);
  void Rise();
  void Move(float elapsed);
  void Fade(float elapsed);
  void ShowHitObject(bool hit);

  Ref<Object> normalObject, hitObject, rideObject;
  // On it and below it, as long as it is there.
  std::vector<HitLook*> looks;
  std::vector<Pickup*> gems;
  KuaiSideMove* mover = nullptr;
  BallXFollow* follower = nullptr;

  Motion motion = Motion::Rest;
  float restHeight = 0;
  float visibleFor = 0;  // seconds, while it fades; 0: it does not
};

}  // namespace skip
