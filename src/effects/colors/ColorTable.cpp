/*
 * Turns the text of a colour table into rows that the controller can paint. Read splits the text
 * into a grid, takes the moods' names from its first line and hands each further line that has a
 * name to ReadRow, which gets its colours from ParseColor. A mistake travels up as
 * std::runtime_error and is caught in Read, so it costs one line and not the table.
 */
#include "effects/colors/ColorTable.h"

#include <algorithm>
#include <stdexcept>

#include "data/tables/TableParser.h"
#include "engine/core/Authored.h"
#include "shell/core/GameLog.h"
#include "shell/util/Numbers.h"

namespace skip {

namespace {

constexpr int kFirstColor = 3;  // of a table's columns
constexpr char kColorMarker = '#';
constexpr std::string_view kAlphaOnlyMarker = "a-";
// Stands in every table: what fades in this colour has nothing of its own.
constexpr const char* kDefaultConfigName = "Default";
constexpr const char* kDefaultConfigColor = "FFFFFF";
constexpr const char* kFadeColorProperty = "color";

ColorChangeConfig ReadRow(const TextGrid& grid, int row) {
  ColorChangeConfig config;
  config.name = grid.At(0, row);
  config.property = grid.At(1, row);
  const auto kind = ParseInt(grid.At(2, row));
  if (!kind) throw std::runtime_error("\"" + grid.At(2, row) + "\" is no kind of target");
  config.type = static_cast<ColorTargetKind>(*kind);
  // The first empty cell ends the row, so colours behind a gap are not read.
  for (int column = kFirstColor; !grid.At(column, row).empty(); ++column)
    config.colorList.push_back(ColorTable::ParseColor(grid.At(column, row)));
  // ColorOf takes a remainder by the number of colours, so a row without any must not get into the
  // table.
  if (config.colorList.empty()) throw std::runtime_error("it has no colours");
  return config;
}

}  // namespace

Color ColorTable::ParseColor(std::string text) {
  std::erase(text, kColorMarker);
  const bool alphaOnly = text.find(kAlphaOnlyMarker) != text.npos;
  // "#FF8800" gives the digits FF8800, and "a-80" gives 00000080, which is black with an alpha of
  // 80.
  const std::string digits =
      alphaOnly ? "000000" + text.substr(text.find('-') + 1, 2) : text.substr(0, 6);
  Color color;
  if (!skip::ParseColor(digits, color)) throw std::runtime_error("\"" + text + "\" is no colour");
  return color;
}

void ColorTable::Read(std::string_view text) {
  configs.clear();
  moods.clear();
  const TextGrid grid = CsvGridReader::SplitCsvGrid(text, false);
  for (int column = kFirstColor; !grid.At(column, 0).empty(); ++column)
    moods.push_back(grid.At(column, 0));
  for (int row = 1; row < grid.Rows(); ++row) {
    const std::string& name = grid.At(0, row);
    if (name.empty()) continue;
    try {
      // The first line of a name wins, and later ones are logged and dropped.
      if (Find(name)) throw std::runtime_error("the name stands there twice");
      configs.push_back(ReadRow(grid, row));
    } catch (const std::runtime_error& error) {
      GameLog::Error("Line {0} of the colour table, {1}: {2}", row + 1, name, error.what());
    }
  }
  // This comes after the loop so that a Default line of the table's own takes precedence. It also
  // means that Empty() is false after any Read that returns.
  if (!Find(kDefaultConfigName))
    configs.push_back({kDefaultConfigName, ColorTargetKind::RendererColor, kFadeColorProperty,
                       std::vector<Color>(3, ParseColor(kDefaultConfigColor))});
}

// The pointer goes into configs, so it holds only until rows are added or the table is read again.
ColorChangeConfig* ColorTable::Find(std::string_view name) {
  const auto found = std::find_if(configs.begin(), configs.end(),
                                  [name](const auto& config) { return config.name == name; });
  return found == configs.end() ? nullptr : &*found;
}

}  // namespace skip
