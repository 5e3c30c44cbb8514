#pragma once

#include "engine/core/Collider.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/core/Schedule.h"
#include "engine/render/SpriteRenderer.h"

namespace skip {

// A light that runs out over the lake when the colours begin to change.
class LightMove : public Component {
 public:
  float movetime = 2.5f;
  void OnStarted() override;

 private:
  void Slide();
  Vec3 home{0};
};

// Turns by one degree a frame.
class Spinner : public Component {
 public:
  void OnFrame() override { object().Rotate({0, 1, 0}); }
};

// Unfolds whenever it is shown.
class OpenScaleAnima : public Component {
 public:
  void OnEnabled() override;
};

// A painting behind the scene.
class BackgroundSprite : public Component {
 public:
  bool ofPlayer = false;  // shows the player's own pictures, in its frame; else only others
  void OnCreated() override;
  void ChangeBg(SpriteRef sprite, int onStage);
};

// Turns something on when a box comes to it, and off again with the next one.
class ToggleBehaviourByTrigger : public Component, public ContactTaker {
 public:
  Ref<Component> UIElement;
  void OnContactBegin(Collider& other) override;
};

// --- back to the pool once they are over

class ParticleAutoDestruction : public Component {
 public:
  void OnFrame() override;
};

class AudioAutoRecycle : public Component {
 public:
  void OnFrame() override;
};

}  // namespace skip
