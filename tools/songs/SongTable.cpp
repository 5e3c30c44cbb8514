/*
 * Reads the tab-separated song table and compares it with the built songs in both directions: each
 * song needs a row, and each row a song. The constructor only loads the rows; Check holds their
 * cells against texts worked out from each SongBuild and then looks at the order of the rows.
 * Complaints gather in the member faults until the end of Check, so one run shows them together.
 */
#include "SongTable.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <utility>

#include "SourceText.h"

namespace skip::songs {

namespace {

std::vector<std::string> Cells(const std::string& line) {
  std::vector<std::string> cells;
  std::istringstream stream(line);
  // Empty cells between tabs stay, so the columns keep their places. An empty last cell is
  // dropped, but Row::Cell reads it as empty all the same.
  for (std::string cell; std::getline(stream, cell, '\t');) cells.push_back(cell);
  return cells;
}

// 21.5 rather than 21.500000, as somebody would write it into the table.
std::string Text(double value) {
  // to_string writes six decimals, so the erasing of zeros stops at the point at the latest:
  // 120.000000 becomes "120." and then 120.
  std::string text = std::to_string(std::round(value * 1000) / 1000);
  text.erase(text.find_last_not_of('0') + 1);
  if (text.back() == '.') text.pop_back();
  return text;
}

// The game counts its beat lines from a stone; the first that opens a bar.
double FirstBeat(const SongBuild& build) {
  const Arrangement& arrangement = build.arrangement;
  // Notes are in s and rows in ms; less than 0.5 ms apart they count as the same moment. If no
  // stone opens a bar the first stone is taken, so the chart needs at least one.
  for (const ChartRow& row : build.chart)
    for (const Note& note : arrangement.notes)
      if (std::abs(note.start * 1000 - row.StartTime) < 0.5 && build.song.Weight(note.place) == 3)
        return row.StartTime / 1000;
  return build.chart.front().StartTime / 1000;
}

long Count(const Chart& chart, StoneTraits::Extra extra) {
  return std::count_if(chart.begin(), chart.end(),
                       [&](const ChartRow& row) { return row.Traits().Has(extra); });
}

// The most that one run can win: for coming to the end, and three on each stone of gems.
std::string Reward(const Chart& chart) {
  return std::to_string(300 + 3 * Count(chart, StoneTraits::Gems));
}

bool TakesLives(const Chart& chart) { return Count(chart, StoneTraits::TakesLives) > 0; }

}  // namespace

SongTable::SongTable(const std::string& path) : path(path) {
  std::istringstream text(ReadFile(path));
  std::string content;
  std::vector<std::string> names;
  for (int line = 1; std::getline(text, content); ++line) {
    std::vector<std::string> cells = Cells(content);
    if (line == 2) names = cells;
    if (line < 3 || cells.empty()) continue;
    Row row{line, {}};
    for (size_t i = 0; i < std::min(names.size(), cells.size()); ++i)
      row.cells[names[i]] = cells[i];
    rows.push_back(row);
  }
}

std::string SongTable::Row::Cell(const std::string& column) const {
  auto cell = cells.find(column);
  return cell == cells.end() ? "" : cell->second;
}

void SongTable::Fail(const Row& row, const std::string& reason) {
  faults.Add(path, row.line, reason);
}

double SongTable::Number(const Row& row, const std::string& column) {
  try {
    return std::stod(row.Cell(column));
  } catch (const std::exception&) {
    Fail(row, column + " is no number");
    // Range checks with NaN are false, so CheckRow adds no complaint about the range to this one.
    return std::nan("");
  }
}

void SongTable::Require(const Row& row, const std::string& column, const std::string& wanted) {
  // The cells are compared as text: 120.0 is refused where Text gives 120.
  std::string found = row.Cell(column);
  if (found != wanted)
    Fail(row, column + " is \"" + found + "\", but the song says \"" + wanted + "\"");
}

void SongTable::Check(const std::vector<SongBuild>& songs) {
  for (const SongBuild& build : songs) {
    auto row = std::find_if(rows.begin(), rows.end(),
                            [&](const Row& row) { return row.Cell("File") == build.Name(); });
    // A missing row has no line, so the line with the column names stands in for it.
    if (row == rows.end())
      faults.Add(path, 2, "no row has the File " + build.Name() + " of " + build.song.source);
    else
      CheckRow(*row, build);
  }
  for (const Row& row : rows) {
    bool known = std::any_of(songs.begin(), songs.end(), [&](const SongBuild& build) {
      return row.Cell("File") == build.Name();
    });
    if (!known) Fail(row, "there is no song with the name in File");
  }
  CheckOrder(songs);
  faults.Report();
}

void SongTable::CheckRow(const Row& row, const SongBuild& build) {
  Require(row, "Name", build.song.title);
  Require(row, "Note", build.Name());
  Require(row, "BPM", Text(build.song.tempo));
  Require(row, "FirstBPM", Text(FirstBeat(build)));
  Require(row, "TryStart", Text(build.PreviewStart()));
  Require(row, "Reward", Reward(build.chart));
  Require(row, "ExistHardLevel", build.hardChart.empty() ? "0" : "1");
  if (Number(row, "TryEnd") <= build.PreviewStart() + 5 || Number(row, "TryEnd") > build.Length())
    Fail(row, "TryEnd lies 5 s or more after TryStart and within the song");
  if (Number(row, "HP") < 2 && (TakesLives(build.chart) || TakesLives(build.hardChart)))
    Fail(row, "this road has decoys or hazards; they need an HP of 2 or more");
}

// Players meet the songs in the order of the rows, so the roads get fuller with it.
void SongTable::CheckOrder(const std::vector<SongBuild>& songs) {
  double before = 0, place = 0;
  for (const Row& row : rows) {
    // last gets the SortId of the row before and is 0 on the first row. 1, 2, 5 pass; in 1, 3, 3
    // the last row fails.
    const double last = std::exchange(place, Number(row, "SortId"));
    if (last == 0 ? place != 1 : place <= last)
      Fail(row, "SortId begins with 1 and rises from row to row");
    for (const SongBuild& build : songs) {
      if (build.Name() != row.Cell("File")) continue;
      // An equal density passes. before is set even after a fault, so a song is measured against
      // the nearest one above it, not against the fullest so far.
      double density = NotesPerMinute(build.chart);
      if (density < before)
        Fail(row, "with " + Text(density) + " notes a minute it is easier than the song before");
      before = density;
    }
  }
}

}  // namespace skip::songs
