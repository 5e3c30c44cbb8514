#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

namespace skip {

class Player;
class PlayerEffect;
enum class Landing;
struct NotePoint;

// Tells a companion what happens on the road: for which paw a stone is, when a
// long one begins and ends, and what goes wrong.
class RoadToUnit : public Component {
 public:
  void OnCreated() override;
  void OnStarted() override;

 private:
  void Begin();
  void Land(Landing landing);
  void Drum(const NotePoint& note);
  static Vec3 Stone();  // where it lies
  void Tap(const std::string& hits);
  void GameOver(float);
  void restoration();

  Ref<Player> unit;
  Ref<PlayerEffect> effects;
};

}  // namespace skip
