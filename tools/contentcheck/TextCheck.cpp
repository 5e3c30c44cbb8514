#include "TextCheck.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <vector>

#include "Content.h"

namespace skip::check {

namespace {

constexpr const char* kFile = "texts/Languages.txt";

std::vector<std::string> Cells(const std::string& line) {
  std::vector<std::string> cells(1);
  for (const char letter : line)
    if (letter == '\t')
      cells.emplace_back();
    else
      cells.back() += letter;
  return cells;
}

// The places for values in a text, {0} and the like.
std::multiset<std::string> Places(const std::string& text) {
  std::multiset<std::string> found;
  for (std::size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
    found.insert(text.substr(at, text.find('}', at) - at));
  return found;
}

bool IsKey(const std::string& text) {
  return text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == text.npos;
}

std::string Read(const std::filesystem::path& file) {
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  return text.str();
}

// Calls `found` with each quoted text that directly follows `before`, and its place.
template <class Found>
void EachQuoted(const std::string& code, const std::string& before, Found found) {
  for (std::size_t at = code.find(before); at != code.npos; at = code.find(before, at + 1)) {
    const std::size_t start = code.find_first_not_of(" \n", at + before.size());
    if (start == code.npos || code[start] != '"') continue;
    found(start, code.substr(start + 1, code.find('"', start + 1) - start - 1));
  }
}

}  // namespace

Texts::Texts(Content& content) {
  std::istringstream text(content.Text(kFile));
  std::vector<std::string> languages;
  std::string line;
  for (int number = 1; std::getline(text, line); ++number) {
    if (number == 1) continue;
    const std::vector<std::string> cells = Cells(line);
    if (number == 2) languages = cells;
    if (cells.size() != languages.size())
      content.Fault(kFile, number, "this row has another number of cells than there are languages");
    for (std::size_t i = 0; i < cells.size(); ++i) {
      const std::string column = ": column " + std::to_string(i + 1);
      if (cells[i].empty())
        content.Fault(kFile, number, cells[0] + column + " is empty");
      else if (i > 1 && Places(cells[i]) != Places(cells[1]))
        content.Fault(kFile, number, cells[0] + column + " has other places for values");
    }
    if (number > 2 && !keys.insert(cells[0]).second)
      content.Fault(kFile, number, cells[0] + " stands here twice");
  }
  if (keys.empty()) content.Fault(kFile, 1, "there are no texts");
}

void CheckKeysInSource(Content& content, const Texts& texts, const std::string& sourceFolder) {
  const auto check = [&](const std::filesystem::path& file,
                         std::initializer_list<const char*> uses) {
    const std::string code = Read(file);
    for (const char* use : uses)
      EachQuoted(code, use, [&](std::size_t at, const std::string& key) {
        const auto line = std::count(code.begin(), code.begin() + static_cast<long>(at), '\n') + 1;
        if (IsKey(key) && !texts.Has(key))
          content.Fault(std::filesystem::absolute(file), static_cast<int>(line),
                        key + " has no text");
      });
  };
  for (const auto& entry : std::filesystem::recursive_directory_iterator(sourceFolder)) {
    const auto ending = entry.path().extension();
    if (entry.path().filename() == "TextKeys.h")
      check(entry.path(), {" = "});
    else if (ending == ".cpp" || ending == ".h")
      check(entry.path(), {"ShowToast(", "screens().Text(", "Localization::Name(", "ChangeKey("});
  }
  for (const char* folder : {"templates", "scenes"})
    for (const auto& file : content.Files(folder, ".json")) check(file, {"\"key\":"});
}

}  // namespace skip::check
