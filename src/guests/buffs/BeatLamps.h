#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Random.h"
#include "engine/render/SpriteRenderer.h"

// What buffs put on the water around the pebble.

namespace skip {

// Keeps beside the pebble on its way along the road.
class BesidePebble : public Component {
 public:
  void OnLateStep() override;
};

// Lamps on a wheel that flash with the song: on every second beat each is lit by
// chance, in between all are dark. Those of a fever flash only while it lasts; its
// beginning and its end turn the wheel round.
class BeatLamps : public Component {
 public:
  void SetFever(bool on) { fever = on; }
  void GoDark();

  void OnCreated() override;

 private:
  using Lamps = std::vector<SpriteRenderer*>;
  Lamps Below(const char* name) const;
  void HitBPMLine(bool);
  void Flash(const Lamps& group, bool shines, float alpha);

  Lamps lamps, feverLamps;
  Random chance{1};  // what is only seen must not change the course of the game
  bool shines = false, fever = false, wasFever = false;
};

// Six lines around the pebble that answer its landings.
class Hexagon : public Component {
 public:
  // They stand still, pulse on and on, or pulse once, unless they pulse already.
  void HexagonScale(bool isStop, bool loop);
};

}  // namespace skip
