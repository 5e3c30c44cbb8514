#pragma once

#include <map>
#include <vector>

#include "engine/core/Prototype.h"
#include "shell/core/ComponentSingleton.h"
#include "ui/developer/BuiltInSong.h"

namespace skip {

class RotateController;

// A road without a chart file, for developers. A pebble hops along it by itself,
// through what hangs on the arcs from one stone to the next; a finger leads it aside.
// Stones are laid ahead of it and taken up behind, and the camera glides after it.
class GameMgr : public ComponentSingleton<GameMgr, SingletonLife::Scene> {
 public:
  float DownSpeed = 0;  // by how much the road rises in a second of the song
  Template stone, airBlock, ring;
  Ref<Object> ball, camera, groundRoot, airRoot;
  Ref<RotateController> playerRotater;  // how far aside the finger has led the pebble

  void OnStarted() override;
  void OnFrame() override;
  void OnLateStep() override;

 private:
  Vec3 PlaceOf(const Block& block, float x) const;
  // Where a hop is in this second of the song.
  Vec3 OnArc(const Vec3& from, const Vec3& to, float time) const;
  void LayGround();
  void LayRing(const Block& block);
  void LayAirBlock(const Block& block);
  void Hop();
  void Steer();

  float mPassedTime = 0;
  float ballspeed = 0;        // of the road, in a second
  float cameraOffset = 0;     // along the road
  std::map<int, Vec3> tiles;  // by their place in the chart
  using Next = std::vector<Block>::const_iterator;
  Next nextGround, nextAir;  // not looked at yet
};

}  // namespace skip
