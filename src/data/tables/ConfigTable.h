#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/Held.h"
#include "data/tables/TableParser.h"
#include "shell/core/PlainSingleton.h"
#include "shell/util/Numbers.h"

namespace skip {

// The rows of one packaged table, read when the table is first asked for:
//
//   class SceneTable : public ConfigTable<SceneData, SceneTable> {
//    public:
//     static std::string TableName() { return "SceneData"; }
//   };
//   SceneTable::Instance().GetItem(2024)->Name
//
// A row class has Columns() (see TableParser.h) and Key(). Rows with the key 0
// are in the list only; of two with one key the later is found. Rows live on
// while somebody holds them, also after a reload.
template <class Row, class Table>
class ConfigTable : public PlainSingleton<Table> {
 public:
  ConfigTable() { Reload(Table::TableName()); }

  Held<Row> GetItem(int key) const {
    const auto found = byKey.find(key);
    return found == byKey.end() ? nullptr : rows[found->second];
  }
  bool ContainsItem(int key) const { return byKey.contains(key); }
  const std::vector<Held<Row>>& GetAllItem() const { return rows; }
  int GetAllCount() const { return static_cast<int>(rows.size()); }

  void Reload() { Reload(Table::TableName()); }
  void Reload(const std::string& tableName);

  // What a source has for it; a table that may stand in for another one hides this.
  static std::optional<std::string> LoadText(const std::string& tableName,
                                             const TableParser::Source& source) {
    return source(tableName);
  }

  // --- a server's table may lack what this release needs, or know more; a table hides these, too
  static constexpr int kNeeded = 0;                // the row without which it replaces none
  static bool IsHere(const Row&) { return true; }  // whether this release has what a row names

 protected:
  std::vector<Held<Row>> rows;  // in the order of the text

 private:
  void Read(const std::string& tableName, const std::string& text);
  std::unordered_map<int, std::size_t> byKey;
};

// The first of these rows that is wanted, or none.
template <class Row, class Wanted>
Held<Row> FirstRow(const std::vector<Held<Row>>& rows, Wanted wanted) {
  const auto found = std::ranges::find_if(rows, wanted);
  return found == rows.end() ? nullptr : *found;
}

// Says in the log what is wrong with a table, and that the game goes on without.
void ReportTable(std::string_view table, std::string_view problem);

template <class Row, class Table>
void ConfigTable<Row, Table>::Reload(const std::string& tableName) {
  const std::string text = Table::LoadText(tableName, TableParser::Load).value_or("");
  Read(tableName, text);
  const bool whole = Table::kNeeded == 0 || ContainsItem(Table::kNeeded);
  if (!rows.empty() && whole) return;
  if (!whole) ReportTable(tableName, "row " + NumberText(Table::kNeeded) + " is missing");
  // One from a server that nobody could play with replaces none.
  const std::string packaged = Table::LoadText(tableName, TableParser::LoadPackaged).value_or("");
  if (packaged != text) Read(tableName, packaged);
}

template <class Row, class Table>
void ConfigTable<Row, Table>::Read(const std::string& tableName, const std::string& text) {
  rows.clear();
  byKey.clear();
  const TableText table(text, Row::Columns());
  if (table.RowCount() == 0) ReportTable(tableName, "it is missing or has no row");
  for (int i = 0; i < table.RowCount(); ++i) {
    auto row = Held<Row>::Make();
    try {
      table.Fill(i, row.Get());
    } catch (const TableError& error) {  // one broken row must not cost the others
      ReportTable(tableName, error.what());
      continue;
    }
    if (!Table::IsHere(*row)) {
      ReportTable(tableName, "row " + NumberText(row->Key()) + " is for another release");
      continue;
    }
    if (row->Key() != 0) byKey[row->Key()] = rows.size();
    rows.push_back(std::move(row));
  }
}

}  // namespace skip
