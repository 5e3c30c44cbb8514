#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Animation.h"

namespace skip {

// Plays an Animation on its object: one state at a time, until game code asks
// for another or a way out of it opens. It begins anew at every activation;
// switched off, it writes nothing any more.
class Animator : public Component {
 public:
  AnimationRef animation;
  float speed = 1;  // 0 stands still

  void Play(std::string_view state, float normalizedTime = 0);
  void CrossFade(std::string_view state, float seconds, float normalizedTime = 0);
  bool HasState(std::string_view state) const { return animation && animation->Find(state) >= 0; }
  bool IsIn(std::string_view state) const;
  // 0 at the beginning, 1 after the state's length; it runs on when the state has ended.
  float NormalizedTime() const { return time; }

  // A trigger stays set until a way uses it.
  void SetTrigger(std::string_view name) { Parameter(name) = {1, true}; }
  void Set(std::string_view name, float value) { Parameter(name) = {value, false}; }
  void Set(std::string_view name, int value) { Set(name, static_cast<float>(value)); }
  void Set(std::string_view name, bool value) { Set(name, value ? 1.0f : 0.0f); }
  float Get(std::string_view name) const;

  void OnEnabled() override;
  void OnDisabled() override;
  void Step(float elapsed);  // by the renderer, once a frame

 private:
  struct Value {
    float value = 0;
    bool trigger = false;
  };
  struct Target {
    Ref<Object> object;
    Vec4 from{0};   // what it showed when the fade began
    Vec4 place{0};  // where it was authored
  };
  Value& Parameter(std::string_view name);
  bool IsOpen(const Animation::Way& way) const;
  bool Take(const std::vector<Animation::Way>& ways);
  void Enter(int state, float fade, float normalizedTime);
  void Write();

  int current = -1;
  float time = 0, fade = 0, faded = 0;
  std::vector<Target> targets;  // of the state's tracks
  std::map<std::string, Value, std::less<>> parameters;
  std::map<std::string, Vec3, std::less<>> places;
  Vec3 left{0};  // where its object was when it was switched off
};

}  // namespace skip
