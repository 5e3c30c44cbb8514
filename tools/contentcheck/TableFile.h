/*
 * Reads one table through the row class of the game and ties later complaints to the right line of
 * its file. The constructor checks form, cells and repeated keys; callers then walk the rows and
 * state further rules with the Require methods. Rows that could not be read are remembered, and
 * Require keeps silent about them.
 */
#pragma once

#include <set>
#include <string>
#include <vector>

#include "Content.h"
#include "data/tables/TableParser.h"

namespace skip::check {

// The form of a table: no empty line, no unnamed column, no name that the row class lacks.
void CheckForm(Content& content, const std::string& file, const std::string& text,
               const std::vector<Column>& columns);

// One table, read by the game's own row class.
template <class Row>
class TableFile {
 public:
  TableFile(Content& content, const std::string& table)
      : content(content), file("tables/" + table + ".txt"), text(content.Text(file)) {
    CheckForm(content, file, text, Row::Columns());
    const TableText parsed(text, Row::Columns());
    // Sized once and never changed afterwards: Require and the pointers from Find depend on the
    // rows staying where they are.
    rows.resize(parsed.RowCount());
    std::set<int> keys;
    for (int i = 0; i < parsed.RowCount(); ++i) {
      try {
        parsed.Fill(i, &rows[i]);
      } catch (const TableError& error) {
        content.Fault(file, error.line, error.reason);
        broken.insert(i);  // what follows from it is no fault of its own
      }
      // A key of 0 may repeat.
      if (rows[i].Key() != 0 && !keys.insert(rows[i].Key()).second)
        Require(false, rows[i], "the row " + std::to_string(rows[i].Key()) + " stands here twice");
    }
    if (rows.empty()) content.Fault(file, 1, "a table needs a row");
  }

  const Row* Find(int key) const {
    for (const Row& row : rows)
      if (row.Key() == key) return &row;
    return nullptr;
  }
  void Require(bool fine, const Row& row, const std::string& reason) const {
    const int index = static_cast<int>(&row - rows.data());
    if (!fine && !broken.contains(index)) content.Fault(file, index + 3, reason);
  }
  void RequireRow(int key) const {
    if (!Find(key)) content.Fault(file, 1, "the row " + std::to_string(key) + " is missing");
  }
  void RequireWithoutGaps(int first) const {
    // From 9001 the third row must be 9003; one gap brings a fault for each row after it.
    for (std::size_t i = 0; i < rows.size(); ++i)
      Require(rows[i].Key() == first + static_cast<int>(i), rows[i],
              "the numbers must run from " + std::to_string(first) + " without gaps");
  }

  auto begin() const { return rows.begin(); }
  auto end() const { return rows.end(); }

 private:
  Content& content;
  // file must stay declared before text, which is read with it.
  std::string file, text;
  std::vector<Row> rows;
  std::set<int> broken;
};

}  // namespace skip::check
