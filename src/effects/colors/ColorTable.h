#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

// What one line of a colour table paints; the numbers stand in the tables.
enum class ColorTargetKind {
  CameraBackground = 0,
  Fog = 1,
  SceneLight = 2,
  RendererColor = 3,
  ParticleColorMin = 4,
  ParticleColorMax = 5,
  MaterialSlotColor = 6,
  RendererAlpha = 7,
  RegisteredParticleMin = 8,
  RegisteredParticleMax = 9,
  ImageColor = 10,
  MaterialSwap = 11,
  MaterialColorFade = 12,
  ColorTexture = 13
};

// One thing of the scene that changes with the mood, and its colour in each.
struct ColorChangeConfig {
  std::string name;  // under which objects register
  ColorTargetKind type = ColorTargetKind::CameraBackground;
  std::string property;          // of their materials
  std::vector<Color> colorList;  // by mood
  std::size_t moods = 0;         // of them, as long as another light stands behind them
  Color deltaColor{0, 0, 0, 0};  // what a running change adds in a frame

  // With fewer colours than moods they come round again.
  const Color& ColorOf(int colorId) const { return colorList.at(colorId % colorList.size()); }
};

// The moods of a scene. A table is text with a line for each target:
//
//   name  property  kind  colour  colour  …
//
// The first line heads the columns, those of the colours with the moods' names. A colour is
// RRGGBB, or a-AA where only alpha counts.
class ColorTable {
 public:
  // Takes the place of what is there. Lines with a mistake are logged and left out.
  void Read(std::string_view text);
  bool Empty() const { return configs.empty(); }
  ColorChangeConfig* Find(std::string_view name);

  std::vector<ColorChangeConfig> configs;  // in the table's order
  std::vector<std::string> moods;          // their names

  // Fails with std::runtime_error.
  static Color ParseColor(std::string text);
};

}  // namespace skip
