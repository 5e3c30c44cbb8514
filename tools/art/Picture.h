#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

namespace skip {

// Distances from the four edges, in the order the package writes them.
struct Edges {
  int left = 0, bottom = 0, right = 0, top = 0;
  bool Any() const { return left || bottom || right || top; }
};

// One finished picture between drawing and packing. Its pixels are RGBA bytes with
// premultiplied alpha, top row first. `border` marks the corners that keep their shape
// when the picture is stretched; `outset` is how far its glow reaches past its frame.
// One that `turns` is seen the other way round where people read from right to left.
struct Picture {
  int width = 0, height = 0;
  Edges border, outset;
  bool turns = false;
  std::vector<uint32_t> pixels;

  static Picture Load(const std::filesystem::path& file);
  void Save(const std::filesystem::path& file) const;
};

// A single texture of the package (`.tex`) as a picture; only RGBA ones can be shown.
Picture LoadTexture(const std::filesystem::path& file);
void SaveTexture(const std::filesystem::path& file, int width, int height,
                 const std::vector<uint32_t>& pixels);

}  // namespace skip
