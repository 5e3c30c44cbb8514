#pragma once

#include <vector>

#include "engine/core/Collider.h"
#include "engine/core/Prototype.h"
#include "engine/render/Drawable.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/SongEffects.h"

namespace skip {

// A gem on the road. The pebble takes it by touching it; a perfect landing
// takes all that lie on the stone.
class Trigger : public Pickup, public ContactTaker {
 public:
  bool HitToDistory = true;  // a find of its own, worth more; else it is only hidden
  Template AerialEffect;     // where it was

  void Hit() override;
  void OnContact(Collider& other) override;
};

// Puts another material on a slot of its object when the stone is hit, and the
// old one back when the stone is laid again.
class ChangeMaterial : public HitLook {
 public:
  MaterialRef material;
  int MatIndex = 0;

  void PlayAnim() override;
  void ResetMat();

  void OnCreated() override;
  void OnEnabled() override { ResetMat(); }

 private:
  std::vector<MaterialRef> initial;
};

// The star over a stone. In hard mode it is a crown and in cup mode a cup, as
// on the bar that it flies to.
class PrizeMark : public Component {
 public:
  std::vector<SpriteRef> looks;  // by mode
  void OnEnabled() override;
};

// Scenery at the road's edge that steps forward whenever the pebble has passed it.
class BuildingEndPoint : public Component, public ContactTaker {
 public:
  Vec3 Dir{0, 0, 1};
  float Length = 0;

  void SetOriPos();
  void restoration() { SetOriPos(); }

  void OnCreated() override;
  void OnContactBegin(Collider& other) override;

 private:
  Vec3 Step() const { return Dir * Length * 2.0f; }
  Vec3 home{0};
};

// Turns with the hand that the player has chosen.
class BulletDirChange : public Component {
 public:
  void ChangeGunPosDir();
  void OnCreated() override;
};

}  // namespace skip
