/*
 * Draws an aurora as a row of upright strips with lights hung among them, and changes between such
 * curtains with the mood. Fixed steps smooth the music's spectrum if it is heard; when a view is
 * shown, PlaceStrips works out the strips from waves, seeded turns and that sound, PlaceLights
 * picks some of them, and DrawFlat turns both into quads on the painting. AuroraChangeColor picks
 * the child that fits the mood and fades curtains through the alpha of their material, from which
 * Shown reads how strong the lights may be.
 */
#include "effects/places/Aurora.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "effects/colors/ColorController.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "engine/render/Batcher.h"
#include "engine/render/SceneView.h"
#include "resources/audio/AudioManager.h"
#include "shell/MessageNames.h"

namespace skip {

template <>
inline constexpr EnumName<AuroraHears> kEnumNames<AuroraHears>[] = {
    {"None", AuroraHears::None},
    {"AvgAmplitude", AuroraHears::AvgAmplitude},
    {"Frequencies", AuroraHears::Frequencies}};

using Main = AuroraMain;
static const Registered<Main> registeredMain{
    "AuroraMain",
    {Field("auroraParticlesCount", &Main::auroraParticlesCount),
     Field("auroraSeed", &Main::auroraSeed),
     Field("auroraAnimationFrequency", &Main::auroraAnimationFrequency),
     Field("auroraRotation", &Main::auroraRotation),
     Field("auroraCurvature", &Main::auroraCurvature),
     Field("auroraSizes", &Main::auroraSizes),
     Field("auroraParticleThickness", &Main::auroraParticleThickness),
     Field("auroraCircular", &Main::auroraCircular),
     Field("auroraVolumetric", &Main::auroraVolumetric),
     Field("auroraVolumetricRange", &Main::auroraVolumetricRange),
     Field("auroraColorMain", &Main::auroraColorMain),
     Field("auroraLights", &Main::auroraLights),
     Field("auroraLightsCount", &Main::auroraLightsCount),
     Field("auroraLightsRange", &Main::auroraLightsRange),
     Field("auroraLightsIntesity", &Main::auroraLightsIntesity),
     Field("useAudioSourceVisualization", &Main::useAudioSourceVisualization),
     Field("audioSamples", &Main::audioSamples),
     Field("audioMultiplier", &Main::audioMultiplier),
     Field("audioFrequenciesScale", &Main::audioFrequenciesScale),
     Field("audioBufferSmoothness", &Main::audioBufferSmoothness),
     Field("audioVisualizeColorGradient", &Main::audioVisualizeColorGradient),
     Field("audioVisualizeOpacity", &Main::audioVisualizeOpacity),
     Field("audioVisualizePositionOffset", &Main::audioVisualizePositionOffset),
     Field("audioVisualizeFrequency", &Main::audioVisualizeFrequency),
     Field("audioVisualizeHeight", &Main::audioVisualizeHeight),
     Field("audioVisualizePositionOffsetMutliplier", &Main::audioVisualizePositionOffsetMutliplier),
     Field("audioHeightMultiplier", &Main::audioHeightMultiplier),
     Field("audioColorGradient", &Main::audioColorGradient),
     Field("materials", &Main::materials),
     Field("order", &Main::order)}};
static const Registered<AuroraChangeColor> registeredChange{"AuroraChangeColor"};

namespace {

constexpr float kShown = 0.17f, kFade = 1.5f;  // alpha of a curtain's material; seconds

// Soft waves from 0 to 1 over a plane.
float Wave(float x, float y) {
  // A number from 0 to 1 for each whole point of the plane, the same whenever it is asked for, so
  // the waves need no memory.
  const auto corner = [](float column, float row) {
    const float mixed = std::sin(column * 127.1f + row * 311.7f) * 43758.547f;
    return mixed - std::floor(mixed);
  };
  const float column = std::floor(x), row = std::floor(y);
  // Level at 0 and 1, so neighbouring cells meet without a crease: 0.25 becomes 0.156, and 0.5
  // stays.
  const auto bend = [](float t) { return t * t * (3 - 2 * t); };
  const float u = bend(x - column), v = bend(y - row);
  return Lerp(Lerp(corner(column, row), corner(column + 1, row), u),
              Lerp(corner(column, row + 1), corner(column + 1, row + 1), u), v);
}

// From the wall at the end of the world to the painting that stands before its
// camera; lake/Evening has the formula.
Vec3 OnPainting(float aside, float up) {
  constexpr float kBend = 0.35f, kSight = 0.9f;
  // A height of 0 or less ends at -0.5, 0.35 at 0, and greater ones ever closer to 0.5. What lies
  // aside draws inwards on the way up: 0.9 at a height of 0.35 lands at 0.5.
  const float rise = std::max(up, 0.0f) / (std::max(up, 0.0f) + kBend);
  return {aside * (1 - rise) / kSight, rise - 0.5f, 1};
}

}  // namespace

void AuroraMain::OnStarted() {
  if (!useAudioSourceVisualization) return;
  // A power of two has a single bit: 64 & 63 is 0, while 96 & 95 is 64. A wrong number is only
  // logged.
  const bool power = audioSamples > 0 && (audioSamples & (audioSamples - 1)) == 0;
  if (!power) Log::Error(object().Name() + ": audioSamples must be a power of two");
  if (auroraParticlesCount < audioSamples)
    Log::Error(object().Name() + ": fewer strips than there are parts of the music");
  // At least one part, since Listen divides by the size and Heard takes 1 from it.
  smoothed.assign(static_cast<std::size_t>(std::max(audioSamples, 1)), 0);
}

float AuroraMain::Listen() {
  const std::vector<float>& heard = AudioManager::Instance().GetSpectrumData();
  float sum = 0;
  for (std::size_t i = 0; i < smoothed.size(); ++i) {
    const float raw = i < heard.size() ? heard[i] * audioMultiplier : 0;
    // The smoothness is the share of the old value that stays: at 0.9 a 1 followed by silence
    // becomes 0.9, then 0.81. At 0 the raw value comes through at once.
    smoothed[i] = raw + (smoothed[i] - raw) * Clamp01(audioBufferSmoothness);
    sum += smoothed[i];
  }
  return sum / static_cast<float>(smoothed.size());
}

float AuroraMain::Heard(float share) const {
  // The scale cuts off the upper parts: with 64 of them and a scale of 0.5, share 0.5 falls on
  // 15.75, three quarters of the way from part 15 to 16.
  const float bands = Clamp01(1 - audioFrequenciesScale) * static_cast<float>(smoothed.size() - 1);
  // Between two of them, or strips that share one would jump together.
  const auto band = static_cast<std::size_t>(bands * share);
  const float next = smoothed[std::min(band + 1, smoothed.size() - 1)];
  return Lerp(smoothed[band], next, bands * share - static_cast<float>(band));
}

float AuroraMain::Follow(AuroraHears what, float average, float own, float silent) {
  return what == AuroraHears::None ? silent : what == AuroraHears::AvgAmplitude ? average : own;
}

void AuroraMain::OnFixedStep() {
  // Done here and not in PlaceStrips, so that the smoothing keeps its pace however seldom the
  // strips are drawn.
  if (Hears()) average = Listen();
}

// The sky is painted a few times a second, and only then anybody sees them.
void AuroraMain::PlaceStrips() {
  const bool hears = Hears();
  // Two at least, because share divides by count - 1.
  const int count = std::max(auroraParticlesCount, 2);
  strips.resize(static_cast<std::size_t>(count));
  const float now = static_cast<float>(engine().clock.Now()) * auroraAnimationFrequency;
  const float phase = hears && audioVisualizeFrequency != AuroraHears::None ? now * average : now;
  const bool bent = auroraVolumetric || auroraCircular;
  Random turns(static_cast<std::uint64_t>(auroraSeed));  // the same ones in each step
  float turned = 0;
  for (int i = 0; i < count; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(count - 1);
    const float own = hears ? Heard(share) : 0;
    float aside = 2 * Wave(phase, share * auroraCurvature) - 1;
    if (hears && audioVisualizePositionOffset != AuroraHears::None)
      aside *= average * audioVisualizePositionOffsetMutliplier;
    // In a circle all strips stand equally far out and turned spreads them around; otherwise they
    // follow each other in depth.
    const float along = auroraCircular ? auroraSizes.z : share * auroraSizes.z;
    Strip& strip = strips[static_cast<std::size_t>(i)];
    strip.foot = FromEuler({0, turned + auroraRotation, 0}) * Vec3(aside * auroraSizes.x, 0, along);

    strip.color = auroraColorMain.At(share);
    if (hears && audioVisualizeColorGradient != AuroraHears::None)
      strip.color = audioColorGradient.At(Follow(audioVisualizeColorGradient, average, own, 0));
    // Held and eased for the height below: a part louder than 1 makes its strip no taller than 1
    // would.
    const float soft = Clamp01(own);
    strip.height = auroraSizes.y;
    if (hears) {
      strip.color.a *= Follow(audioVisualizeOpacity, average, own, 1);
      if (audioVisualizeHeight != AuroraHears::None)
        strip.height *= audioHeightMultiplier *
                        Follow(audioVisualizeHeight, average, soft * soft * (3 - 2 * soft), 1);
    }
    // The turns add up from strip to strip, each a fraction of the range: with 100 strips and a
    // range of 0 to 360 one turn is at most 3.6, and the last strip has turned by at most 356.4.
    if (bent)
      turned += turns.Between(auroraVolumetricRange.x, auroraVolumetricRange.y) /
                static_cast<float>(count);
  }
  PlaceLights();
}

// Each hangs in the strip that it takes its colour from, as far apart as they can be.
void AuroraMain::PlaceLights() {
  lights.clear();
  // Whole steps between lights: 100 strips and 4 lights give 99 / 4 = 24, so they hang in strips
  // 24, 48, 72 and 96. A step of 0 means no lights, and the test for it keeps the loop from
  // standing still.
  const std::size_t apart =
      auroraLights ? (strips.size() - 1) / static_cast<std::size_t>(std::max(auroraLightsCount, 1))
                   : 0;
  for (std::size_t i = apart; apart > 0 && i < strips.size(); i += apart) {
    Strip& light = lights.emplace_back(strips[i]);
    light.color.a = Clamp01(light.color.a) * auroraLightsIntesity;
  }
}

// How much of it a change of curtains leaves, 0 to 1.
float AuroraMain::Shown() const {
  const MaterialRef strip = SharedMaterial();
  // The strips fade by this material but the lights are drawn with another, so DrawFlat needs the
  // share: an alpha of 0.085 out of 0.17 is 0.5.
  return strip ? Clamp01(strip->GetColor("color").a / kShown) : 1;
}

void AuroraMain::Show(SceneView& view) {
  PlaceStrips();
  MarkVisible();
  view.AddFlat(*this, object().Position(), order);
}

void AuroraMain::DrawFlat(Batcher& batcher, const Vec3&, const Vec3&) {
  static std::vector<Vertex2D> corners;  // kept, so that a frame takes no memory
  corners.clear();
  const Vec3 at = object().LocalPosition();
  const float half = auroraParticleThickness / 2;
  for (const Strip& strip : strips) {
    // What waves towards the viewer hangs higher in the picture.
    const float foot = at.y - strip.foot.z, crown = foot + strip.height;
    const float left = at.x + strip.foot.x - half, right = left + 2 * half;
    corners.push_back({OnPainting(left, crown), {0, 0}, strip.color});
    corners.push_back({OnPainting(right, crown), {1, 0}, strip.color});
    corners.push_back({OnPainting(right, foot), {1, 1}, strip.color});
    corners.push_back({OnPainting(left, foot), {0, 1}, strip.color});
  }
  batcher.Quads(nullptr, Ink::Picture, corners, SharedMaterial().get());

  // One vector serves both; left uncleared, the strips would be drawn again with the material of
  // the lights.
  corners.clear();
  const float reach = auroraLightsRange, shown = Shown();
  for (const Strip& light : lights) {
    const float x = at.x + light.foot.x, y = at.y - light.foot.z;
    const Color color = light.color.WithAlpha(light.color.a * shown);
    corners.push_back({OnPainting(x - reach, y + reach), {0, 0}, color});
    corners.push_back({OnPainting(x + reach, y + reach), {1, 0}, color});
    corners.push_back({OnPainting(x + reach, y - reach), {1, 1}, color});
    corners.push_back({OnPainting(x - reach, y - reach), {0, 1}, color});
  }
  if (!lights.empty()) batcher.Quads(nullptr, Ink::Picture, corners, SharedMaterial(1).get());
}

void AuroraChangeColor::OnCreated() {
  engine().messages->Listen(MessageNames::AuroraChangeColor, *this, &AuroraChangeColor::Change);
}

void AuroraChangeColor::Change() {
  const ColorController* colors = ColorController::Instance();
  if (!colors) return;
  // The child named after the mood wins; without one, currentColorId counts as the number of the
  // child.
  const Object* named = object().Find(colors->MoodName());
  const int next = named ? static_cast<int>(named->SiblingIndex()) : colors->currentColorId;
  if (next == shown) return;
  const int before = std::exchange(shown, next);
  for (int i = 0; i < object().ChildCount(); ++i) {
    Object& curtain = object().Child(i);
    const bool wanted = i == shown;
    // Fade goes down to the first grandchild, so a curtain without one is switched at once.
    const bool fades = curtain.ChildCount() > 0 && curtain.Child(0).ChildCount() > 0;
    engine().tweens->KillAllBelow(curtain);  // it may still be on its way out
    if (wanted) curtain.SetActive(true);
    // Only the curtain that comes and the one that goes may fade. If A is still fading out for B
    // when C is wanted, A is hidden at once while B fades.
    if (fades && (wanted || i == before))
      Fade(curtain, wanted);
    else if (!wanted)
      curtain.SetActive(false);
  }
}

void AuroraChangeColor::Fade(Object& curtain, bool in) {
  auto* strips = curtain.Child(0).Child(0).Get<Drawable>();
  if (!strips || !strips->SharedMaterial()) return;
  strips->OwnMaterial();  // the next curtain fades the other way
  // Fetched after OwnMaterial, so that the animation holds this curtain's own material.
  const MaterialRef light = strips->SharedMaterial();
  light->Set("color", Color{1, 1, 1, in ? 0 : kShown});
  Animate(
      curtain, [light] { return light->GetColor("color").a; },
      [light](float alpha) {
        light->Set("color", Color{1, 1, 1, alpha});
      },
      in ? kShown : 0, kFade)
      .OnComplete([curtain = Ref(&curtain), in] {
        // A curtain that came in stays active. The Ref is tested because the curtain may be gone
        // by then.
        if (!in && curtain) curtain->SetActive(false);
      });
}

}  // namespace skip
