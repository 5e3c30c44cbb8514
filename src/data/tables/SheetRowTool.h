#pragma once

#include <string>
#include <vector>

namespace skip {

// One table of a workbook, which for this game is a folder of tab-separated texts, for the
// tools that write tables. What goes wrong is an error for whoever asked.
class Sheet {
 public:
  Sheet(std::string folder, const std::string& name);  // reads it
  void Save() const;

  static constexpr std::size_t kHead = 2;  // lines before the first row
  std::vector<std::string> lines;          // without empty ones

 private:
  std::string path;
};

// Single rows of a workbook.
namespace SheetRowTool {
// The last row closes its table: a new one, its cells divided by tabs, stands before it.
void AddExcelData(const std::string& path, const std::string& sheet, const std::string& dataStr);
// Takes the last row off each of these.
void DeleteLastExcelData(const std::string& path, const std::vector<std::string>& sheetNames);
}  // namespace SheetRowTool

}  // namespace skip
