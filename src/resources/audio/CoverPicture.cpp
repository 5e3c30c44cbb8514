#include "resources/audio/CoverPicture.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <vector>

#include "engine/render/Texture.h"

namespace skip {

namespace {

constexpr int kSide = 252, kSkyWidth = 540, kSkyHeight = 240;
constexpr float kCorner = 84.0f / 512;  // of a side
constexpr int kLargest = 8192;          // pixels; more is no cover

struct Pixels {
  int width = 0, height = 0;
  std::vector<std::uint8_t> rgb;
  bool Allocate() {
    if (width < 1 || height < 1 || width > kLargest || height > kLargest) return false;
    rgb.resize(std::size_t{3} * width * height);
    return true;
  }
};

bool ReadJpeg(std::span<const std::uint8_t> file, Pixels& to) {
  const std::unique_ptr<void, int (*)(tjhandle)> reader(tjInitDecompress(), tjDestroy);
  int sampling = 0, space = 0;
  return tjDecompressHeader3(reader.get(), file.data(), file.size(), &to.width, &to.height,
                             &sampling, &space) == 0 &&
         to.Allocate() &&
         tjDecompress2(reader.get(), file.data(), file.size(), to.rgb.data(), to.width, 0,
                       to.height, TJPF_RGB, 0) == 0;
}

bool ReadPng(std::span<const std::uint8_t> file, Pixels& to) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return false;
  image.format = PNG_FORMAT_RGB;
  to.width = static_cast<int>(image.width);
  to.height = static_cast<int>(image.height);
  constexpr png_color kBehind{0x0B, 0x10, 0x30};
  const bool read =
      to.Allocate() && png_image_finish_read(&image, &kBehind, to.rgb.data(), 0, nullptr);
  png_image_free(&image);
  return read;
}

bool Read(std::span<const std::uint8_t> file, Pixels& to) {
  const bool jpeg = file.size() > 2 && file[0] == 0xFF;
  return !file.empty() && (jpeg ? ReadJpeg(file, to) : ReadPng(file, to));
}

// The mean of all pixels that fall on one of the cover.
Vec3 MeanOf(const Pixels& picture, int fromX, int toX, int fromY, int toY) {
  Vec3 sum(0);
  for (int y = fromY; y < toY; ++y)
    for (int x = fromX; x < toX; ++x) {
      const std::uint8_t* pixel = &picture.rgb[3 * (std::size_t{1} * y * picture.width + x)];
      sum += Vec3(pixel[0], pixel[1], pixel[2]);
    }
  return sum / static_cast<float>((toX - fromX) * (toY - fromY));
}

// How much of a pixel lies inside the round corners.
float Inside(int x, int y, int side) {
  const float radius = kCorner * static_cast<float>(side), half = static_cast<float>(side) / 2;
  const Vec2 away = glm::abs(Vec2(x, y) + 0.5f - half) - (half - radius);
  return Clamp01(radius + 0.5f - glm::length(glm::max(away, Vec2(0))));
}

// The middle of a picture, as large as it can be with these proportions, in this size.
template <class Alpha>
std::string Cut(const Pixels& picture, int width, int height, Alpha alphaAt) {
  const int wide = std::max(1, std::min(picture.width, picture.height * width / height));
  const int high = std::max(1, std::min(picture.height, picture.width * height / width));
  const int left = (picture.width - wide) / 2, top = (picture.height - high) / 2;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const int fromX = left + x * wide / width, toX = left + (x + 1) * wide / width;
      const int fromY = top + y * high / height, toY = top + (y + 1) * high / height;
      const Vec3 color =
          MeanOf(picture, fromX, std::max(toX, fromX + 1), fromY, std::max(toY, fromY + 1));
      const float alpha = alphaAt(x, y, width);
      for (const float part : {color.r * alpha, color.g * alpha, color.b * alpha, 255 * alpha})
        pixels.push_back(static_cast<std::uint8_t>(std::lround(part)));
    }
  return Texture::File(width, height, pixels);
}

}  // namespace

std::string CoverPicture(std::span<const std::uint8_t> file) {
  Pixels picture;
  if (!Read(file, picture)) return {};
  const int side = std::min({picture.width, picture.height, kSide});
  return Cut(picture, side, side, Inside);
}

std::string SkyPicture(std::span<const std::uint8_t> file) {
  Pixels picture;
  if (!Read(file, picture)) return {};
  return Cut(picture, kSkyWidth, kSkyHeight, [](int, int, int) { return 1.0f; });
}

}  // namespace skip
