#pragma once

#include <optional>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "gameplay/notes/StoneKind.h"
#include "shell/core/PlainSingleton.h"
#include "shell/prefs/Saved.h"

namespace skip {

// How a run feels, and what road, screens and revives have to agree on. It
// outlives the song: the next one begins with what the last one has left.
class RunTuning : public Mortal, public PlainSingleton<RunTuning> {
 public:
  RunTuning();

  // --- the road, and the hops on it; the developer panel tries out others
  float PlayBoltTime = RoadSize::kSecond;  // how far it reaches in a second
  float KuaiAngle = 2;                     // degrees by which the stones lean towards the player
  float Tilt() const;                      // the same, as the present place wants it
  // How far the road rises in a second: above the clouds it sinks, and the stones
  // come up as the song reaches them.
  float MinBoltTime() const;
  void SetMinBoltTime(float value) { rise = value; }
  int MorgeTime = RoadSize::kScrewStones;   // stones of the shortest spiral
  float MaxBoltTime = 2;                    // how fast the camera follows to the side
  float HitPointScale = 45;                 // pull downwards
  float DoubleHz = 0.1f;                    // keeps short hops low
  Saved<float> ballspeed{"ballspeed", 12};  // how fast the pebble turns, or the demo goes
  static constexpr Vec3 KuaiScale{1.8f, 1.1f, 1.6f};
  static constexpr float HoldDepth = 0.72f;  // of a stone that goes on carrying the pebble

  // --- steering: how far the pebble goes for a drag across the road
  float PlayerSpeed() const { return playerSpeed; }
  void SetPlayerSpeed(float speed);
  Saved<int> Customize{"Customize", 0};  // the preset chosen on the sensitivity screen

  // --- shared by the screens of a song
  bool IsPauseBtn = false;  // held by the pause button or a screen
  Saved<float> SetInvincibleTime{
      "SetInvincibleTime", 3, {.read = ReadProtection}};  // after a revive, seconds of play
  float EnemySpeed1 = 5;  // of what moves beside the road: faster in the harder modes

 private:
  static float ReadProtection(float stored);
  float playerSpeed;
  std::optional<float> rise;
};

}  // namespace skip
