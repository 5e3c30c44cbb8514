/*
 * Turns what the analysis hears in a playing song into beat lines, lantern light and rings on the
 * water. Both components hang their work on the events of the EventProvider beside them and keep a
 * pointer to the analysis that onNewSong hands over, so it has to outlive their use of it, and
 * that event has to come before the others. HeardBeat looks for a note near each beat and passes
 * its time to BPMLineCreat; HeardLake turns loudness and beat into a colour.
 */
#include "effects/beat/HeardBeat.h"

#include <algorithm>

#include "analysis/MusicAnalysis.h"
#include "effects/beat/BeatLines.h"
#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "engine/core/Schedule.h"
#include "engine/render/Renderer.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"

namespace skip {

static const Registered<HeardBeat> registeredBeat{"HeardBeat"};
static const Registered<HeardLake> registeredLake{
    "HeardLake", {Field("lanterns", &HeardLake::lanterns), Field("drop", &HeardLake::drop)}};

namespace {

constexpr int kNear = 2;       // frames between a beat and its note
constexpr float kSlow = 24;    // frames in a beat that has a line in its middle, too
constexpr float kDim = 0.72f;  // of a lantern, between two beats
constexpr double kBetweenDrops = 0.12;
constexpr float kDropLasts = 1.2f, kNearest = 12, kFarthest = 45, kAside = 6, kFarAside = 16;

}  // namespace

// --- lines

void HeardBeat::OnStarted() {
  lines = object().Get<BPMLineCreat>();
  EventProvider& events = *object().Get<EventProvider>();
  events.onNewSong.Add(*this, [this](const MusicAnalysis& heard) { song = &heard; });
  events.onBeat.Add(*this, [this](const Beat& beat) { Lay(static_cast<float>(beat.index)); });
  events.onSubBeat.Add(*this, [this](const Beat& beat, int quarter) {
    // A beat at frame 100 with a length of 30 is also tried at 115; one with a length of 20 gets
    // no middle line.
    if (quarter == 2 && beat.length > kSlow) Lay(static_cast<float>(beat.index) + beat.length / 2);
  });
}

void HeardBeat::Lay(float frame) {
  const auto& onsets = song->All().onsets;
  // For frame 100 the search starts at 98 and takes the first onset up to 102, even if a later one
  // is nearer. The binary search needs the onsets sorted by index.
  const int first = static_cast<int>(frame) - kNear;
  const auto note = std::ranges::lower_bound(onsets, first, {}, &Onset::index);
  if (note == onsets.end() || note->index > first + 2 * kNear) return;
  const GameScene& road = *GameScene::Instance();
  const float at = road.MusicBegin() + note->heardAt;
  if (at <= road.LapEnd()) lines->LayAt(at);  // the recording may be longer
}

// --- lanterns and drops

void HeardLake::OnStarted() {
  EventProvider& events = *object().Get<EventProvider>();
  events.onNewSong.Add(*this, [this](const MusicAnalysis& heard) {
    song = &heard;
    loudest = std::ranges::max(heard.All().magnitudeAvg);
  });
  events.onFrameChanged.Add(*this, [this](int frame, int) {
    // Loudness as a share of the song's loudest frame; a silent song skips the division and leaves
    // strength as it was.
    if (loudest > 0) strength = Clamp01(song->All().magnitudeAvg[frame] / loudest);
  });
  events.timingUpdate.Add(*this, [this](int, float, float, float beat) {
    // At full strength the light is 1 for beat 0, 0.79 for 0.5 and 0.72 for 1, so it falls fast at
    // first. At strength 0 it stays 1.
    const float light = Lerp(1, kDim + (1 - kDim) * (1 - beat) * (1 - beat), strength);
    lanterns->Set("color", Color{light, light, light, 1});
  });
  events.onOnset.Add(*this, [this](Band band, const Onset&) {
    if (band == Band::High) Drop();
  });
}

// The material is there in the next song, too.
void HeardLake::OnDisabled() {
  if (lanterns) lanterns->Set("color", Color{1, 1, 1, 1});
}

void HeardLake::Drop() {
  const BallCtrl* pebble = BallCtrl::Find();
  const double now = engine().clock.Now();
  // A glitter within 0.12 seconds of the last drop adds none, which keeps dense passages from
  // filling the water.
  if (!pebble || now - lastDrop < kBetweenDrops) return;
  lastDrop = now;
  // What is only seen must not change the course of the game.
  Random chance(engine().renderer->NextSeed());
  const float side = chance.Chance(0.5f) ? 1 : -1;
  const Vec3 at{side * chance.Between(kAside, kFarAside), 0,
                pebble->object().Position().z + chance.Between(kNearest, kFarthest)};
  const Ref<Object> ring = engine().pool->Spawn(drop, nullptr, at);
  // The ring may be gone when its time is up, so it is tested before it goes back to the pool.
  In(kDropLasts, [ring] {
    if (ring) engine().pool->Recycle(ring.Get());
  });
}

}  // namespace skip
