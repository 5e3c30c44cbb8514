#pragma once

#include <deque>

#include "engine/core/Component.h"
#include "engine/core/Prototype.h"

namespace skip {

// Swims along the road by itself while the song plays.
class RunnerController : public Component {
 public:
  float RunSpeed = 0;  // of the road, in a second of the song
  void Play() { runs = true; }
  void Stop() { runs = false; }
  void OnFrame() override;

 private:
  bool runs = false;
};

// A piece of what lies along the road.
class RoadUnit : public Component {
 public:
  float mLenth = 15;
};

// A companion's way: its place moves along the road, and ahead of it lies a strip
// that is laid piece by piece and taken up again behind.
class RunnerFollower : public Component {
 public:
  Template childObj;  // a piece, with its RoadUnit

  void PlayRun(float speed);
  void StopRun();

  void OnCreated() override;
  void OnLateStep() override;
  void OnDisabled() override { ClearRoadUnits(); }

 private:
  void LayRoadUnits();
  void ClearRoadUnits();

  Ref<RunnerController> runner;
  float pieceLength = 0;
  int pieceCount = 0;  // the next one's place in the strip
  std::deque<Ref<Object>> roadUnits;
};

}  // namespace skip
