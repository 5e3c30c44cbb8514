#pragma once

#include "engine/core/Math.h"
#include "engine/core/Tween.h"
#include "engine/render/Drawable.h"
#include "engine/render/Texture.h"
#include "shell/core/ComponentSingleton.h"

namespace skip {

// The ring of light that a searchlight throws on the water while coins are
// gathered, the net of lines around it, and what answers a hit in it.

// The ring itself; tells where it is.
class RefZhunXing : public Component {
 public:
  void Send();
  void ChangeZhunxing(SpriteRef picture);
  void OnCreated() override;
  void OnEnabled() override;
};

// Lets the ring beat at each hit, and tells the net and the fire.
class CrosshairPulse : public Component {
 public:
  void OnCreated() override;

 private:
  void Take(Ref<Object> ring);
  void BonusDisplay(int kind);
  void Pulse();
  Ref<Object> crosshair;
  float base = 1;
  std::shared_ptr<TweenGroup> beat;
};

class MoveWangge : public Component {  // the net
 public:
  void OnCreated() override;

 private:
  void Shake();
  Vec3 base{1};
};

class PlayFireEffect : public Component {  // particles
 public:
  void OnCreated() override;

 private:
  void Play();
};

class RefPrefectText : public Component {  // tells where the words of a hit stand
 public:
  void OnCreated() override;
};

class ScoreText : public Component {  // counts the hits
 public:
  void OnCreated() override;

 private:
  void UpdateScore(int score);
};

// Counts the hits of such a run. After each of them the ring rests; who hammers on
// it all the same loses a life, and with the last one the count.
class RunPlayerState : public ComponentSingleton<RunPlayerState, SingletonLife::Scene> {
 public:
  static constexpr int kLives = 3;
  int Lives = kLives, Score = 0;
  bool Invincible = false;
  void Hit();
  void UpdateScore(int points);
  void InvincibleTime(float seconds);
  void OnStarted() override { UpdateScore(0); }
};

}  // namespace skip
