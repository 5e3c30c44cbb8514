#include "PlaceCheck.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <sstream>

#include "TableFile.h"
#include "data/tables/SmallTables.h"

namespace skip::check {

namespace {

namespace fs = std::filesystem;

// A line that one table lacks would keep the colours of the song before.
void CheckMoods(Content& content) {
  std::map<fs::path, std::set<fs::path>> places;                             // and their tables
  std::map<std::pair<fs::path, std::string>, std::map<fs::path, int>> uses;  // of a line
  for (const fs::path& file : content.Files("places", ".txt")) {
    if (file.parent_path().filename() != "colors") continue;
    places[file.parent_path()].insert(file);
    std::istringstream table(content.Text(file));
    std::string line;
    for (int number = 1; std::getline(table, line); ++number)
      if (number > 1 && !line.empty())
        uses[{file.parent_path(), line.substr(0, line.find('\t'))}][file] = number;
  }
  for (const auto& [key, lines] : uses) {
    const auto& [place, name] = key;
    const std::set<fs::path>& tables = places.at(place);
    if (lines.size() == 1 && tables.size() > 2) {  // of two, either may be the wrong one
      const auto& [file, line] = *lines.begin();
      content.Fault(file, line, "no other table of this place has a line " + name);
      continue;
    }
    for (const fs::path& file : tables)
      if (!lines.contains(file))
        content.Fault(file, 1, "the line " + name + " is missing, which the others have");
  }
}

// What the files of places call by name has to be there. The pattern catches the name.
template <class Known>
void CheckNamed(Content& content, const char* pattern, Known isKnown, const std::string& fault) {
  const std::regex naming(pattern);
  for (const fs::path& file : content.Files("places", ".json")) {
    const std::string text = content.Text(file);
    std::smatch found;
    if (std::regex_search(text, found, naming) && !isKnown(found.str(1)))
      content.Fault(file, 1 + std::count(text.cbegin(), found[1].first, '\n'),
                    fault + found.str(1));
  }
}

// Without its colours a scene would be all white.
void CheckColours(Content& content) {
  std::set<std::string> tables;
  for (const fs::path& file : content.Files("places", ".txt")) tables.insert(file.stem());
  CheckNamed(
      content, R"re("table":\s*"([^"]*)")re",
      [&](const std::string& table) { return tables.contains(table); }, "there are no colours ");
}

// A place names a row of GroupThemeData, and that one a theme in each list of ui/Themes.
void CheckThemes(Content& content) {
  const TableFile<GroupThemeData> groups(content, "GroupThemeData");
  groups.RequireRow(1);
  const auto themes =
      nlohmann::json::parse(content.Text("templates/ui/Themes.json"), nullptr, false, true);
  const auto isInAll = [&](int theme) {
    return theme >= 0 && themes.contains("ThemeManager") &&
           std::ranges::all_of(themes["ThemeManager"], [=](const auto& list) {
             return theme < static_cast<int>(list.size());
           });
  };
  for (const GroupThemeData& group : groups)
    groups.Require(isInAll(group.ThemeId), group,
                   "not every list of ui/Themes has a theme " + std::to_string(group.ThemeId));

  CheckNamed(
      content, R"re("theme":\s*(\d+))re",
      [&](const std::string& row) { return groups.Find(std::stoi(row)); },
      "GroupThemeData has no row ");
}

}  // namespace

void CheckPlaces(Content& content) {
  CheckMoods(content);
  CheckColours(content);
  CheckThemes(content);
}

}  // namespace skip::check
