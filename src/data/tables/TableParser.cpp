/*
 * Turns table text into typed rows or into grids of strings. For rows, TableText binds the names
 * in the second line to the columns of a row class, and Fill sends each cell through the ReadCell
 * for its field, throwing TableError where one does not fit. Grids keep their cells as text and
 * have a spare empty row at the end. Load gets its text from the source that SetSource left with
 * the engine, or from the package if there is none.
 */
#include "data/tables/TableParser.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "shell/util/Numbers.h"

namespace skip {
namespace {

std::string WithLineBreaks(std::string_view cell) {
  std::string text(cell);
  // The replacement is one character long, so the step goes just past the new line break.
  for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at)
    text.replace(at, 2, "\n");
  return text;
}

template <class T>
bool Take(const std::optional<T>& value, T& field) {
  if (value) field = *value;
  return value.has_value();
}

// Strips spaces only. In a blank cell npos + 1 wraps to 0 and the count is out of range, but
// substr from the end still gives an empty view.
std::string_view Trimmed(std::string_view cell) {
  const std::size_t begin = std::min(cell.find_first_not_of(' '), cell.size());
  return cell.substr(begin, cell.find_last_not_of(' ') + 1 - begin);
}

struct TableSource {
  TableParser::Source load;
};

}  // namespace

bool ReadCell(std::string_view cell, int& field) {
  if (Take(ParseInt(cell), field)) return true;
  const auto number = ParseDouble(cell);
  if (!number) return false;
  // The margin grows with the number: 0.000001 up to 1, 0.0003 at 300. The limit in the next line
  // guards the cast, which is undefined for a double outside of int.
  const double whole = std::round(*number), trace = 1e-6 * std::max(std::abs(whole), 1.0);
  if (std::abs(whole) > 2147483647.0 || std::abs(*number - whole) > trace) return false;
  field = static_cast<int>(whole);
  return true;
}
bool ReadCell(std::string_view cell, std::uint8_t& field) {
  int number = 0;
  // Goes through int, so that 256 is refused instead of wrapping to 0.
  if (!ReadCell(cell, number) || number < 0 || number > 255) return false;
  field = static_cast<std::uint8_t>(number);
  return true;
}
bool ReadCell(std::string_view cell, float& field) { return Take(ParseFloat(cell), field); }
bool ReadCell(std::string_view cell, double& field) { return Take(ParseDouble(cell), field); }
bool ReadCell(std::string_view cell, std::string& field) {
  field = WithLineBreaks(cell);
  if (field.size() > 2 && field.front() == '"' && field.back() == '"')
    field = field.substr(1, field.size() - 2);
  return true;
}

TableError::TableError(int line, const std::string& reason)
    : std::runtime_error("line " + NumberText(line) + ", " + reason), line(line), reason(reason) {}

TableText::TableText(std::string_view text, const std::vector<Column>& columns)
    : lines(Lines(text)) {
  if (RowCount() == 0) return;
  // Names have to follow each other without gaps: an empty one is dropped here, while Fill keeps
  // empty cells.
  for (const std::string_view name : Split(lines[1], "\t", Empty::Dropped)) {
    const auto column = std::find_if(columns.begin(), columns.end(),
                                     [&](const Column& one) { return one.name == Trimmed(name); });
    // Points into the caller's list, which has to outlive this object.
    bound.push_back(column == columns.end() ? nullptr : &*column);
  }
  // It may be anything: a table with commas, or what a server says in place of one.
  if (std::ranges::count(bound, nullptr) == std::ssize(bound)) lines.clear();
}

// Made an int before the 2 comes off, since an unsigned size of 0 or 1 would wrap around.
int TableText::RowCount() const { return std::max(static_cast<int>(lines.size()) - 2, 0); }

void TableText::Fill(int index, void* row) const {
  const auto cells = Split(lines.at(index + 2), "\t");
  for (std::size_t i = 0; i < std::min(cells.size(), bound.size()); ++i)
    if (bound[i] && !cells[i].empty() && !bound[i]->fill(row, cells[i]))
      throw TableError(index + 3, "column " + NumberText(static_cast<int>(i) + 1) + ", " +
                                      bound[i]->name + ", cannot be \"" + std::string(cells[i]) +
                                      "\"");
}

const std::string& TextGrid::At(int column, int row) const {
  static const std::string empty;
  // Rows differ in length, so the column is held against its own row, not against Columns(); the
  // row has to be tested first.
  if (row < 0 || row >= Rows() || column < 0 || column >= static_cast<int>(cells[row].size()))
    return empty;
  return cells[row][column];
}

std::optional<TextGrid> TableParser::ParseTable(std::string_view name) {
  const std::string path = name.find('/') == name.npos
                               ? std::string(GameConst::ResTables).append(name)
                               : std::string(name);
  // Read straight from the package: a source set by SetSource has no say here.
  const std::string text = engine().package->Text(path).value_or("");
  const auto lines = Lines(text);
  if (lines.size() < 3) {
    Log::Error("There is no table " + path);
    return {};
  }
  // Four lines with three names give 4 columns and 4 rows, of which rows 0 to 2 are filled.
  TextGrid grid(static_cast<int>(Split(lines[1], "\t", Empty::Dropped).size()) + 1,
                static_cast<int>(lines.size()));
  for (std::size_t i = 1; i < lines.size(); ++i)
    for (const std::string_view cell : Split(lines[i], "\t", Empty::Dropped))
      grid.cells[i - 1].push_back(WithLineBreaks(cell));
  return grid;
}

std::optional<std::string> TableParser::Load(std::string_view name) {
  const Source& source = engine().Own<TableSource>().load;
  // A source that is set decides alone: when it gives nothing, the package is not asked.
  return source ? source(name) : LoadPackaged(name);
}
std::optional<std::string> TableParser::LoadPackaged(std::string_view name) {
  return engine().package->Text(std::string(GameConst::ResTables).append(name));
}

void TableParser::SetSource(Source source) { engine().Own<TableSource>().load = std::move(source); }

std::vector<int> ArrayParser::IntArray(std::string_view text) {
  std::vector<int> numbers;
  if (!text.empty())
    for (const std::string_view item : Split(text, "|"))
      numbers.push_back(ParseInt(item).value_or(0));
  return numbers;
}

// With "5|10", index 1 gives 10 and index 2 the largest int. An entry that is no number gives 0
// instead.
int ArrayParser::Requirement(std::string_view text, int index) {
  const std::vector<int> numbers = IntArray(text);
  return index >= 0 && index < static_cast<int>(numbers.size()) ? numbers[index]
                                                                : std::numeric_limits<int>::max();
}

std::vector<std::string> ArrayParser::StringArray(std::string_view text) {
  if (text.empty()) return {};
  const auto items = Split(text, "|");
  return {items.begin(), items.end()};
}

std::vector<std::string> CsvGridReader::SplitCsvLine(std::string_view line, bool useCommas) {
  if (!useCommas) {
    const auto cells = Split(line, "\t,", Empty::Dropped);
    return {cells.begin(), cells.end()};
  }
  std::vector<std::string> cells(1);
  bool quoted = false;
  for (std::size_t i = 0; i < line.size(); ++i) {
    // The doubled quote has to be tested first, or its halves would close and reopen the quotes.
    // The text a,"b,""c""" gives two cells: a and b,"c".
    if (line[i] == '"' && quoted && i + 1 < line.size() && line[i + 1] == '"')
      cells.back() += line[++i];
    else if (line[i] == '"')
      quoted = !quoted;
    else if (line[i] == ',' && !quoted)
      cells.emplace_back();
    else
      cells.back() += line[i];
  }
  return cells;
}

std::vector<int> CsvGridReader::NoteConfig(std::string_view text) {
  const TextGrid grid = SplitCsvGrid(text, false);
  int column = 2;
  std::vector<int> numbers;
  // Stops before the spare row, which would add a number of its own.
  for (int line = 0; line + 1 < grid.Rows(); ++line) {
    for (int i = 0; i < grid.Columns(); ++i)
      if (Trimmed(grid.At(i, line)) == "SongId") column = i;
    if (line == 0) continue;
    const std::string& cell = grid.At(column, line);
    // The 0 goes in before the cell is read, so a blank cell keeps it and the numbers stay in step
    // with the lines: entry 0 belongs to the second line.
    if (!ReadCell(cell, numbers.emplace_back()) && !Trimmed(cell).empty())
      throw TableError(line + 1, "\"" + cell + "\" is no number");
  }
  return numbers;
}

void CsvGridReader::DebugOutputGrid(const TextGrid& grid) {
  std::string text;
  for (int line = 0; line < grid.Rows(); ++line) {
    for (int i = 0; i < grid.Columns(); ++i) text += grid.At(i, line) + " | ";
    text += '\n';
  }
  GameLog::Error("A table of {0} columns:\n{1}", grid.Columns(), text);
}
static const RegisteredCommand show{106, "grid", [](const std::string& table) {
                                      if (const auto grid = TableParser::ParseTable(table))
                                        CsvGridReader::DebugOutputGrid(*grid);
                                    }};

TextGrid CsvGridReader::SplitCsvGrid(std::string_view text, bool useCommas) {
  const auto lines = Split(text, "\n");
  TextGrid grid(1, static_cast<int>(lines.size()) + 1);
  for (std::size_t i = 0; i < lines.size(); ++i) {
    std::string_view line = lines[i];
    // Has to go before the split, or the last cell would keep it.
    if (line.ends_with('\r')) line.remove_suffix(1);
    for (const std::string& cell : SplitCsvLine(line, useCommas))
      grid.cells[i].push_back(WithLineBreaks(cell));
    // With commas an empty line still gives one empty cell, which must not widen the grid. The
    // lines "a,b" and "c" give 3 columns and 3 rows.
    if (!line.empty())
      grid.columns = std::max(grid.columns, static_cast<int>(grid.cells[i].size()) + 1);
  }
  return grid;
}

}  // namespace skip
