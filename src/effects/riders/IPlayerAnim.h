#pragma once

#include "engine/core/Component.h"
#include "engine/render/Animator.h"

namespace skip {

class BallCtrl;

// How a rider answers the pebble's moments.
enum class RiderKind {
  Plain,   // one hop, whatever the song does
  Shop,    // as a plain one, and it poses on a shelf
  Camera,  // glides over long gaps; a hop that has begun is played to its end
  Woman    // hops as fast as the song does, now this way, now the other
};

// An animal on the pebble: it stands, hops, snaps, falls and cheers with it.
//
// Its animation has the states stand (the first), hopA, hopB, longHop, win, show
// and die; "stand", "show" and "die" are also triggers. On a shelf no song is
// near, so there it only poses.
class IPlayerAnim : public Component {
 public:
  RiderKind kind = RiderKind::Woman;
  Ref<Animator> animator;  // none: the one beside it
  Ref<Animator> mouth;     // snaps at gems while the rest hops on; none: all of it does

  void Stand();
  void Wake();
  void Jump();
  void Jump(float seconds);
  void Attack();
  void Die();
  void Win();

  void OnCreated() override;
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;

 private:
  void Ask(std::string_view trigger);
  void Play(std::string_view state, float speed);
  bool Glides(float seconds);
  void OnJumpTime(float seconds) { Jump(seconds); }

  Ref<BallCtrl> pebble;     // none on a shelf
  bool otherWay = false;    // the last hop went there
  double lastLongJump = 0;  // second of the song
};

}  // namespace skip
