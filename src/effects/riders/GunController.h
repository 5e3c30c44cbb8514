#pragma once

#include <optional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Animator.h"

namespace skip {

// What a rider has at hand, one thing at a time, on the side that the player
// chose. The rider leans where the finger drags, and the words of a landing stand
// over it; on the road of gems each tap is a shot.
class GunController : public Component {
 public:
  Ref<Object> player;  // what leans: moves to the side and turns
  Ref<Object> holder;  // where the hand is
  float unit = 1;      // how far it moves for one unit of the road

  int CurrenGun() const { return current; }
  void SetCurrenGun(int tool);

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override { PlaceWords(0); }

 private:
  void PlayerAnimator(std::string name);
  void SetAnimator(Ref<Animator> tool, int index);
  void AutoSetPos(float x) { target = x; }
  void ChangeGunPosDir();
  void restoration();
  void RefPrefectText(Ref<Object> words);
  void LookOver(Ref<Object> animal);
  void PlaceWords();
  void PlaceWords(float x);
  void Drag();
  void GoTowards(float x);
  void Lean(float x, float yaw);

  std::vector<Ref<Animator>> animator;  // of the tools
  int current = 0;
  std::vector<Ref<Object>> perfectText;  // says how a landing was
  float side = 0;                        // of the road's units, where it leans to
  std::optional<float> target;           // it leans there by itself
};

// Gives a rider its tools: the first for songs, the second, and an aim, for the
// road of gems.
class FrogTools : public Component {
 public:
  std::vector<Ref<Animator>> tools;
  Ref<Object> aim;
  void OnCreated() override;
  void OnStarted() override;

 private:
  void Begin();
  void LookAhead(bool steered);
};

}  // namespace skip
