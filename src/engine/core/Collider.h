#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

// A box that notices other boxes. Nothing is pushed: both sides' takers are
// told, once when they meet, then at every fixed step while they touch.
class Collider : public Component {
 public:
  Vec3 center{0};
  Vec3 size{1};

  // The box around it in the world.
  void Bounds(Vec3& min, Vec3& max) const;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class World;
  std::vector<Ref<Collider>> touched;
};

// Implemented by components on a collider's object, or above it.
class ContactTaker {
 public:
  virtual ~ContactTaker() = default;
  virtual void OnContactBegin(Collider&) {}
  virtual void OnContact(Collider&) {}
};

}  // namespace skip
