/*
 * Finds which boxes touch at a step and tells the components that listen. Enabled colliders stand
 * in the world's list; StepContacts compares each pair once, and the earlier of the two remembers
 * the touch, which tells a first meeting from a lasting one. Listeners are called only after all
 * pairs have been compared.
 */
#include "engine/core/Collider.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"

namespace skip {

static const Registered<Collider> registered{
    "Collider", {Field("center", &Collider::center), Field("size", &Collider::size)}};

void Collider::Bounds(Vec3& min, Vec3& max) const {
  const Mat4& world = object().WorldMatrix();
  const Vec3 middle(world * Vec4(center, 1));
  Vec3 half(0);
  // Each turned axis adds its share to the half size. A cube of size 2, turned by 45 degrees about
  // z, reaches 0.707 + 0.707 = 1.414 along x.
  for (int axis = 0; axis < 3; ++axis) half += glm::abs(Vec3(world[axis])) * (size[axis] / 2);
  min = middle - half;
  max = middle + half;
}

void Collider::OnEnabled() { engine().world->colliders.push_back(this); }

void Collider::OnDisabled() {
  std::vector<Collider*>& others = engine().world->colliders;
  std::erase(others, this);
  touched.clear();
  // A touch is noted on one side only, so the others must forget this one too; when it is enabled
  // again, the meeting counts as new.
  for (Collider* other : others) std::erase(other->touched, this);
}

namespace {

struct Room {
  Vec3 min, max;
  // Boxes that merely share a face meet too.
  bool Meets(const Room& other) const {
    return glm::all(glm::lessThanEqual(min, other.max)) &&
           glm::all(glm::lessThanEqual(other.min, max));
  }
};

// Looks from the collider's object upwards and tells only the first listener it finds.
void Tell(Collider& taker, Collider& other, bool first) {
  for (Object* at = &taker.object(); at; at = at->Parent())
    for (const auto& component : at->Components())
      if (auto* listener = component->As<ContactTaker>()) {
        Guarded(component->TypeName(), [&] {
          if (first) listener->OnContactBegin(other);
          listener->OnContact(other);
        });
        return;  // the list of components may have changed
      }
}

}  // namespace

void World::StepContacts() {
  struct Touch {
    Ref<Collider> a, b;
    bool first;
  };
  static std::vector<Touch> touches;  // both kept, so that a frame takes no memory
  static std::vector<Room> rooms;
  touches.clear();
  rooms.resize(colliders.size());
  for (std::size_t i = 0; i < rooms.size(); ++i) colliders[i]->Bounds(rooms[i].min, rooms[i].max);
  for (std::size_t i = 0; i < colliders.size(); ++i) {
    for (std::size_t k = i + 1; k < colliders.size(); ++k) {
      auto& known = colliders[i]->touched;
      const auto before = std::find(known.begin(), known.end(), colliders[k]);
      if (!rooms[i].Meets(rooms[k])) {
        // Forgotten once apart, so that the next touch is a first one again.
        if (before != known.end()) known.erase(before);
        continue;
      }
      const bool first = before == known.end();
      if (first) known.push_back(colliders[k]);
      touches.push_back({colliders[i], colliders[k], first});
    }
  }
  for (const Touch& touch : touches) {
    if (touch.a && touch.b) Tell(*touch.a, *touch.b, touch.first);
    // Tested anew, because the listener just called may have ended either collider.
    if (touch.a && touch.b) Tell(*touch.b, *touch.a, touch.first);
  }
}

}  // namespace skip
