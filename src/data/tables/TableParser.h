#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace skip {

// --- how the text of a cell becomes a field; enumerations bring their own.
// Each answers whether the text fits.
// 12.0 is 12, and so is 12.000000000000002, as spreadsheets write it; but 12.5 is none.
bool ReadCell(std::string_view cell, int& field);
bool ReadCell(std::string_view cell, std::uint8_t& field);
bool ReadCell(std::string_view cell, float& field);
bool ReadCell(std::string_view cell, double& field);
bool ReadCell(std::string_view cell, std::string& field);  // "\n" breaks the line; outer quotes go

// One column of a row class: its name in the table, and the field that it fills.
struct Column {
  template <class Row, class T>
  Column(std::string name, T Row::*field)
      : name(std::move(name)), fill([field](void* row, std::string_view cell) {
          return ReadCell(cell, static_cast<Row*>(row)->*field);
        }) {}
  std::string name;
  std::function<bool(void* row, std::string_view cell)> fill;
};

// A cell that does not fit its field, with its column; lines count from 1 without empty ones.
struct TableError : std::runtime_error {
  TableError(int line, const std::string& reason);
  int line;
  std::string reason;
};

// A tab-separated table, taken apart: the first line is for people, the second
// names the columns, every other one is a row. Empty lines do not count. An
// empty or missing cell leaves its field as the row class has made it, and a
// column that the class does not know is passed over; where it knows none, the text is no
// table. The text must outlive this.
class TableText {
 public:
  TableText(std::string_view text, const std::vector<Column>& columns);
  int RowCount() const;                   // 0: there is no table in the text
  void Fill(int index, void* row) const;  // fails with TableError

 private:
  std::vector<std::string_view> lines;
  std::vector<const Column*> bound;  // by cell; none for unknown names
};

// A table as a grid of texts. Outside of it every cell is empty.
class TextGrid {
 public:
  TextGrid(int columns, int rows) : columns(columns), cells(rows) {}
  int Columns() const { return columns; }
  int Rows() const { return static_cast<int>(cells.size()); }
  const std::string& At(int column, int row) const;

 private:
  friend class TableParser;
  friend class CsvGridReader;
  int columns;
  std::vector<std::vector<std::string>> cells;  // by row
};

// Where the game reads its tables.
class TableParser {
 public:
  // The rows in a text that is already there, such as a chart; none when there
  // is not one. A row class names its columns: static const std::vector<Column>& Columns().
  // Fails with TableError at the first cell that does not fit.
  template <class Row>
  static std::optional<std::vector<Row>> ParseValue(std::string_view text) {
    const TableText table(text, Row::Columns());
    if (table.RowCount() == 0) return {};
    std::vector<Row> rows(table.RowCount());
    for (int i = 0; i < table.RowCount(); ++i) table.Fill(i, &rows[i]);
    return rows;
  }

  // A whole table with the names in its row 0; for a name without a folder, that of the tables.
  // Empty cells are dropped, so the later ones of their line move up. One column
  // and one row more than filled.
  static std::optional<TextGrid> ParseTable(std::string_view name);

  // The text of a packaged table, or what `source` knows instead.
  static std::optional<std::string> Load(std::string_view name);
  static std::optional<std::string> LoadPackaged(std::string_view name);
  using Source = std::function<std::optional<std::string>(std::string_view name)>;
  static void SetSource(Source source);
};

// The lists that some cells hold: "3||x|7" gives 3, 0, 0, 7. An empty text gives none.
namespace ArrayParser {
std::vector<int> IntArray(std::string_view text);
std::vector<std::string> StringArray(std::string_view text);
// One entry of a list of requirements; one that is not there can never be met.
int Requirement(std::string_view text, int index);
}  // namespace ArrayParser

// Grids whose cells are split at commas, too: the colours of the scenes.
class CsvGridReader {
 public:
  // With `useCommas` cells may stand in quotes; else tabs and commas divide, and empty cells go.
  static TextGrid SplitCsvGrid(std::string_view text, bool useCommas);
  static std::vector<std::string> SplitCsvLine(std::string_view line, bool useCommas);
  // One number of each line but the first: of the column whose name in it is "SongId", else
  // of the third. 0 where there is none; fails with TableError where it is no number.
  static std::vector<int> NoteConfig(std::string_view text);
  static void DebugOutputGrid(const TextGrid& grid);  // to the log
};

}  // namespace skip
