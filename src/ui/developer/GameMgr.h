#pragma once

#include <map>
#include <vector>

#include "engine/core/Prototype.h"
#include "shell/core/ComponentSingleton.h"
#include "ui/developer/BuiltInSong.h"

namespace skip {

// A road without a chart file, for developers: its first stones, and what hangs on
// the arcs on which a pebble would hop from one to the next. The camera keeps its
// distance to the pebble.
class GameMgr : public ComponentSingleton<GameMgr, SingletonLife::Scene> {
 public:
  float DownSpeed = 0;  // by how much the road rises in a second of the song
  Template stone, airBlock;
  Ref<Object> ball, camera, groundRoot, airRoot;

  void OnStarted() override;
  void OnFrame() override;
  void OnLateStep() override;

 private:
  Vec3 PlaceOf(const Block& block, float x) const;
  void LayAirBlock(const Block& block);

  float mPassedTime = 0;
  float cameraOffset = 0;                   // along the road
  std::map<int, Vec3> stones;               // by their place in the chart
  std::vector<Block>::const_iterator next;  // not looked at yet
};

}  // namespace skip
