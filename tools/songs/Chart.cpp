/*
 * Writes a chart as a table with tabs between its columns and measures how densely its landings
 * follow each other. ChartText prints a title, a header and one line per row, while NotesPerMinute
 * builds on CountLandings.
 */
#include "Chart.h"

#include <cmath>
#include <cstdio>
#include <sstream>

#include "shell/FixedKeys.h"

namespace skip::songs {

namespace {

// The order is that of the values ChartText writes, so a new column needs its place in both.
const char* const columns[] = {"Line",     "StartTime",    "EndTime", "Item",  "Condition",
                               "Action",   "SoundEffects", "Volume",  "IsHit", "Gunbolt",
                               "discolor", "Event",        "IsAccent"};

std::string Milliseconds(double value) {
  char text[32];
  std::snprintf(text, sizeof text, "%.1f", value);
  return text;
}

}  // namespace

std::string ChartText(const Chart& chart, const std::string& title) {
  std::ostringstream text;
  text << title << ", one row for each stone, times in milliseconds\n";
  for (const char* column : columns) text << (column == columns[0] ? "" : "\t") << column;
  text << '\n';
  for (const ChartRow& row : chart) {
    // Condition and Action stay empty, SoundEffects and discolor are 0. Volume is rounded to
    // hundredths: 0.456 becomes 0.46.
    text << row.Line << '\t' << Milliseconds(row.StartTime) << '\t'
         << (row.EndTime > 0 ? Milliseconds(row.EndTime) : "0") << '\t'
         << (row.star ? SharedTexts::StarItem : "") << "\t\t\t0\t"
         << std::lround(100 * row.Volume) / 100.0 << '\t' << row.IsHit << '\t' << row.Gunbolt
         << "\t0\t" << row.Event << '\t' << row.IsAccent << '\n';
  }
  return text.str();
}

int CountLandings(const Chart& chart) {
  int count = 0;
  for (const ChartRow& row : chart) {
    const StoneHop hop = row.Traits().hop;
    if (hop != StoneHop::Glide && hop != StoneHop::Past)
      count += hop == StoneHop::Around ? RoadSize::kScrewStones : 1;
  }
  return count;
}

double NotesPerMinute(const Chart& chart) {
  if (chart.size() < 2) return 0;
  double minutes = (chart.back().StartTime - chart.front().StartTime) / 60000;
  // The first landing opens the time and fills none of it: 61 landings over 30 s are 60 / 0.5 =
  // 120.
  return (CountLandings(chart) - 1) / minutes;
}

}  // namespace skip::songs
