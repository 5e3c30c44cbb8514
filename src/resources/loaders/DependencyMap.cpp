/*
 * Reads one JSON file of the package in the constructor and keeps it as two maps, one for units
 * and one for windows. The lookups only read these maps and answer an unknown name with an empty
 * list.
 */
#include "resources/loaders/DependencyMap.h"

#include <nlohmann/json.hpp>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace skip {

namespace {

using Json = nlohmann::json;
using Names = std::vector<std::string>;

Names NamesIn(const Json& from, const char* member) { return from.value(member, Names()); }

void Append(Names& to, const Names& more) { to.insert(to.end(), more.begin(), more.end()); }

}  // namespace

DependencyMap::DependencyMap() {
  Guarded("what things need", [this] {
    const Json all = Json::parse(engine().package->Text("data/dependencies").value_or("{}"));
    const Json units = all.value("units", Json::object());
    for (const auto& [id, unit] : units.items()) {
      ModuleDependency& needs = dependencyMap[id];
      // One that needs all that another one does names it.
      const std::string same = unit.value("reflectId", "");
      // The unit's own names come first, then those of the unit that reflectId names. This goes
      // one step only: a reflectId in that second unit is not followed. An id that is not among
      // the units makes at() throw, and then the windows below are not read.
      for (const Json& from : {unit, same.empty() ? Json::object() : units.at(same)}) {
        Append(needs.characters, NamesIn(from, "characters"));
        Append(needs.effect, NamesIn(from, "effect"));
        Append(needs.sound, NamesIn(from, "sound"));
      }
    }
    guiModuleMap = all.value("windows", guiModuleMap);
  });
}

const DependencyMap::ModuleDependency& DependencyMap::Of(const std::string& unit) const {
  // Static, because the method returns a reference that must outlive the call.
  static const ModuleDependency nothing;
  const auto known = dependencyMap.find(unit);
  return known == dependencyMap.end() ? nothing : known->second;
}

std::vector<std::string> DependencyMap::GetRelativeModules(const std::string& windowName) const {
  const auto known = guiModuleMap.find(windowName);
  return known == guiModuleMap.end() ? Names() : known->second;
}

}  // namespace skip
