#pragma once

#include <optional>

#include "engine/core/Component.h"

namespace skip {

class Carp;
class GameScene;
struct NotePoint;
struct Touch;

// On a long stone or a spiral now and then an old carp swims along: each tap makes it grow and is
// worth points. Who has tapped one in this song and lets another go loses a life. A note with a
// diamond is a bomb, a sea urchin better left alone.
class Bosses : public Component {
 public:
  // Off, long notes and those with a diamond are ordinary ones, for the finger to play.
  static bool& TestBomb();
  // Whether the note lies in a lane for fingers: 1 on the left, 2 on the right.
  static bool HasSide(const NotePoint& note);
  // Nobody came for a carp or a note: that costs a life, and the combo.
  static void Miss();
  // On which side a touch has begun or ended on the water; buttons are no part of the song.
  static std::optional<int> SideOf(const Touch& touch);

  // A touch is felt. Of a double one the second finger is, strongly; taps of a carp are
  // felt now and then.
  void Vibrate(bool isDouble, bool isBossHit);

  void OnCreated() override;
  void OnFrame() override;

 private:
  void Begin(const NotePoint& note);
  void Hit();
  void Release();
  void Finish();
  void LetGo(int hits = 0);  // those that count
  void Press(const GameScene& song, int side);
  void ShowBombs(const GameScene& song);

  int next = 0;      // note that has not begun yet
  int nextBomb = 0;  // note whose bomb is not shown yet
  const NotePoint* boss = nullptr;
  int bossHitNum = 0;
  bool isKnown = false;           // a carp was tapped in this song
  double lastHit = 0;             // seconds
  float calmUntil = 0;            // second of the song
  double doubleVibrateUntil = 0;  // seconds
  Ref<Carp> carp;
};

}  // namespace skip
