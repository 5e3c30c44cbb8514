#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"

namespace skip {

// Stands beside a Text and keeps it in the player's language.
class LocalizationText : public Component {
 public:
  std::string key;
  bool toUpper = false;
  std::vector<std::string> values;  // for the places {0}, {1}, … of the text

  void ChangeKey(std::string_view newKey, std::vector<std::string> newValues = {});

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void Refresh();
};

// The same beside a TextMesh, for words in the world.
class LocalizationTextMesh : public Component {
 public:
  std::string key;

  void ChangeKey(std::string_view newKey);

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void Refresh();
};

}  // namespace skip
