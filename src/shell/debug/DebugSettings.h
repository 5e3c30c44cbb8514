#pragma once

#include <string>

#include "engine/core/Math.h"
#include "shell/core/ComponentSingleton.h"
#include "shell/prefs/Saved.h"

namespace skip {

// The developers' screws. The game ships with those that do nothing; the panel
// turns them, and some are kept for the next run.
class DebugSettings : public ComponentSingleton<DebugSettings> {
 public:
  float playerSpeed = 0;  // above 0 it takes the place of every song's own speed
  float clock = 1;        // by how much songs run faster, with their music
  bool isCheatInGame = false;
  bool testReviveAdvertisementBug = false;  // no quiet pause brings a fallen pebble back

  // Two kinds of camera shake; -1 leaves the camera's own value.
  float shakeTime = 0.2f, shakeTime1 = 0.1f;
  float shakeAmount = 0.2f, shakeAmount1 = 0.05f;
  float shakeDecreaseFactor = 15, shakeDecreaseFactor1 = 15;
  int shakeType = -1;
  Vec3 shakeVector3{0, 0.5f, 0};

  std::string hitSoundName = "Sound_Hit";
  int fpsMin = 0;               // slower frames are logged
  bool waitsForFinger = false;  // a song stands still while no finger steers
  int NeedLag = 0;              // things that each stone brings along unseen
  bool netsShown = true;        // over the road of gems, of those that are made from now on
  float rtCamera = 0;           // above 0 the picture of songs has so many percent of its pixels
  float chaseTime = 0;          // above 0 the camera of songs goes after the pebble, so late
  float AddSpeed = 0.1f;  // by how much what passes beside the road is faster in the second lap

  // --- kept
  static Saved<bool> showFps() { return Saved<bool>("Debug.showFps", false); }
  static Saved<int> FPSMin() { return Saved<int>("Debug.FPSMin", 58); }
  void SetFPSMin(int value);
  // The catalogue goes by language alone, not by country.
  static Saved<bool> IpSim() { return Saved<bool>("Debug.IpSim", false); }
};

}  // namespace skip
