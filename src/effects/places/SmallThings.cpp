/*
 * Small independent behaviours for objects in a scene: bobbing, swaying, fading, sliding,
 * repeating sounds and going back to the pool. Most work by themselves from the engine's calls for
 * creation, showing and each frame. ResetPos and Alpha also answer the restoration event, and
 * LightMove waits for a message. Several keep a home position, colour or count when they start,
 * and return to it later, so that value has to be taken before anything is changed.
 */
#include "effects/places/SmallThings.h"

#include <algorithm>
#include <cmath>

#include "data/state/GameState.h"
#include "data/tables/PlaceNumbers.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<FloatBob> registeredBob{"FloatBob"};
static const Registered<Sway> registeredSway{
    "Sway",
    {Field("rest", &Sway::rest), Field("bend", &Sway::bend), Field("seconds", &Sway::seconds),
     Field("lag", &Sway::lag)}};
static const Registered<ResetPos> registeredReset{"ResetPos"};
static const Registered<VisibleFadeIn> registeredFade{
    "VisibleFadeIn",
    {Field("duration", &VisibleFadeIn::duration), Field("times", &VisibleFadeIn::times),
     Field("colorProperty", &VisibleFadeIn::colorProperty),
     Field("isSharedMaterial", &VisibleFadeIn::isSharedMaterial)}};
static const Registered<ImageIndex> registeredImage{"ImageIndex",
                                                    {Field("texture2Ds", &ImageIndex::texture2Ds)}};
static const Registered<RepeatingEffectSound> registeredSound{
    "RepeatingEffectSound",
    {Field("Repeating", &RepeatingEffectSound::Repeating),
     Field("RepeatTime", &RepeatingEffectSound::RepeatTime),
     Field("StartTime", &RepeatingEffectSound::StartTime),
     Field("RandomVolume", &RepeatingEffectSound::RandomVolume),
     Field("minVolume", &RepeatingEffectSound::minVolume),
     Field("maxVolume", &RepeatingEffectSound::maxVolume)}};
static const Registered<Alpha> registeredAlpha{
    "Alpha",
    {Field("material", &Alpha::material), Field("time", &Alpha::time),
     Field("startColor", &Alpha::startColor), Field("finishColor", &Alpha::finishColor),
     Field("playing", &Alpha::playing)}};
using Hits = ParticleCollisionInstance;
static const Registered<Hits> registeredHits{
    "ParticleCollisionInstance",
    {Field("EffectsOnCollision", &Hits::EffectsOnCollision), Field("Offset", &Hits::Offset),
     Field("DestroyTimeDelay", &Hits::DestroyTimeDelay),
     Field("UseWorldSpacePosition", &Hits::UseWorldSpacePosition),
     Field("UseFirePointRotation", &Hits::UseFirePointRotation),
     Field("DestroyMainEffect", &Hits::DestroyMainEffect)}};
static const Registered<LightMove> registeredLight{"LightMove",
                                                   {Field("movetime", &LightMove::movetime)}};
static const Registered<Spinner> registeredSpinner{"Spinner"};
static const Registered<OpenScaleAnima> registeredOpen{"OpenScaleAnima"};
static const Registered<ToggleBehaviourByTrigger> registeredToggle{
    "ToggleBehaviourByTrigger", {Field("UIElement", &ToggleBehaviourByTrigger::UIElement)}};
static const Registered<ParticleAutoDestruction> registeredParticles{"ParticleAutoDestruction"};
static const Registered<AudioAutoRecycle> registeredAudio{"AudioAutoRecycle"};

namespace {
constexpr float kBobStep = 0.2f, kBobHeight = 0.05f;  // a frame
constexpr int kFadeSteps = 10;
constexpr int kPictures = 3;

// The time is seconds plus movetime times share. With a movetime of 2.5, a share of 0.4 gives 1
// second and the usual 0.6 gives 1.5, while WideSnow takes 2 seconds whatever movetime says.
struct Way {
  int scene;
  float end, share, seconds;  // where to; of its own time, or so many seconds
};
constexpr Way kWays[] = {{PlaceNumbers::NarrowWater, 80, 0.4f, 0},
                         {PlaceNumbers::WideSnow, 350, 0, 2},
                         {PlaceNumbers::HighClouds, 200, 1, 0}};
constexpr Way kUsualWay{0, 120, 0.6f, 0};
}  // namespace

// The start is taken in the first frame, not on enabling, so whoever shows the object can still
// place it. Each height is reckoned from that start, so nothing drifts. One bob takes about 31
// frames, 2 pi divided by 0.2.
void FloatBob::OnFrame() {
  if (!mStartPos) mStartPos = object().LocalPosition();
  mPhase += kBobStep;
  object().SetLocalPosition(*mStartPos + Vec3(0, std::cos(mPhase) * kBobHeight, 0));
}

// Puts the object back and forgets the start, so that the next showing may begin elsewhere.
// Without a frame in between there is nothing to put back.
void FloatBob::OnDisabled() {
  if (mStartPos) object().SetLocalPosition(*mStartPos);
  mStartPos.reset();
}

void Sway::OnStarted() {
  model = object().Get<SkinnedMeshRenderer>();
  // A random share of one swing, so that models with the same numbers do not move in step.
  ahead = Random(engine().renderer->NextSeed()).Between(0.0f, 1.0f);
}

void Sway::OnFrame() {
  if (!model || !model->IsVisible()) return;
  const std::vector<Ref<Object>>& bones = model->Bones();
  // Whole swings are dropped before the narrowing to float, which keeps the number small however
  // long the clock has run; the sine is the same without them. The value of seconds must not be 0.
  const float swings = static_cast<float>(std::fmod(engine().clock.Now() / seconds, 1)) + ahead;
  for (std::size_t i = 1; i < bones.size(); ++i) {
    // With a lag of 0.12, bone 3 is 0.24 of a swing behind bone 1. The pose follows from the clock
    // alone, so a model that was out of sight needs no catching up.
    const float part = std::sin(2 * kPi * (swings - lag * static_cast<float>(i)));
    bones[i]->SetLocalEuler(rest + bend * part);
  }
}

// Position and rotation are kept relative to the parent; the scale is not restored.
void ResetPos::OnCreated() {
  savedPosition = object().LocalPosition();
  savedRotation = object().LocalRotation();
  EventBus::Subscribe(EventNames::restoration, *this, &ResetPos::Restore);
}

void ResetPos::Restore() {
  object().SetLocalPosition(savedPosition);
  object().SetLocalRotation(savedRotation);
}

void VisibleFadeIn::OnStarted() {
  stepsLeft = times;
  targetRenderer = object().Get<Drawable>();
  if (!targetRenderer) return;
  // The colour must be read before Write clears its alpha, since each step is a tenth of that
  // alpha: 0.8 gives steps of 0.08.
  const MaterialRef material = targetRenderer->SharedMaterial();
  currentColor = material ? material->GetColor(colorProperty) : Color{};
  alphaStep = currentColor.a / kFadeSteps;
  currentColor.a = 0;
  Write();
}

// Needs targetRenderer to be set, which its callers have checked.
void VisibleFadeIn::Write() {
  Material& material =
      isSharedMaterial ? *targetRenderer->SharedMaterial() : targetRenderer->OwnMaterial();
  material.Set(colorProperty, currentColor);
}

void VisibleFadeIn::OnFrame() {
  // Only once: where not every frame is drawn, it seems to have gone between two pictures.
  if (wasVisible || !targetRenderer || !targetRenderer->IsVisible()) return;
  wasVisible = true;
  Run(Fade());
}

// A shared material also keeps its stepsLeft. Once it has faded in, that is 0, and the Fade of the
// next showing ends at once.
void VisibleFadeIn::OnDisabled() {
  wasVisible = false;
  if (!targetRenderer || isSharedMaterial) return;  // others are still to be seen
  stepsLeft = times;
  currentColor.a = 0;
  Write();
}

// With the default numbers it waits 0.025 seconds after each of ten steps.
Sequence VisibleFadeIn::Fade() {
  for (; stepsLeft >= 1; --stepsLeft) {
    currentColor.a += alphaStep;
    Write();
    co_await Seconds{duration / static_cast<float>(times)};
  }
}

void ImageIndex::OnEnabled() {
  auto* look = object().Get<Drawable>();
  if (!look || texture2Ds.empty()) return;
  Random chance(engine().renderer->NextSeed());
  const auto number = static_cast<std::size_t>(chance.Below(kPictures));
  // A draw past the end takes the last picture: of two pictures, the draws 0, 1 and 2 give the
  // first, the second and the second.
  look->Overrides().Set("mainTexture", texture2Ds[std::min(number, texture2Ds.size() - 1)]);
}

// RandomVolume draws one volume for this showing and plays at once; the repeats keep that volume.
// Without it the first sound waits for StartTime, at least a thousandth of a second.
void RepeatingEffectSound::OnEnabled() {
  auto* source = object().Get<AudioSource>();
  if (!source) return;
  if (RandomVolume) {
    source->volume = Random(engine().renderer->NextSeed()).Between(minVolume, maxVolume);
    source->Play();
  }
  if (Repeating) Every(std::max(StartTime, 1e-3f), RepeatTime, [this] { RepeatSound(); });
}

void RepeatingEffectSound::RepeatSound() {
  if (auto* source = object().Get<AudioSource>()) source->Play();
}

// Only a component that is playing from the outset listens for the event; others wait for a direct
// call of Restore.
void Alpha::OnCreated() {
  if (playing) EventBus::Subscribe(EventNames::restoration, *this, &Alpha::Restore);
}

void Alpha::Restore() {
  elapsed = 0;
  playing = true;
  PlayAnim();
}

void Alpha::Close() {
  playing = false;
  ResetData();
}

// The frame that passes the time writes finishColor itself, so the blend does not overshoot: with
// a time of 1, a step from 0.98 to 1.01 lands exactly on the last colour. If that colour is fully
// clear, Close switches the object off until Restore shows it again.
void Alpha::OnFrame() {
  if (!playing || !material) return;
  elapsed += engine().clock.FrameTime();
  playing = elapsed <= time;
  material->Set("color", playing ? Lerp(startColor, finishColor, elapsed / time) : finishColor);
  if (!playing && finishColor.a <= 0) Close();
}

void ParticleCollisionInstance::OnStarted() {
  if (auto* particles = object().Get<ParticleSystem>())
    particles->fallen.Add(*this, [this](const Vec3& at) { Hit(at); });
}

// Makes one of each effect at the landing point, raised by Offset and facing up or towards this
// object. Empty entries are skipped.
void ParticleCollisionInstance::Hit(const Vec3& at) {
  const Vec3 up(0, 1, 0), place = at + up * Offset;
  for (const Template& effect : EffectsOnCollision) {
    if (!effect) continue;
    Object& made = effect->Instantiate(nullptr, place, Quat(1, 0, 0, 0));
    made.SetForward(UseFirePointRotation ? object().Position() - place : up);
    if (!UseWorldSpacePosition) made.SetParent(&object());
    made.DestroyIn(DestroyTimeDelay);
  }
  // Half a second later than the effects, 5.5 against 5, so that those hung below this object have
  // their full time first.
  if (DestroyMainEffect) object().DestroyIn(DestroyTimeDelay + 0.5f);
}

void LightMove::OnStarted() {
  home = object().LocalPosition();
  engine().messages->Listen(MessageNames::LightMove, *this, &LightMove::Slide);
}

// Does nothing before the game has started. Each slide sets out from home and returns there on
// arrival, so the light is ready for the next message.
void LightMove::Slide() {
  if (!gameState().gameStart) return;
  const auto* found = std::find_if(std::begin(kWays), std::end(kWays),
                                   [](const Way& way) { return way.scene == gameState().sceneId; });
  const Way& way = found == std::end(kWays) ? kUsualWay : *found;
  object().SetLocalPosition(home);
  MoveZTo(object(), way.end, way.seconds + movetime * way.share).OnComplete([this] {
    object().SetLocalPosition(home);
  });
}

void OpenScaleAnima::OnEnabled() {
  // Only the height starts at 0, so the growth to 1 shows as an unfolding upright.
  object().SetLocalScale({1, 0, 1});
  ScaleTo(object(), 1, 0.2f);
}

// Flips whatever state it finds, so a UIElement that starts enabled is turned off by the first
// contact.
void ToggleBehaviourByTrigger::OnContactBegin(Collider&) {
  if (UIElement) UIElement->SetEnabled(!UIElement->IsEnabled());
}

void ParticleAutoDestruction::OnFrame() {
  if (ParticlesHaveStopped(object())) engine().pool->Recycle(&object());
}

// The source has to be playing by the first frame, or the object goes back at once. An object
// without a source stays.
void AudioAutoRecycle::OnFrame() {
  const auto* source = object().Get<AudioSource>();
  if (source && !source->IsPlaying()) engine().pool->Recycle(&object());
}

}  // namespace skip
