#pragma once

#include <functional>
#include <vector>

#include "engine/core/Listeners.h"
#include "engine/core/Math.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

class GameScene;

enum class BallTrailType { Normal = 0, Combo = 1 };

// The pebble. The road names the next stone and the moment of its note; the
// pebble flies so that it touches down in that very moment of the song,
// whatever the frames do. Sideways it goes where the player drags it.
//
// The model it wears is the child "skin"; SharedTexts names the parts that every
// model has.
class BallCtrl : public ComponentSingleton<BallCtrl, SingletonLife::Scene> {
 public:
  // --- flights
  // How a hop is flown. Steered ones go to the stone by themselves.
  enum class Way { Free, Steered, Screw };
  struct Hop {
    Way way = Way::Free;
    Vec3 to{0};         // in the world
    double landAt = 0;  // second of the song
    float beat = 0;     // seconds between the two notes: short hops are flown tighter
  };
  // Ready for a new run, at rest.
  void init();
  // `landed` runs at touch-down and usually starts the next hop. While a hop
  // is being flown another one is only announced.
  void jumpTo(const Hop& hop, std::function<void()> landed);
  bool IsFlying() const { return landed != nullptr; }
  double TimeLeft() const;                       // seconds until it lands
  double LandsAt() const { return flight.end; }  // second of the song, or has landed
  // After the last stone: up and away, until the scene is left.
  void Win();
  void PlaceAt(const Vec3& position);

  // On a long stone or a ride the pebble lies deeper and does not hop.
  bool LongKuai = false, movefrontKuai = false;

  bool isDie() const;         // the run has fallen, and it with it
  void SetIsDie(bool falls);  // false: it is there again

  // --- looks
  int CurrenSkinId = 0;     // the pebble worn, a row of the weapon table
  void ChangeSkin(int id);  // one without a model gives way to the first of all
  // While a song plays a new pebble goes below the others, and all of them hop on as a pile.
  bool piles = false;
  void SubOneBall();   // takes the lowest away, as long as another one lies on it
  void SetOrnament();  // what it wears beside that, if it is bought or lent
  void SetTrailType(BallTrailType type);
  void ShowTuoWei(bool show);  // the trail as a whole
  void ShowXuLi(float seconds);
  // On a ride the body turns upright. It ends with everything that belongs to it.
  void BeginRide();
  void EndRide();

  // --- moments that riders of the pebble dance to
  Listeners<> OnHitSoundPointAction, OnJumpPointAction, OnWinAction, OnDieAction, OnReviveAction;

  void OnStarted() override;
  void OnFrame() override;

 private:
  struct Flight {
    Way way = Way::Free;
    double start = 0, end = 0;  // seconds of the song
    Vec3 from{0}, to{0};        // their heights do not count
    float seconds = 0, gravity = 0;
    float turnFrom = 0, turnTo = 0;  // round the screw, degrees
    bool leaves = false;             // up and away, behind the last stone
  };

  void OnInstance() override;
  void TakeOff(const Hop& hop, std::function<void()> whenLanded);
  void Fly(const GameScene& song, float elapsed);
  void Land();
  void ShowFlight(double songTime);
  void Fall(float elapsed);
  void RunOut(float elapsed);
  void TurnAnchor(float degrees);
  void FindParts();
  void ShowTrail();
  void ClearPile();
  void LayPile();

  Flight flight;
  std::function<void()> landed;    // none: no hop is being flown
  std::int64_t landingFrame = -1;  // a hop that begins in it follows on the last one
  float seat = 0;                  // the height over which it hops
  float turn = 0;                  // how far round the screw, degrees
  float ySpeed = 0;                // of a fall, and of the way up at the end
  float winClock = 0;

  struct PiledBall {
    Ref<Object> skin;
    int id;
    Quat bodyLies;
  };
  std::vector<PiledBall> skinStack;  // on the pebble, from the top down

  BallTrailType trailType = BallTrailType::Normal;
  Ref<Object> skin, body, trail, normalTrail, comboTrail;
  Quat bodyLies{1, 0, 0, 0};
};

}  // namespace skip
