#pragma once

#include <string>

#include "engine/core/Component.h"

namespace skip {

// Stands beside a Text and keeps it in the player's language.
class LocalizationText : public Component {
 public:
  std::string key;
  bool toUpper = false;

  void ChangeKey(std::string newKey);

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void Refresh();
};

}  // namespace skip
