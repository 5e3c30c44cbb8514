#pragma once

#include <map>
#include <string>
#include <vector>

#include "shell/core/PlainSingleton.h"

namespace skip {

// What else is needed with a thing, so that it can be there before anybody waits for
// it: data/dependencies.json of the package.
class DependencyMap : public PlainSingleton<DependencyMap> {
 public:
  struct ModuleDependency {
    std::vector<std::string> characters, effect, sound;
  };

  DependencyMap();
  // Of a pebble in a song, by its number; 1001 stands for every pebble.
  const ModuleDependency& Of(const std::string& unit) const;
  // Windows that may open over this one.
  std::vector<std::string> GetRelativeModules(const std::string& windowName) const;

 private:
  std::map<std::string, ModuleDependency> dependencyMap;
  std::map<std::string, std::vector<std::string>> guiModuleMap;
};

}  // namespace skip
