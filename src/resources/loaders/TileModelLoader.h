#pragma once

#include <map>
#include <string>

#include "engine/core/Prototype.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

// The looks that the road's plain stones can have.
class TileModelLoader : public PlainSingleton<TileModelLoader> {
 public:
  TileModelLoader();
  // By the names in their rows of the table; none where the model is missing.
  std::map<std::string, Template> kuaiDic;
  // What the player has chosen, else what the worn pebble brings along; perhaps none.
  Template Selected() const;
};

}  // namespace skip
