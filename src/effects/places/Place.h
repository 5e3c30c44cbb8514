#pragma once

#include <string>

#include "gameplay/SongEffects.h"

namespace skip {

// Stands in the scene of a place. What the place has loaded from its own folder
// goes with it, so that the next song has the memory for its own.
class Place : public Surroundings {
 public:
  std::string folder;

  bool IsWhole() const override;
  void OnDestroyed() override;
};

}  // namespace skip
