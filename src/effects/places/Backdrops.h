#pragma once

#include "engine/core/Prototype.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

// Pictures that fill the view, whatever shape the window takes, and what opens a place.

// Makes a picture cover what a camera sees so far away.
class SpriteScaler : public Component {
 public:
  Ref<Camera> cam;  // none: the main one
  float distance = 50;
  Ref<SpriteRenderer> spriteRenderer;
  Ref<Object> BgRoot;
  void FitToCamera();
  void OnStarted() override;
  void OnFrame() override { FitToCamera(); }
};

// The same for a frame that hangs before the song's camera.
class BackgroundFitter : public Component {
 public:
  Vec2 size{1};  // of the frame
  void OnFrame() override;
};

// A painting behind the scene.
class BackgroundSprite : public Component {
 public:
  bool ofPlayer = false;  // shows the player's own pictures, in its frame; else only others
  void OnCreated() override;
  void ChangeBg(SpriteRef sprite, int onStage);
};

// Plays once when a song begins: clouds part.
class EffectSwitch : public ComponentSingleton<EffectSwitch, SingletonLife::Scene> {
 public:
  Template opening;
  void InitEffect();

 private:
  void OnInstance() override;
  Ref<Object> effectObject;
};

}  // namespace skip
