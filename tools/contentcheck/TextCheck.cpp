#include "TextCheck.h"

#include <filesystem>
#include <fstream>
#include <regex>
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

std::multiset<std::string> Places(const std::string& text) {
  static const std::regex place(R"(\{\d+\})");
  std::multiset<std::string> found;
  for (std::sregex_iterator at(text.begin(), text.end(), place), end; at != end; ++at)
    found.insert(at->str());
  return found;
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
  const auto check = [&](const std::filesystem::path& file, const std::regex& use) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    const std::string code = text.str();
    for (std::sregex_iterator at(code.begin(), code.end(), use), end; at != end; ++at)
      if (!texts.Has((*at)[1])) {
        const int line =
            static_cast<int>(std::count(code.begin(), code.begin() + at->position(1), '\n')) + 1;
        content.Fault(std::filesystem::absolute(file), line, (*at)[1].str() + " has no text");
      }
  };
  static const std::regex constant(R"re(string_view \w+ = "(\w+)")re");
  static const std::regex call(
      R"re((?:ShowToast|screens\(\)\.Text|Localization::Name|ChangeKey)\(\s*"(\w+)")re");
  static const std::regex authored(R"re("LocalizationText"\s*:\s*\{[^}]*"key"\s*:\s*"(\w+)")re");
  for (const auto& entry : std::filesystem::recursive_directory_iterator(sourceFolder)) {
    const auto ending = entry.path().extension();
    if (entry.path().filename() == "TextKeys.h")
      check(entry.path(), constant);
    else if (ending == ".cpp" || ending == ".h")
      check(entry.path(), call);
  }
  for (const char* folder : {"templates", "scenes"})
    for (const auto& file : content.Files(folder, ".json")) check(file, authored);
}

}  // namespace skip::check
