/*
 * Moves a companion's place along the road and keeps a strip of pooled pieces around it.
 * RunnerController moves it in OnFrame, and the strip follows in the late step. The pieces that
 * lie there are numbered from pieceCount minus the size of roadUnits up to pieceCount - 1, so the
 * two must change together.
 */
#include "effects/riders/RunnerFollower.h"

#include "engine/core/Engine.h"
#include "engine/core/Pool.h"
#include "engine/core/Registered.h"
#include "gameplay/song/GameScene.h"

namespace skip {

static const Registered<RunnerController> registeredRunner{"RunnerController"};
static const Registered<RoadUnit> registeredUnit{"RoadUnit", {Field("mLenth", &RoadUnit::mLenth)}};
static const Registered<RunnerFollower> registeredFollower{
    "RunnerFollower", {Field("childObj", &RunnerFollower::childObj)}};

namespace {
constexpr float kAhead = 300, kBehind = 50;  // of the runner
}

void RunnerController::OnFrame() {
  if (runs && GameScene::Plays())
    object().Translate({0, 0, RunSpeed * engine().clock.FrameTime()}, true);
}

void RunnerFollower::OnCreated() {
  runner = &object().Ensure<RunnerController>();
  // Without a template or its RoadUnit the length stays 0, which turns the strip off and keeps
  // LayRoadUnits from dividing by it.
  if (const auto* unit = childObj ? childObj->Original().Get<RoadUnit>() : nullptr)
    pieceLength = unit->mLenth;
}

void RunnerFollower::PlayRun(float speed) {
  runner->RunSpeed = speed;
  runner->Play();
}

void RunnerFollower::StopRun() { runner->Stop(); }

void RunnerFollower::OnLateStep() {
  if (pieceLength > 0) LayRoadUnits();
}

// One piece a frame, so that none of them is a long one.
void RunnerFollower::LayRoadUnits() {
  const float z = object().Position().z;
  const auto isBehind = [&](int piece) {
    // Measured at the far end: with a length of 15, piece 2 ends at 45 and is taken up once z is
    // past 95.
    return static_cast<float>(piece + 1) * pieceLength < z - kBehind;
  };
  // After a new beginning the strip lies far ahead.
  const int first = pieceCount - static_cast<int>(roadUnits.size());
  if (static_cast<float>(first) * pieceLength > z) ClearRoadUnits();
  if (!roadUnits.empty() && isBehind(first)) {
    engine().pool->Recycle(roadUnits.front().Get());
    roadUnits.pop_front();
  }
  // An empty strip starts near the runner: at z 100 and length 15, floor(50 / 15) + 1 = 4, so the
  // first piece lies at 60.
  if (roadUnits.empty()) pieceCount = FloorToInt((z - kBehind) / pieceLength) + 1;
  if (static_cast<float>(pieceCount) * pieceLength > z + kAhead) return;
  roadUnits.push_back(engine().pool->Spawn(childObj, nullptr,
                                           {0, 0, static_cast<float>(pieceCount) * pieceLength}));
  ++pieceCount;
}

void RunnerFollower::ClearRoadUnits() {
  for (const Ref<Object>& unit : roadUnits) engine().pool->Recycle(unit.Get());
  roadUnits.clear();
}

}  // namespace skip
