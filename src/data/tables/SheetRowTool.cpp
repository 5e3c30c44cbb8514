/*
 * Edits a table as plain text: a Sheet reads its whole file into lines, the functions change that
 * vector, and Save writes all of it back. A file that cannot be read or written throws
 * std::runtime_error.
 */
#include "data/tables/SheetRowTool.h"

#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "shell/core/GameLog.h"

namespace skip {

Sheet::Sheet(std::string folder, const std::string& name)
    : path(std::move(folder.append("/").append(name).append(".txt"))) {
  const auto file = Files::ReadPath(path);
  if (!file) throw std::runtime_error("there is no table " + path);
  const std::string text(file->begin(), file->end());
  for (const std::string_view line : Lines(text)) lines.emplace_back(line);
}

void Sheet::Save() const {
  std::string text;
  for (const std::string& line : lines) text.append(line).append("\n");
  if (!Files::WritePath(path, text)) throw std::runtime_error(path + " could not be written");
}

void SheetRowTool::AddExcelData(const std::string& path, const std::string& sheet,
                                const std::string& dataStr) {
  Sheet table(path, sheet);
  const bool empty = table.lines.size() <= Sheet::kHead;
  // The head lines h1, h2 with rows A, Z become h1, h2, A, new, Z; with no row yet, the new one
  // goes to the end.
  table.lines.insert(table.lines.end() - (empty ? 0 : 1), dataStr);
  table.Save();
}

void SheetRowTool::DeleteLastExcelData(const std::string& path,
                                       const std::vector<std::string>& sheetNames) {
  for (const std::string& name : sheetNames) {
    Sheet table(path, name);
    // A table of head lines alone is passed over, so pop_back never takes a head.
    if (table.lines.size() <= Sheet::kHead) continue;
    GameLog::Error("{0} loses its last row: {1}", name, table.lines.back());
    table.lines.pop_back();
    table.Save();
  }
}

}  // namespace skip
