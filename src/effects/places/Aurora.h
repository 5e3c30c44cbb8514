#pragma once

#include <vector>

#include "engine/render/Drawable.h"
#include "engine/render/Gradient.h"

namespace skip {

// What a part of the northern lights takes from the music.
enum class AuroraHears { None = 0, AvgAmplitude = 1, Frequencies = 2 };

// A curtain of northern light: many upright strips side by side, each as high as
// its part of the music is loud. It hangs in the painting of the sky (see
// Evening), so the ice mirrors it as it does all else.
//
// Lengths are shares of the wall at the end of the world: 1 aside is where the
// picture ends, 1 up is 45 degrees.
class AuroraMain : public Drawable {
 public:
  int auroraParticlesCount = 128;
  int auroraSeed = 1;
  float auroraAnimationFrequency = 0.1f;
  float auroraRotation = 90;  // degrees; 90: across the picture
  float auroraCurvature = 3;
  Vec3 auroraSizes{0.1f, 0.2f, 1.8f};  // how far it waves, its height, its length
  float auroraParticleThickness = 0.05f;
  bool auroraCircular = false, auroraVolumetric = false;
  Vec2 auroraVolumetricRange{0};  // degrees that a bent one turns on its way
  Gradient auroraColorMain;       // along it

  // --- lamps behind it, which light up the air and the snow in its colours. Their look is the
  // second material.
  bool auroraLights = false;
  int auroraLightsCount = 6;
  float auroraLightsRange = 0.3f, auroraLightsIntesity = 1;

  // --- the music
  bool useAudioSourceVisualization = false;
  int audioSamples = 128;
  float audioMultiplier = 1, audioFrequenciesScale = 0, audioBufferSmoothness = 0.5f;
  AuroraHears audioVisualizeColorGradient = AuroraHears::None;
  AuroraHears audioVisualizeOpacity = AuroraHears::None;
  AuroraHears audioVisualizePositionOffset = AuroraHears::None;
  AuroraHears audioVisualizeFrequency = AuroraHears::None;
  AuroraHears audioVisualizeHeight = AuroraHears::None;
  float audioVisualizePositionOffsetMutliplier = 1, audioHeightMultiplier = 1;
  Gradient audioColorGradient;

  void OnStarted() override;
  void OnFixedStep() override;
  void Show(SceneView& view) override;
  void DrawFlat(Batcher& batcher, const Vec3& right, const Vec3& up) override;

 private:
  struct Strip {
    Vec3 foot;  // aside, up, towards the viewer
    float height;
    Color color;
  };
  bool Hears() const { return useAudioSourceVisualization && !smoothed.empty(); }
  float Listen();  // how loud all of it is
  float Heard(float share) const;
  static float Follow(AuroraHears what, float average, float own, float silent);
  void PlaceStrips();
  void PlaceLights();
  float Shown() const;

  std::vector<Strip> strips, lights;
  std::vector<float> smoothed;
  float average = 0;
};

// A curtain for each mood: its children, by the moods' names or else by number. One fades
// out while the next comes.
class AuroraChangeColor : public Component {
 public:
  void OnCreated() override;

 private:
  void Change();
  void Fade(Object& curtain, bool in);
  int shown = -1;  // none yet
};

}  // namespace skip
