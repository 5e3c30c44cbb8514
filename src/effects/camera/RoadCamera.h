#pragma once

#include "engine/core/Math.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"

namespace skip {

// Where the camera of a song stands, whatever the scene says. A test group sees the
// road from a place of its own.
class AngleOfView : public Component {
 public:
  Vec3 Position{0, 8.4f, -9.6f}, Rotation{30, 0, 0};  // of that group; degrees
  void OnCreated() override;
};

// A wave that runs over the whole picture from where the pebble is, unless the visual
// effects are turned off.
class ScreenWaveEffect : public ImageHook {
 public:
  MaterialRef material;  // given by a place that has waves
  float distanceFactor = 60, timeFactor = -30, totalFactor = 1;
  float waveWidth = 0.3f, waveSpeed = 0.3f;

  void Wave();

  bool Wants() const override;
  void OnImage(const Texture& source, const RenderTexture& destination) override;

 private:
  float Distance() const;  // how far it has come, as a share of the picture
  double waveStartTime = -1e9;
  // What is repainted is drawn by other programs. They are made for the place's first picture,
  // which may take its time, and not for the first wave.
  bool ready = false;
  Vec4 waveCenter{0.5f, 0.5f, 0, 0};
};

}  // namespace skip
