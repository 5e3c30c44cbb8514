#pragma once

#include <array>
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <random>
#include <string>
#include <vector>

namespace skip {

// Four numbers for each pixel, 0 to 1; what they mean is between the painting
// and the shader that reads it.
struct Painting {
  using Pixel = std::array<float, 4>;

  Painting(int width, int height) : width(width), height(height), pixels(width * height) {}
  Pixel& At(int x, int y) { return pixels[static_cast<std::size_t>(y * width + x)]; }
  // Works out all pixels, on all processors.
  void Fill(const std::function<Pixel(int x, int y)>& paint);
  void Save(const std::string& file) const;  // as a texture of the package

  int width, height;
  std::vector<Pixel> pixels;
};

// Draws numbers that are the same in every build.
class Chance {
 public:
  explicit Chance(unsigned seed) : numbers(seed) {}
  float Between(float low, float high) {
    return low + (high - low) * static_cast<float>(numbers()) / 4294967295.0f;
  }
  int Below(int count) { return static_cast<int>(numbers() % static_cast<unsigned>(count)); }

 private:
  std::mt19937 numbers;
};

// The wall at the end of the world on which a sky is painted; the shader
// lake/Evening tells why it shrinks upwards. Where a pixel lies on it, and how much of it one
// covers.
struct SkyWall {
  SkyWall(const Painting& painting, float sight = 0.9f, float bend = 0.35f)
      : width(static_cast<float>(painting.width)),
        height(static_cast<float>(painting.height)),
        sight(sight),
        bend(bend) {}
  struct Place {
    float aside, up, pixel;
  };
  Place At(int x, int y) const {
    const float v = 1 - (static_cast<float>(y) + 0.5f) / height;
    return {((static_cast<float>(x) + 0.5f) / width * 2 - 1) * sight / (1 - v), bend * v / (1 - v),
            bend / (1 - v) / (1 - v) / height};
  }

 private:
  float width, height, sight, bend;
};

// What can be painted, each by the numbers of its file in content/places.
Painting PaintWaves(const nlohmann::json& from);    // the surface of the water
Painting PaintHills(const nlohmann::json& from);    // the far shore
Painting PaintNoise(const nlohmann::json& from);    // soft spots, for mist and northern lights
Painting PaintHouses(const nlohmann::json& from);   // a row of gabled houses with its windows
Painting PaintTown(const nlohmann::json& from);     // towers at the end of a canal
Painting PaintCumulus(const nlohmann::json& from);  // towers of cloud round the horizon
Painting PaintHeaps(const nlohmann::json& from);    // clouds from above
Painting PaintBalloon(const nlohmann::json& from);
Painting PaintIce(const nlohmann::json& from);    // cracks, frost and snow
Painting PaintPines(const nlohmann::json& from);  // four of them, under snow

}  // namespace skip
