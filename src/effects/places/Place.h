#pragma once

#include <string>

#include "gameplay/SongEffects.h"

namespace skip {

// Stands in the scene of a place. What the place has loaded from its own folder
// goes with it, so that the next song has the memory for its own.
class Place : public Surroundings {
 public:
  std::string folder;
  int theme = 1;  // of home, when one comes back: its group in the table of themes

  bool IsWhole() const override;
  void OnCreated() override;
  void OnDestroyed() override;
};

}  // namespace skip
