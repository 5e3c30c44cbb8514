#pragma once

#include <png.h>

#include <cstdint>
#include <string>
#include <vector>

namespace skip {

// The content of a PNG file: red, green and blue of each pixel, row by row.
inline std::string PngFile(unsigned width, unsigned height, const std::vector<std::uint8_t>& rgb) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = width;
  image.height = height;
  image.format = PNG_FORMAT_RGB;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string file(size, '\0');
  png_image_write_to_memory(&image, file.data(), &size, 0, rgb.data(), 0, nullptr);
  file.resize(size);
  return file;
}

}  // namespace skip
