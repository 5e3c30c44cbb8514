#pragma once

#include <vector>

#include "engine/core/Collider.h"
#include "engine/core/Object.h"

namespace skip {

// What stands and floats along the road of a harbour. Boxes that travel with
// the pebble touch it; their tags say what for.

// Swings aside as the pebble passes. The more touch it at once, the less each adds.
class Building : public Component, public ContactTaker {
 public:
  int m_leftRight = 0;  // 1: backwards, 2: forwards, else it stays

  void SetOriPos();  // home again

  void OnStarted() override;
  void OnContactBegin(Collider& other) override;

 private:
  Vec3 home{0}, wanted{0};
  int hits = 0;
  bool pushed = false;
};

// The end of a row: when the pebble comes to it, the row steps ahead by the
// length after which it repeats, and all that was pushed stands at home again.
class EndBuilding : public Component, public ContactTaker {
 public:
  std::vector<Ref<Building>> m_buildings;
  void OnStarted() override;
  void OnContactBegin(Collider& other) override;
};

// The same for lights, which come on a moment after the scene.
class EndEffect : public Component, public ContactTaker {
 public:
  void OnStarted() override;
  void OnContactBegin(Collider& other) override;
};

}  // namespace skip
