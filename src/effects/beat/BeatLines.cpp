/*
 * Spaces lines of light along the road by the song's tempo, or one by one where a caller names the
 * second, and makes them pulse. The layer keeps nextLineTime as the place of the next line and
 * lays it from a pool, larger whenever barCounter comes round. A line that the song reaches
 * publishes HitBPMLine, to which all lines subscribe, so one line's hit makes the others pulse
 * too. A second later it goes back to the pool. CreatStartLine has to come before the regular
 * lines, since OnFrame waits for a nextLineTime above 0.
 */
#include "effects/beat/BeatLines.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/core/Tween.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/RunTuning.h"
#include "shell/core/EventBus.h"

namespace skip {

static const Registered<BPMLineCreat> registeredLines{
    "BPMLineCreat",
    {Field("BPMLine", &BPMLineCreat::BPMLine), Field("LRLine", &BPMLineCreat::LRLine)}};
static const Registered<BPMLine> registeredLine{
    "BPMLine", {Field("Sprite", &BPMLine::Sprite), Field("Quan", &BPMLine::Quan)}};

namespace {

constexpr int kLinesPerBar = 8;
constexpr int kWarmBars = 3, kWarmLines = 16;
constexpr float kAheadInPlay = 7, kAheadBefore = 8;  // seconds
constexpr float kQuietEnd = 4;                       // before the last note
constexpr float kStaysFor = 1;                       // after its beat
constexpr float kAccentCovers = 0.1f;                // a beat so soon after an accent adds nothing
constexpr float kBeatSize = 1.03f, kAccentSize = 1.2f;  // of the lights, when they pulse
constexpr float kRestAlpha = 0.4f, kPulseAlpha = 0.8f, kPulseUp = 0.1f, kPulseDown = 0.4f;

}  // namespace

void BPMLineCreat::OnCreated() {
  engine().pool->Prepare(BPMLine, kWarmBars);
  engine().pool->Prepare(LRLine, kWarmLines);
  const auto& song = gameState().playSong;
  // One beat in seconds: a BPM of 60 gives 1. Without a song or tempo it stays 0, which stops the
  // regular lines and opens LayAt.
  if (song && song->BPM > 0) beatInterval = 60 / song->BPM;
}

// Takes child 0 until none is left, so it relies on Recycle moving the line out from under this
// object; one that stayed would keep the loop running.
void BPMLineCreat::TakeUp() {
  while (object().ChildCount() > 0) engine().pool->Recycle(&object().Child(0));
}

void BPMLineCreat::GoBackTo(float songTime) {
  TakeUp();
  lastHeard = std::min(lastHeard, songTime);
  // Undoes the count of each line at or after songTime. With a beat of 0.5 and the next line at
  // 10, going back to 8 ends with the next line at 8. Adding 7 modulo 8 is one step back for
  // barCounter, so the larger lines fall on the same beats as before.
  while (beatInterval > 0 && nextLineTime - beatInterval >= songTime) {
    nextLineTime -= beatInterval;
    barCounter = (barCounter + kLinesPerBar - 1) % kLinesPerBar;
  }
}

void BPMLineCreat::CreatStartLine(float songTime) {
  TakeUp();  // the road is laid anew, and its lines with it
  lastHeard = 0;
  // One short of a full bar, so that the first line laid is a larger one.
  barCounter = kLinesPerBar - 1;
  if (beatInterval <= 0) return;
  nextLineTime = songTime;
  In(0.01f, [this] { DalyOne(); });
}

void BPMLineCreat::DalyOne() { Lay(true); }

void BPMLineCreat::LayAt(float songTime) {
  // Heard lines must come in rising order; GoBackTo lowers lastHeard so that those after its
  // second can be laid again.
  if (beatInterval > 0 || songTime <= lastHeard) return;  // it lies there already
  lastHeard = nextLineTime = songTime;
  Lay(false);
}

void BPMLineCreat::Lay(bool setsClock) {
  // Before the song the clock is set to each new line. In play it runs on by itself, which spaces
  // the lines one beat apart instead of one a frame.
  if (setsClock) lineClock = nextLineTime;
  const bool bar = ++barCounter == kLinesPerBar;
  if (bar) barCounter = 0;
  if (const Template& line = bar ? BPMLine : LRLine) {
    Vec3 at = line->Original().LocalPosition();  // it swims, lower than the stones
    at.z = RunTuning::Instance().PlayBoltTime * nextLineTime;
    // The class needs its namespace here, because the member template BPMLine hides its name.
    engine().pool->Spawn(line, &object(), at)->Ensure<skip::BPMLine>().LineTime = nextLineTime;
  }
  // Moves on even where the template is empty, so a missing picture does not hold up the beat.
  nextLineTime += beatInterval;
}

void BPMLineCreat::OnFrame() {
  const GameScene* song = GameScene::Instance();
  if (beatInterval <= 0 || nextLineTime <= 0 || !song) return;
  const double ahead = nextLineTime - song->mPassedTime;
  if (!song->IsPlaying()) {
    if (ahead < kAheadBefore) Lay(true);
    return;
  }
  // Nothing is laid close to the end, and lineClock stands still there as well.
  if (song->mPassedTime + kQuietEnd > song->GetEndPointTime()) return;
  lineClock += engine().clock.FrameTime();
  if (lineClock >= nextLineTime && ahead < kAheadInPlay) Lay(false);
}

void BPMLine::OnCreated() {
  EventBus::Subscribe(EventNames::Accent, *this, &BPMLine::Accent);
  EventBus::Subscribe(EventNames::HitBPMLine, *this, &BPMLine::HitBPMLine);
  EventBus::Subscribe(EventNames::restoration, *this, &BPMLine::restoration);
}

// A line from the pool still carries its last use, so hit, pulse, size and alpha all start over
// here.
void BPMLine::OnEnabled() {
  IsHit = false;
  lastAccentTime = 0;
  pulseAge = -1;
  if (Quan) Quan->SetLocalScale(1);
  if (Sprite) Sprite->color.a = kRestAlpha;
}

void BPMLine::OnFrame() {
  if (pulseAge >= 0) ShowPulse();
  const GameScene* song = GameScene::Instance();
  if (!song || !song->IsPlaying()) return;
  // IsHit lets a line publish its beat once, though the condition holds for every frame of the
  // second that it stays.
  if (song->mPassedTime >= LineTime && !IsHit) {
    IsHit = true;
    EventBus::Publish(EventNames::HitBPMLine, false);
  }
  if (song->mPassedTime >= LineTime + kStaysFor) restoration();
}

void BPMLine::restoration() { engine().pool->Recycle(&object()); }

void BPMLine::Accent(float) {
  if (const GameScene* song = GameScene::Instance()) lastAccentTime = song->mPassedTime;
  Pulse(true);
}

void BPMLine::HitBPMLine(bool isAccent) {
  const GameScene* song = GameScene::Instance();
  // After an accent at second 10, a beat at 10.05 is passed over and the larger pulse goes on; one
  // at 10.2 pulses in the smaller size.
  if (isAccent || (song && song->mPassedTime - lastAccentTime >= kAccentCovers)) Pulse(isAccent);
}

void BPMLine::Pulse(bool isAccent) {
  // Lines resting in the pool may still hear the events, and ShowPulse uses Quan without asking,
  // so both are tested here.
  if (!Quan || !object().IsActive()) return;
  pulseAge = 0;
  pulseSize = isAccent ? kAccentSize : kBeatSize;
}

// All lines do this on every beat, so it is worked out here: tweens take memory.
void BPMLine::ShowPulse() {
  pulseAge += engine().clock.FrameTime();
  // Up in 0.1 seconds, down in 0.4: at an age of 0.3 the way down is half done. The clamp keeps a
  // late last frame from easing beyond the rest.
  const float share = pulseAge < kPulseUp
                          ? Eased(Ease::Default, pulseAge / kPulseUp)
                          : 1 - Eased(Ease::Default, Clamp01((pulseAge - kPulseUp) / kPulseDown));
  Quan->SetLocalScale(Lerp(1, pulseSize, share));
  if (Sprite) Sprite->color.a = Lerp(kRestAlpha, kPulseAlpha, share);
  if (pulseAge >= kPulseUp + kPulseDown) pulseAge = -1;
}

}  // namespace skip
