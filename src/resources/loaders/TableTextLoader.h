#pragma once

#include <optional>
#include <string>
#include <vector>

#include "shell/core/PlainSingleton.h"

namespace skip {

// Hands out the texts of the game's tables: the newest that the server has
// brought, else those of the package.
class TableTextLoader : public PlainSingleton<TableTextLoader> {
 public:
  std::optional<std::string> Load(const std::string& name) const;
  // Fetches them anew; they count from the next reading on.
  void UpdateFiles(const std::vector<std::string>& names) const;
};

}  // namespace skip
