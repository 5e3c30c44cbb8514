#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Painting.h"

namespace skip {

namespace {

// Lays boxes with soft edges into one part of a picture that repeats to the
// side. Places are in the houses' own units, y up.
class Mason {
 public:
  Mason(Painting& painting, float length, float height)
      : painting(painting),
        x(static_cast<float>(painting.width) / length),
        y(static_cast<float>(painting.height) / height) {}

  void Lay(int part, float left, float right, float bottom, float top, float value) const {
    for (int row = std::max(0, Row(top) - 1); row < std::min(painting.height, Row(bottom) + 2);
         ++row)
      for (int column = static_cast<int>(left * x) - 1; column < static_cast<int>(right * x) + 2;
           ++column) {
        const float up = Up(row), aside = (static_cast<float>(column) + 0.5f) / x;
        const float cover =
            std::clamp(std::min(aside - left, right - aside) * x + 0.5f, 0.0f, 1.0f) *
            std::clamp(std::min(up - bottom, top - up) * y + 0.5f, 0.0f, 1.0f);
        float& pixel = painting.At((column + painting.width) % painting.width, row)[part];
        pixel = std::max(pixel, cover * value);
      }
  }
  int Row(float up) const { return painting.height - static_cast<int>(up * y); }
  float Up(int row) const { return (static_cast<float>(painting.height - row) - 0.5f) / y; }
  int Column(float aside) const { return static_cast<int>(aside * x); }

 private:
  Painting& painting;
  float x, y;
};

enum Part { Cover, Window, Band, Height };

void AddGable(const Mason& mason, int kind, float left, float right, float eaves, float rise) {
  const float width = right - left, middle = (left + right) / 2;
  const auto step = [&](float share, float up) {
    // It reaches down into the wall: where two soft edges met, the sky would shine through.
    mason.Lay(Cover, middle - width / 2 * share, middle + width / 2 * share, eaves - 1, eaves + up,
              1);
  };
  if (kind == 0) {  // in steps
    for (int i = 1; i <= 5; ++i)
      step(1 - static_cast<float>(i) / 5.6f, rise * static_cast<float>(i) / 5);
  } else if (kind == 1) {  // with a neck
    step(0.64f, rise * 0.55f);
    step(0.4f, rise);
  } else {  // as a bell
    for (int i = 0; i < 14; ++i) {
      const float share = static_cast<float>(i) / 14;
      step(std::sqrt(1 - share * share) * (share < 0.3f ? 1 : 0.82f),
           rise * static_cast<float>(i + 1) / 14);
    }
  }
}

}  // namespace

// A row of canal houses that has no seam. The parts of a pixel: house, window,
// which part of the spectrum the house dances to, and how high in it the pixel lies.
Painting PaintHouses(const nlohmann::json& from) {
  const float length = from.at("length"), height = from.at("tall");
  Painting painting(from.at("width"), from.at("height"));
  const Mason mason(painting, length, height);
  Chance chance(from.value("seed", 1u));
  for (float left = 0; left < length - 4;) {
    float width = chance.Between(6.2f, 9.2f);
    if (length - left - width < 6) width = length - left;
    const float right = left + width, eaves = chance.Between(6.5f, 10.5f);
    const float rise = chance.Between(1.8f, 3.2f), band = chance.Between(0, 1);
    mason.Lay(Cover, left + 0.08f, right - 0.08f, 0, eaves, 1);
    AddGable(mason, chance.Below(3), left + 0.08f, right - 0.08f, eaves, rise);

    const int columns = width < 7.6f ? 3 : 4, floors = static_cast<int>((eaves - 1.2f) / 1.9f);
    for (int floor = 0; floor <= floors; ++floor) {
      const float up = 1.5f + 1.9f * static_cast<float>(floor);
      const int across = floor < floors ? columns : 1;  // one in the gable
      if (up + 0.62f > eaves + rise * 0.6f) continue;
      for (int i = 0; i < across; ++i) {
        const float middle =
            left + width * (static_cast<float>(i) + 0.5f) / static_cast<float>(across);
        constexpr float kBright[] = {0.2f, 0.35f, 0.5f, 0.8f, 1, 1};
        const float bright = kBright[chance.Below(6)];
        mason.Lay(Window, middle - 0.52f, middle - 0.05f, up - 0.62f, up + 0.62f, bright);
        mason.Lay(Window, middle + 0.05f, middle + 0.52f, up - 0.62f, up + 0.62f, bright);
      }
    }
    for (int column = mason.Column(left);
         column < std::min(mason.Column(right) + 1, painting.width); ++column)
      for (int row = 0; row < painting.height; ++row) {
        painting.At(column, row)[Band] = band;
        painting.At(column, row)[Height] = std::min(mason.Up(row) / (eaves + 1), 1.0f);
      }
    left = right;
  }
  return painting;
}

}  // namespace skip
