/*
 * Picks a theme and lays out its colours as a list without gaps, in which CurrenIndex marks the
 * one shown. RandomTheme has to run first: while the list is empty, CurrenThemeColor throws.
 */
#include "data/tables/ThemeColorTable.h"

#include "engine/core/Engine.h"
#include "shell/core/GameLog.h"

namespace skip {

const std::vector<Column>& BGConfig::Columns() {
  static const std::vector<Column> columns{
      {"ID", &BGConfig::ID},         {"ColorMax", &BGConfig::ColorMax},
      {"Color1", &BGConfig::Color1}, {"Color2", &BGConfig::Color2},
      {"Color3", &BGConfig::Color3}, {"Color4", &BGConfig::Color4},
      {"Color5", &BGConfig::Color5}};
  return columns;
}

void ThemeColorTable::RandomTheme(int theme) {
  SceneThemeColors.clear();
  CurrenIndex = 0;  // the last theme may have had more
  if (theme >= 1 && !ContainsItem(theme)) GameLog::Error("There is no theme {0}", theme);
  // The draw needs IDs that run from 9001 without a gap: with 6 rows the last has to be 9006.
  CurrenBGConfig =
      ContainsItem(theme) ? GetItem(theme) : GetItem(9001 + engine().random.Below(GetAllCount()));
  if (!CurrenBGConfig) return;
  for (const int color : {CurrenBGConfig->Color1, CurrenBGConfig->Color2, CurrenBGConfig->Color3,
                          CurrenBGConfig->Color4, CurrenBGConfig->Color5})
    if (color >= 1) SceneThemeColors.push_back({CurrenBGConfig->ID, color});
  CurrenBGConfig->ColorMax = static_cast<int>(SceneThemeColors.size());
}

}  // namespace skip
