#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace skip {

class WeaponData;

// What a companion wears: its earphones and its name while it waits, a wake while
// it swims, lights that somebody else gives it for a while, and as its drum a
// pebble like the player's.
class UnitInfo : public Component {
 public:
  void ShowEarphoneEffects(bool shown);
  void ShowTailEffect(bool shown);
  // A light is a template in song/riders/lights, made dark and once.
  void AddBuffEffect(const std::string& name);
  void ShowBuffEffect(const std::string& name, bool shown);

  void SetWeapons(const WeaponData& pebble);

  void OnStarted() override;

  // --- authored
  std::vector<Ref<Object>> bodyEffects;
  Ref<Object> tailEffect, drum;

 private:
  std::map<std::string, Ref<Object>> buffEffects;
};

}  // namespace skip
