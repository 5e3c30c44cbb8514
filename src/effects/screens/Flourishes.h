#pragma once

#include <vector>

#include "engine/core/Tween.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"

namespace skip {

// Small moments of the screens.

// A star pops in, and two halos run out from it.
class StarHaloAnim : public Component {
 public:
  Ref<Image> star, starHalo1, starHalo2;
  void PlayAnimation();
  void OnEnabled() override { PlayAnimation(); }

 private:
  Sequence Halo();
};

// Lights the stars of a row one after another; how many says whose chest it is.
class ShopStarsRoot : public Component {
 public:
  std::vector<Ref<Object>> stars;
  void Shine(int amout);
  void StopShine();  // those that still wait come nevertheless

 private:
  void ShowStarAfter(std::size_t number, float delay);
};

// A picture that flashes when the song reaches a new section. It is there while the run is on.
class ColorTransitionAnim : public Component {
 public:
  float time = 0.5f;
  Color startColor, finishColor{1, 1, 1, 0};
  bool ofMood = false;  // it wears the mood's accent, and only their alpha counts
  Vec3 finishSize{1};
  void PlayAnim(float Speed);
  void Open();
  void Close();
  void OnCreated() override;
  void OnFrame() override;

 private:
  void ChangeGamePos();
  void Show(bool shown);
  Vec3 startSize{1};
  float elapsed = -1;  // below 0: it rests
};

// Its child "words" fades in a moment after the screen is there.
class TouchFade : public Component {
 public:
  void OnEnabled() override;

 private:
  Tween fade;
};

// Goes away by itself after a while.
class BubbleAutoActive : public Component {
 public:
  float lifeTime = 5;
  void OnEnabled() override;
  void OnDisabled() override { CancelCalls(); }
};

// Holds something back for a moment, such as the way out of an offer.
class DelayEnableAnim : public Component {
 public:
  float delay = 0;  // seconds
  Ref<Object> target;
  void OnCreated() override;
  void OnStarted() override;
};

// Floats up and down, as a gem does.
class DiamonMoveAction : public Component {
 public:
  float upper = -80, lower = -100, speed = 0.24f;  // heights, units a second
  void OnFrame() override;

 private:
  bool up = true;
};

// The same for the picture of a card, about its place.
class CardIconMove : public DiamonMoveAction {
 public:
  CardIconMove() { upper = 20, lower = -20, speed = 0.1f; }
};

}  // namespace skip
