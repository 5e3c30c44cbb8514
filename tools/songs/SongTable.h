#pragma once

#include <map>
#include <string>
#include <vector>

#include "SongBuild.h"
#include "SourceText.h"

namespace skip::songs {

// The song table of the game, held against the songs themselves: what stands in
// both has to agree. All that does not is one SourceError.
class SongTable {
 public:
  explicit SongTable(const std::string& path);

  void Check(const std::vector<SongBuild>& songs);

 private:
  struct Row {
    int line;
    std::map<std::string, std::string> cells;
    std::string Cell(const std::string& column) const;  // empty when there is none
  };

  void CheckRow(const Row& row, const SongBuild& build);
  void CheckOrder(const std::vector<SongBuild>& songs);
  void Require(const Row& row, const std::string& column, const std::string& wanted);
  double Number(const Row& row, const std::string& column);
  void Fail(const Row& row, const std::string& reason);

  std::string path;
  std::vector<Row> rows;
  Faults faults;
};

}  // namespace skip::songs
