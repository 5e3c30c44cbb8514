#pragma once

#include "engine/core/Component.h"

namespace skip {

enum class Landing;

// Thirty perfect landings fill a gauge; then the lake glows for ten seconds in a
// light of its own, and landings earn more.
class Fever : public Component {
 public:
  void OnCreated() override;
  void OnFrame() override;
  bool IsOn() const { return left > 0; }
  void Fill(int landings);  // the gauge, for developers

 private:
  void Hear(Landing landing);
  void DoFever();
  void End();  // also of what has gathered for the next one

  int perfectNum = 0;
  bool onGems = false;  // the last landing
  float left = 0;       // seconds of play
};

}  // namespace skip
