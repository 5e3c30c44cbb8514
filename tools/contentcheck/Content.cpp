#include "Content.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <iostream>
#include <sstream>

namespace skip::check {

namespace fs = std::filesystem;

namespace {

std::string Small(std::string name) {
  for (char& letter : name)
    letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  return name;
}

}  // namespace

Content::Content(fs::path folder)
    : folder(std::move(folder)), sprites(Names("art", ".svg")), songs(Names("songs", ".song")) {}

std::string Content::Text(const std::string& name) const {
  std::ostringstream text;
  text << std::ifstream(folder / name).rdbuf();
  return text.str();
}

bool Content::Exists(const std::string& name) const { return fs::exists(folder / name); }

std::vector<fs::path> Content::Files(const std::string& subfolder,
                                     const std::string& ending) const {
  std::vector<fs::path> found;
  if (fs::exists(folder / subfolder))
    for (const auto& file : fs::recursive_directory_iterator(folder / subfolder))
      if (file.path().extension() == ending) found.push_back(file.path());
  std::sort(found.begin(), found.end());
  return found;
}

std::set<std::string> Content::Names(const std::string& subfolder,
                                     const std::string& ending) const {
  std::set<std::string> names;
  for (const fs::path& file : Files(subfolder, ending)) names.insert(Small(file.stem()));
  return names;
}

bool Content::Has(const std::set<std::string>& names, std::string name) {
  return names.contains(Small(std::move(name)));
}

void Content::Fault(const std::string& name, int line, const std::string& reason) {
  std::cerr << (folder / name).string() << ':' << line << ": " << reason << '\n';
  ++faults;
}

}  // namespace skip::check
