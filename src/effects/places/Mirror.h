#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Drawable.h"

namespace skip {

// A mirror that lies in the scene: a second eye looks at the world from below
// it, and what that sees is shown on it.

// Keeps the second eye where the first one is reflected.
class MirrorCameraFollower : public Component {
 public:
  Ref<Object> mirrorPlane;
  Ref<Camera> mainCamera;  // none: the scene's main one
  void OnLateStep() override;
};

// Bends the second eye's view so that its picture fits the mirror, 10 units
// square in its own space, and begins behind it.
class MirrorProjection : public Component {
 public:
  Ref<Object> mirrorPlane;
  bool estimateViewFrustum = true, setNearClipPlane = true;
  float nearClipDistanceOffset = -0.01f;
  float pictureSize = 128;  // pixels; shown by the plane's property "mirror"

  void OnStarted() override;
  void OnLateStep() override;
};

// Lies under the pebble and lets only that be mirrored.
class PebbleMirror : public Component {
 public:
  static constexpr int kLayer = 9;  // of the pebble, for the second eye
  void OnLateStep() override;

 private:
  Ref<Object> body;
};

}  // namespace skip
