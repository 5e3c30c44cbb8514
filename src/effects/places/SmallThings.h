#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/core/Collider.h"
#include "engine/core/Math.h"
#include "engine/core/Prototype.h"
#include "engine/core/Tween.h"
#include "engine/render/SkinnedMeshRenderer.h"

namespace skip {

// Bobs on the water, wherever it lies in its first frame there.
class FloatBob : public Component {
 public:
  void OnFrame() override;
  void OnDisabled() override;

 private:
  std::optional<Vec3> mStartPos;
  float mPhase = 0;
};

// Bends in the wind, as reeds and cloth do, or beats its wings: all bones of the
// model beside it but the first one swing, each a little later than the one before.
class Sway : public Component {
 public:
  Vec3 rest{0}, bend{0, 0, 5};  // degrees: about which each of them swings, and how far
  float seconds = 3;            // there and back
  float lag = 0.12f;            // from bone to bone, a share of that
  void OnStarted() override;
  void OnFrame() override;

 private:
  Ref<SkinnedMeshRenderer> model;
  float ahead = 0;  // of the others that sway
};

// At home again when the song begins anew, wherever it was pushed or has leapt.
class ResetPos : public Component {
 public:
  void Restore();
  void OnCreated() override;

 private:
  Vec3 savedPosition{0};
  Quat savedRotation{1, 0, 0, 0};
};

// Appears softly when it comes into sight for the first time.
class VisibleFadeIn : public Component {
 public:
  float duration = 0.25f;
  int times = 10;  // steps, each a tenth of the whole
  std::string colorProperty = "color";
  bool isSharedMaterial = false;  // all that share its material appear with it

  void OnStarted() override;
  void OnFrame() override;
  void OnDisabled() override;  // from the pool it appears once more

 private:
  Sequence Fade();
  void Write();
  Ref<Drawable> targetRenderer;
  Color currentColor;
  float alphaStep = 0;
  int stepsLeft = 0;
  bool wasVisible = false;
};

// Wears one of its first three pictures, another one each time it is shown.
class ImageIndex : public Component {
 public:
  std::vector<std::shared_ptr<Texture>> texture2Ds;
  void OnEnabled() override;
};

// A sound of the place that comes again and again.
class RepeatingEffectSound : public Component {
 public:
  bool Repeating = true;
  float RepeatTime = 2, StartTime = 0;
  bool RandomVolume = false;
  float minVolume = 0.4f, maxVolume = 1;
  void OnEnabled() override;
  void OnDisabled() override { CancelCalls(); }

 private:
  void RepeatSound();
};

// Takes a material from one colour to another whenever the song begins. What is
// clear then is drawn no longer.
class Alpha : public Component {
 public:
  MaterialRef material;
  float time = 1;
  Color startColor, finishColor;
  bool playing = false;

  void PlayAnim() { object().SetActive(true); }
  void ResetData() { object().SetActive(false); }
  void Close();
  void Restore();
  void OnCreated() override;
  void OnFrame() override;

 private:
  float elapsed = 0;
};

// Leaves something where its particles fall: rings, where spray meets the water.
class ParticleCollisionInstance : public Component {
 public:
  std::vector<Template> EffectsOnCollision;
  float Offset = 0;            // above the water
  float DestroyTimeDelay = 5;  // seconds
  bool UseWorldSpacePosition = false, UseFirePointRotation = false, DestroyMainEffect = true;

  void OnStarted() override;

 private:
  void Hit(const Vec3& at);
};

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
