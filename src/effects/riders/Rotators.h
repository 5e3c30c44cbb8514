#pragma once

#include "engine/core/Object.h"
#include "gameplay/SongEffects.h"

namespace skip {

// Turns a model like a pebble that skips: by so many degrees, sixty times a second.
class Rotator : public BodySpin {
 public:
  float x = 0, y = 0, z = 0;
  bool Cancel = true;     // it may turn
  bool Playing = false;   // only while a song plays
  bool TryAndBG = false;  // only while its preview is heard

  void ShopRun();  // on show it always turns
  // For a ride the model stands upright; afterwards it lies again as it was authored.
  void SetOrignVector() override;
  void RecoverOrignVector() override;

  void OnEnabled() override;
  void OnDisabled() override { CancelCalls(); }

 protected:
  virtual bool MayTurn();

 private:
  Quat lies{1, 0, 0, 0};
  bool rides = false;
};

// Turns upright by itself; only the pebble that must not turn keeps it still.
class AutoRotator : public Rotator {
 public:
  void OnEnabled() override;
};

// The record on a song's cover: it turns while that song is heard, and a still
// one lies there else. Both stand beside it, "playing" and "idle".
class Rotator2 : public Rotator {
 public:
  int song = 0;           // its id
  bool inSleeve = false;  // the cover has a picture of its own, which only a heard one covers
  void OnEnabled() override;

 protected:
  bool MayTurn() override;

 private:
  Ref<Object> mPlayingObject, mIdleObject;
};

// Keeps its turn in the world, however that turns which carries it.
class RotationLock : public Component {
 public:
  void OnStarted() override { turn = object().Rotation(); }
  void OnLateStep() override { object().SetRotation(turn); }

 private:
  Quat turn{1, 0, 0, 0};
};

}  // namespace skip
