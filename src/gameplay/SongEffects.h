#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "gameplay/HitEffectType.h"
#include "shell/core/Door.h"

// What a song asks of the effects around it. They stand above the song in the
// house, so it only knows these front doors: the effects derive from them, the
// scene and the song's templates carry them. Where one is missing the song
// plays on, only plainer.

namespace skip {

struct NotePoint;

// The place in which a song is played.
class Surroundings : public Component {
 public:
  virtual bool IsWhole() const = 0;  // all of it can be shown
};

// The colours of sky, water and stones. One stands in the scene of the lake.
class SceneColors : public Component {
 public:
  virtual void Init(const std::string& sceneName) = 0;
  virtual void SetOriginalColor(int colorId) = 0;  // at once
  // The theme's colour from now on; with `random` the one after the present one.
  virtual void SetColor(int index, bool random) = 0;
  // The way there; with `random` to the colour that SetColor has chosen.
  virtual void StartChangeColor(int originId, int targetId, bool random) = 0;

  int currentColorId = 0;
};

// Lines across the water on every beat.
class BeatLines : public Component {
 public:
  virtual void CreatStartLine(float songTime) = 0;
  virtual void GoBackTo(float songTime) = 0;  // on the same beat
};

// Short bursts: of a landing, a fall, a combo.
class HitEffects {
 public:
  virtual ~HitEffects() = default;
  virtual void Init() {}  // before a song, so that none of them makes the first stones stutter
  // Placed locally under a parent, else in the world. None when that kind has no template.
  virtual Object* PlayEffect(HitEffectType, Object* /*parent*/, const Vec3&) { return nullptr; }
};
inline HitEffects& hitEffects() { return Door<HitEffects>::Open(); }

// The ring around the pebble that shrinks while something lasts: a held stone,
// the protection after a revive.
class ChargeRing : public Component {
 public:
  virtual void ShowXuLi(float seconds) = 0;  // of play; 0 takes it away
};

// The trail that grows along a held stone, from its head up to `endDepth` (z in the world).
class HoldTrail : public Component {
 public:
  virtual void Init(Object& head, float endDepth) = 0;
};

// A gem on a wide stone.
class Pickup : public Component {
 public:
  virtual void Hit() = 0;
};

// How a stone looks, and what its surface does when the pebble lands on it.
class HitLook : public Component {
 public:
  virtual void Lay(const NotePoint&, bool /*decoy*/) {}  // it takes up its place for a note
  virtual void PlayAnim() = 0;
};

// Turns the pebble's body in flight. On a ride it only turns upright.
class BodySpin : public Component {
 public:
  virtual void SetOrignVector() = 0;      // the ride begins
  virtual void RecoverOrignVector() = 0;  // it is over
};

}  // namespace skip
