/*
 * Answers hits in a ring with a beat of its size, a count, a shaken net, particles and a
 * vibration. A hit arrives as a BonusDisplay event at CrosshairPulse, which has RunPlayerState
 * judge it and then publishes events that the net and the fire listen for. The ring hands itself
 * over by an event too, shortly after it is enabled, and until then there is nothing to scale. The
 * count travels on as UpdateScore to the text that shows it.
 */
#include "effects/places/Searchlight.h"

#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/TextMesh.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/debug/Commands.h"
#include "shell/debug/DebugSettings.h"

namespace skip {

static const Registered<RefZhunXing> registeredRing{"RefZhunXing"};
static const Registered<CrosshairPulse> registeredPulse{"CrosshairPulse"};
static const Registered<MoveWangge> registeredNet{"MoveWangge"};
static const Registered<PlayFireEffect> registeredFire{"PlayFireEffect"};
static const Registered<RefPrefectText> registeredWords{"RefPrefectText"};
static const Registered<RunPlayerState> registeredState{"RunPlayerState"};
static const Registered<ScoreText> registeredScore{"ScoreText"};

namespace {
constexpr float kRing = 1.381424f, kBeat = 0.4f;
constexpr int kHit = 1, kPerfectHit = 3;  // what BonusDisplay tells of
constexpr float kUntilSent = 0.3f;        // the others stand by then
constexpr float kRest = 0.15f;            // seconds after a hit
}  // namespace

void RefZhunXing::OnCreated() {
  EventBus::Subscribe(EventNames::ChangeZhunxing, *this, &RefZhunXing::ChangeZhunxing);
}

// Runs at each enabling, so a ring shown again is handed over again and gets its resting size
// afresh.
void RefZhunXing::OnEnabled() {
  In(kUntilSent, [this] { Send(); });
}

void RefZhunXing::Send() { EventBus::Publish(EventNames::RefZhunXing, &object()); }

void RefZhunXing::ChangeZhunxing(SpriteRef picture) {
  if (auto* look = object().Get<SpriteRenderer>()) look->sprite = std::move(picture);
}

void CrosshairPulse::OnCreated() {
  EventBus::Subscribe(EventNames::RefZhunXing, *this, &CrosshairPulse::Take);
  EventBus::Subscribe(EventNames::BonusDisplay, *this, &CrosshairPulse::BonusDisplay);
}

// Keeps the resting size that each beat returns to: with a ZhunXingScale of 1 it is 1.381424. An
// empty ring is kept as well, and Pulse then leaves out the beat but does the rest.
void CrosshairPulse::Take(Ref<Object> ring) {
  crosshair = ring;
  base = kRing * gameTuning().ZhunXingScale;
  if (crosshair) crosshair->SetLocalScale(base);
}

// Kind 3 first sends the words with the perfect combo and then pulses like kind 1. Other kinds do
// nothing here.
void CrosshairPulse::BonusDisplay(int kind) {
  if (kind == kPerfectHit)
    engine().messages->Send(MessageNames::LevelPopText, PlayStats::Instance().PerfectCombo(),
                            Landing::Perfect);
  if (kind == kHit || kind == kPerfectHit) Pulse();
}

void CrosshairPulse::Pulse() {
  GameFlow::Vibrate(gameTuning().Vibrate_Time_Weak);
  if (auto* run = RunPlayerState::Find()) run->Hit();
  if (crosshair) {
    // A beat still under way is ended first, or two groups would pull at the same scale. The new
    // one closes at base whatever size it starts from: 1.38 goes to 0.98, 1.78 and back to 1.38 in
    // 0.2 seconds.
    if (beat) beat->Kill();
    beat = std::make_shared<TweenGroup>(*crosshair);
    beat->Append(ScaleTo(*crosshair, base - kBeat, 0.05f))
        .Append(ScaleTo(*crosshair, base + kBeat, 0.05f))
        .Append(ScaleTo(*crosshair, base, 0.1f));
  }
  EventBus::Publish(EventNames::ShakeWangge);
  EventBus::Publish(EventNames::Shake, 1);
  EventBus::Publish(EventNames::GoPlayFireEffect);
  EventBus::Publish(EventNames::PlayerAnimator, "hit");
}

static const RegisteredCommand withNets{5, "meshes",
                                        [] { DebugSettings::Instance().netsShown = true; }};
static const RegisteredCommand withoutNets{21, "without",
                                           [] { DebugSettings::Instance().netsShown = false; }};

// The setting is read once, here, so the two commands above do not change a net that has already
// been created.
void MoveWangge::OnCreated() {
  object().SetActive(DebugSettings::Instance().netsShown);
  base = object().LocalScale();
  EventBus::Subscribe(EventNames::ShakeWangge, *this, &MoveWangge::Shake);
}

// Both goals are reckoned from the size kept at creation, not from the present one, so quick hits
// do not make the net grow. The way back waits the 0.02 seconds that the way out takes.
void MoveWangge::Shake() {
  ScaleTo(object(), base + 0.15f, 0.02f);
  ScaleTo(object(), base, 0.4f).Delay(0.02f);
}

void PlayFireEffect::OnCreated() {
  EventBus::Subscribe(EventNames::GoPlayFireEffect, *this, &PlayFireEffect::Play);
}

void PlayFireEffect::Play() {
  if (auto* fire = object().Get<ParticleSystem>()) fire->Play();
}

void RefPrefectText::OnCreated() { EventBus::Publish(EventNames::RefPrefectText, &object()); }

void ScoreText::OnCreated() {
  EventBus::Subscribe(EventNames::UpdateScore, *this, &ScoreText::UpdateScore);
}

void ScoreText::UpdateScore(int score) {
  if (auto* words = object().Get<TextMesh>())
    words->SetText(score > 0 ? "×" + std::to_string(score) : "");
}

// A hit outside the rest counts one and starts a rest of 0.15 seconds. A hit within it counts
// nothing, does not lengthen the rest and costs a life. Counted hits give no lives back, so early
// ones add up: 3, 2, 1, and the third refills the lives and clears the count.
void RunPlayerState::Hit() {
  if (!Invincible) {
    UpdateScore(1);
    return InvincibleTime(kRest);
  }
  if (--Lives > 0) return;
  Lives = kLives;
  // Taking off the whole score brings it to 0 and also publishes that 0, which ScoreText shows as
  // no text.
  UpdateScore(-Score);
}

void RunPlayerState::UpdateScore(int points) {
  Score += points;
  EventBus::Publish(EventNames::UpdateScore, Score);
}

void RunPlayerState::InvincibleTime(float seconds) {
  Invincible = true;
  In(seconds, [this] { Invincible = false; });
}

}  // namespace skip
