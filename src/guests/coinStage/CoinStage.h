#pragma once

#include "engine/core/Component.h"
#include "engine/core/Schedule.h"

namespace skip {

// After the third result of a day the way home leads over a road of gems: eight
// seconds to the liveliest part of the last song, in which nobody can fall.
class CoinStage : public Component {
 public:
  static constexpr float kLength = 8;  // seconds of play
  static bool IsHere();                // the song that is loaded is such a road
  float SecondsLeft() const { return left; }
  static int Reward();   // gems for what was found; the player has them once the road has ended
  void Return();         // the player leaves it before its end
  static void GoHome();  // with the song in mind that was played before

  void OnCreated() override;
  void OnFrame() override;
  void OnQuit() override;

 private:
  static bool Begin();
  bool Prepare();
  Sequence CountDown();
  void Close();
  bool End();

  SequenceHandle start;
  float left = 0;
};

}  // namespace skip
