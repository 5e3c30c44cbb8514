#pragma once

#include "data/tables/ConfigTable.h"

namespace skip {

// One mood of the lake: up to five colours of stones, each the number of a
// stone texture from 1; below 1 there is none.
class BGConfig {
 public:
  int ID = 0;        // from 9001 without gaps
  int ColorMax = 0;  // how many it has, known once it was picked
  int Color1 = 0, Color2 = 0, Color3 = 0, Color4 = 0, Color5 = 0;
  int Key() const { return ID; }
  static const std::vector<Column>& Columns();
};

struct SceneThemeColor {
  int ID = 0;        // of the theme
  int KuaiName = 0;  // the number of the stone texture
};

// The colours that the song on screen goes through.
class ThemeColorTable : public ConfigTable<BGConfig, ThemeColorTable> {
 public:
  static std::string TableName() { return "BGConfig"; }

  // Lays out the colours of a theme, or of any for a number below 1 or one
  // that no theme has.
  void RandomTheme(int theme);
  std::vector<SceneThemeColor> SceneThemeColors;
  Held<BGConfig> CurrenBGConfig;

  // The colour that is shown now; whoever changes the colours of the scene sets its place.
  int CurrenIndex = 0;
  SceneThemeColor CurrenThemeColor() const { return SceneThemeColors.at(CurrenIndex); }
  int CurrenThemeColorKuaiIndex() const { return CurrenThemeColor().KuaiName - 1; }
};

}  // namespace skip
