#pragma once

#include <map>
#include <string>

#include "engine/core/Prototype.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

// The models of all pebbles, for the windows that show one.
class WeaponModelLoader : public PlainSingleton<WeaponModelLoader> {
 public:
  WeaponModelLoader();
  // By the `Info` of a pebble's row; none where the model is missing.
  std::map<std::string, Template> weaponDic;
};

}  // namespace skip
