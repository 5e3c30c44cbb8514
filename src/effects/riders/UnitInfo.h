#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace skip {

// What a companion wears: its earphones and its name while it waits, a wake while
// it swims, and lights that somebody else gives it for a while.
class UnitInfo : public Component {
 public:
  void ShowEarphoneEffects(bool shown);
  void ShowTailEffect(bool shown);
  // A light is a template in song/riders/lights, made dark and once.
  void AddBuffEffect(const std::string& name);
  void ShowBuffEffect(const std::string& name, bool shown);

  // --- authored
  std::vector<Ref<Object>> bodyEffects;
  Ref<Object> tailEffect;

 private:
  std::map<std::string, Ref<Object>> buffEffects;
};

}  // namespace skip
