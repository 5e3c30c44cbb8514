/*
 * Moves pictures between memory and two plain binary layouts, each a header copied byte for byte
 * from a struct and then the pixels, four bytes each. The loaders read the header first, because
 * its width and height size the buffer that the second read fills. Both savers share one template,
 * so the layouts differ only in their headers.
 */
#include "Picture.h"

#include <cstring>
#include <fstream>
#include <stdexcept>

namespace skip {
namespace {

struct TextureHeader {
  char magic[4] = {'S', 'T', 'E', 'X'};
  uint32_t width = 0, height = 0, format = 0;
};

template <class Header>
void Write(const std::filesystem::path& file, const Header& header,
           const std::vector<uint32_t>& pixels) {
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(&header), sizeof header);
  out.write(reinterpret_cast<const char*>(pixels.data()), pixels.size() * sizeof pixels[0]);
  // Closing writes out what is still buffered, so a disk that fills up at the very end is noticed
  // too. A failed opening also shows here, since writes to such a stream do nothing.
  out.close();
  if (!out) throw std::runtime_error(file.string() + ": cannot be written");
}

template <class Header>
Header ReadHeader(std::ifstream& in, const std::filesystem::path& file) {
  Header header;
  if (!in.read(reinterpret_cast<char*>(&header), sizeof header))
    throw std::runtime_error(file.string() + ": cannot be read");
  return header;
}

void ReadPixels(std::ifstream& in, const std::filesystem::path& file, Picture& picture) {
  // Widened before multiplying: 50000 by 50000 is 2.5 billion pixels, more than an int holds.
  picture.pixels.resize(size_t(picture.width) * picture.height);
  if (!in.read(reinterpret_cast<char*>(picture.pixels.data()),
               picture.pixels.size() * sizeof picture.pixels[0]))
    throw std::runtime_error(file.string() + ": ends too early");
}

// Eleven 32-bit numbers without gaps, 44 bytes. A new member here or in Edges changes the layout,
// and files saved before it would be misread.
struct PictureHeader {
  int32_t width, height;
  Edges border, outset;
  int32_t turns;
};

}  // namespace

Picture Picture::Load(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  auto header = ReadHeader<PictureHeader>(in, file);
  Picture picture{header.width, header.height, header.border, header.outset, header.turns != 0, {}};
  ReadPixels(in, file, picture);
  return picture;
}

void Picture::Save(const std::filesystem::path& file) const {
  Write(file, PictureHeader{width, height, border, outset, turns}, pixels);
}

Picture LoadTexture(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  auto header = ReadHeader<TextureHeader>(in, file);
  if (std::memcmp(header.magic, "STEX", 4) != 0 || header.format != 0)
    throw std::runtime_error(file.string() + ": is no RGBA texture");
  Picture picture{int(header.width), int(header.height), {}, {}, false, {}};
  ReadPixels(in, file, picture);
  return picture;
}

void SaveTexture(const std::filesystem::path& file, int width, int height,
                 const std::vector<uint32_t>& pixels) {
  TextureHeader header;
  header.width = width;
  header.height = height;
  Write(file, header, pixels);
}

}  // namespace skip
