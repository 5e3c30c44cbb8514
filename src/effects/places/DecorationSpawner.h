#pragma once

#include <map>
#include <vector>

#include "effects/colors/MaterialColorRecord.h"
#include "engine/core/Prototype.h"
#include "engine/core/Random.h"

namespace skip {

// How wide a piece of scenery is: across the road, or along it if pieces of it lie end to end.
class ObjectWidth : public Component {
 public:
  float width = 0;
};

// Which pieces dress the road of a place, and how often they come. Gaps are
// seconds, distances units of the road.
struct DecorationSet {
  std::vector<Template> side, middle, high, fixed, camera;
  int extraDelayMin = 0, extraDelayMax = 0;  // a rest between pieces over the road, by chance
  float extraDistance = 60;
  float sideDeltaTime = 999999;  // usually they come once
  float highDeltaTime = 999999;  // and nothing passes high above
  float createdDistance = 75;    // ahead of the pebble
  bool doubleSide = true;
  float roadSideXMin = 5, roadSideXMax = 40;  // beyond half their width
};
void ReadAuthored(const Authored& from, std::map<int, DecorationSet>& to);  // by the place's id

// Dresses the road while a song plays: pieces left and right of it, over it, high
// above it, laid end to end along it, or fixed to the eye. They come ahead of the pebble,
// from the first star on, and step back while a revive is offered.
class DecorationSpawner : public Component {
 public:
  std::map<int, DecorationSet> places;

  void CreateStaticObject(float allDistance);
  void CreateCameraObj(Object& cameraObjsTF, int index);
  void ResetPlay();
  void HideAll() { Fade(-1); }
  void ShowAll() { Fade(1); }

  void OnCreated() override;
  void OnFrame() override;

 private:
  void JudgeCreate(float passTime, float endTime);
  void CreateSideObjects(float time);
  void SpawnSideObject(float time, float side);
  Object* CreateRoadObject(const std::vector<Template>& names, float time);
  void Fade(float way);
  Sequence FadeRecord(Ref<MaterialColorRecord> record, float way);

  static inline const DecorationSet kBare{};
  const DecorationSet* set = &kBare;  // of the present place
  Ref<Object> cameraObject;
  int cameraHalf = 0;  // of the song
  std::vector<Ref<Object>> roadObjects, staticObjects;
  Random chance{1};  // what is only seen must not change the course of the game
  float nextTime = 5, sideTime = 0, highTime = 0;
  bool hidden = false;
};

}  // namespace skip
