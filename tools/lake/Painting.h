#pragma once

#include <array>
#include <functional>
#include <nlohmann/json_fwd.hpp>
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

// What can be painted, each by the numbers of its file in content/lake.
Painting PaintWaves(const nlohmann::json& from);  // the surface of the water
Painting PaintHills(const nlohmann::json& from);  // the far shore
Painting PaintNoise(const nlohmann::json& from);  // soft spots, for mist and northern lights

}  // namespace skip
