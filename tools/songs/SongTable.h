#pragma once

#include <map>
#include <string>
#include <vector>

#include "SongBuild.h"

namespace skip::songs {

// The song table of the game, held against the songs themselves: what stands in
// both has to agree. A row that does not is a SourceError at its line.
class SongTable {
 public:
  explicit SongTable(const std::string& path);

  void Check(const std::vector<SongBuild>& songs) const;

 private:
  struct Row {
    int line;
    std::map<std::string, std::string> cells;
  };

  void CheckRow(const Row& row, const SongBuild& build) const;
  void CheckOrder(const std::vector<SongBuild>& songs) const;
  void Require(const Row& row, const std::string& column, const std::string& wanted) const;
  double Number(const Row& row, const std::string& column) const;
  [[noreturn]] void Fail(const Row& row, const std::string& reason) const;

  std::string path;
  std::vector<Row> rows;
};

}  // namespace skip::songs
