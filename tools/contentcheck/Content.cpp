/*
 * Gives the checks one view of the content folder: texts, sorted lists of files, the names of
 * sprites and songs, and the count of faults. The folder has to be set before the names, which the
 * constructor gathers from it. Names are put in small letters both when gathered and when looked
 * up, so case does not matter. A fault is printed at once and counted, and the caller decides by
 * the count whether to stop.
 */
#include "Content.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/core/Text.h"

namespace skip::check {

namespace fs = std::filesystem;

Content::Content(fs::path folder)
    : folder(std::move(folder)), sprites(Names("art", ".svg")), songs(Names("songs", ".song")) {}

std::string Content::Text(const std::string& name) const {
  std::ostringstream text;
  text << std::ifstream(folder / name).rdbuf();
  std::string found = text.str();
  std::erase(found, '\r');  // Windows ends its lines with it
  return found;
}

bool Content::Exists(const std::string& name) const { return fs::exists(folder / name); }

std::vector<fs::path> Content::Files(const std::string& subfolder,
                                     const std::string& ending) const {
  std::vector<fs::path> found;
  if (fs::exists(folder / subfolder))
    for (const auto& file : fs::recursive_directory_iterator(folder / subfolder))
      if (file.path().extension() == ending) found.push_back(file.path());
  // Sorted so that faults come in the same order on each run.
  std::sort(found.begin(), found.end());
  return found;
}

// For templates/ui/Themes.json this is "templates", for places/lake/materials/Stone.json the third
// part, "materials". A path under places therefore needs at least three parts.
std::string Content::KindOf(const fs::path& file) const {
  const fs::path name = file.lexically_relative(folder);
  return *std::next(name.begin(), *name.begin() == "places" ? 2 : 0);
}

std::set<std::string> Content::Names(const std::string& subfolder,
                                     const std::string& ending) const {
  std::set<std::string> names;
  for (const fs::path& file : Files(subfolder, ending))
    names.insert(LowerCase(file.stem().string()));
  return names;
}

bool Content::Has(const std::set<std::string>& names, std::string name) {
  return names.contains(LowerCase(std::move(name)));
}

void Content::Fault(const std::string& name, int line, const std::string& reason) {
  std::cerr << (folder / name).string() << ':' << line << ": " << reason << '\n';
  ++faults;
}

}  // namespace skip::check
