#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

// Where one control stands in one language, and how large it and its letters are.
struct itemData {
  Vec2 v2{0};
  int fontSize = 0;  // 0: it has no text
  Vec2 deltaSize{0};
  bool operator==(const itemData&) const = default;
};

// Layouts on their way between a screen and its author: a text file in the
// player's folder, a line for each layout.
class ItemDataStore : public PlainSingleton<ItemDataStore> {
 public:
  std::map<std::string, std::vector<itemData>> mData;
  void WriteToText() const;
  void PrintMData() const;  // to the log
  void ReadFromText();      // all that the file holds, in place of what is there
};

}  // namespace skip
