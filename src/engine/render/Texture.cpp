/*
 * Turns pixels in memory, or the bytes of a texture file, into GL textures. Make and Read take the
 * same path: Allocate creates the storage and sets filters and edges, Update fills the full size,
 * and AddMipmaps fills the smaller levels. That order matters, because AddMipmaps names no texture
 * itself and writes into the one that the steps before it left bound. Without graphics the id
 * stays 0, so size and format are known but nothing is uploaded.
 */
#include "engine/render/Texture.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>

#include "engine/core/Authored.h"
#include "engine/core/Engine.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"

namespace skip {

namespace {
// The three names GL wants for a format: how it is stored, the order of the channels handed over,
// and the type of each.
struct Layout {
  GLenum stored, order, kind;
};

constexpr GLenum kBgra = 0x80E1;  // of an extension that a software renderer has

Layout LayoutOf(Texture::Format format) {
  switch (format) {
    case Texture::Format::R8:
      return {GL_R8, GL_RED, GL_UNSIGNED_BYTE};
    case Texture::Format::Rgba16F:
      return {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT};
    case Texture::Format::Bgra8:
      return {kBgra, kBgra, GL_UNSIGNED_BYTE};
    default:
      return {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE};
  }
}

// For one pixel: Rgba16F has four channels of two bytes, hence 8.
int BytesOf(Texture::Format format) {
  return format == Texture::Format::R8 ? 1 : format == Texture::Format::Rgba16F ? 8 : 4;
}
}  // namespace

std::shared_ptr<Texture> Texture::Make(int width, int height, Format format, const void* pixels,
                                       bool smooth, bool repeat, bool mipmaps) {
  std::shared_ptr<Texture> made(new Texture);
  // Halving down to 1 takes as many levels as the longer side has binary digits: 300 gives 9 (300,
  // 150, 75, 37, 18, 9, 4, 2, 1). The 1 in the list keeps an empty size at one level.
  const int levels =
      mipmaps ? std::bit_width(static_cast<unsigned>(std::max({width, height, 1}))) : 1;
  made->Allocate(width, height, format, smooth, repeat, levels);
  if (made->id && pixels) {
    made->Update(0, 0, width, height, pixels);
    if (mipmaps) made->AddMipmaps(static_cast<const std::uint8_t*>(pixels), levels);
  }
  return made;
}

// Drivers can do it, too, but in software they need more memory for that than the texture.
void Texture::AddMipmaps(const std::uint8_t* pixels, int levels) const {
  // Half floats cannot be averaged as bytes, so here the driver does it.
  if (format == Format::Rgba16F) return glGenerateMipmap(GL_TEXTURE_2D);
  const Layout layout = LayoutOf(format);
  const int bytes = BytesOf(format);
  // Each level is made from the one before: half is written while pixels points into above, or at
  // the caller's memory in the first round.
  std::vector<std::uint8_t> above, half;
  for (int level = 1, fromWidth = width, fromHeight = height; level < levels; ++level) {
    const int toWidth = std::max(fromWidth / 2, 1), toHeight = std::max(fromHeight / 2, 1);
    // A side of one pixel gets a step of 0, so that the four samples stay inside: in a picture of
    // 4 by 1 each new pixel averages two neighbours, both counted twice. A longer odd side leaves
    // its last pixel out.
    const int right = fromWidth > 1 ? bytes : 0, down = fromHeight > 1 ? fromWidth * bytes : 0;
    half.resize(static_cast<std::size_t>(toWidth) * toHeight * bytes);
    std::uint8_t* to = half.data();
    for (int y = 0; y < toHeight; ++y)
      for (int x = 0; x < toWidth; ++x) {
        const std::uint8_t* from = pixels + 2 * y * down + 2 * x * right;
        // Adding 2 rounds to the nearest: a sum of 3 gives 1 instead of 0.
        for (int part = 0; part < bytes; ++part, ++from)
          *to++ = (from[0] + from[right] + from[down] + from[right + down] + 2) / 4;
      }
    // The rows have no gaps between them, which GL reads rightly because Update has set the
    // alignment to 1.
    glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, toWidth, toHeight, layout.order, layout.kind,
                    half.data());
    std::swap(above, half);
    pixels = above.data();
    fromWidth = toWidth;
    fromHeight = toHeight;
  }
}

void Texture::Allocate(int newWidth, int newHeight, Format newFormat, bool smooth, bool repeat,
                       int levels) {
  width = newWidth;
  height = newHeight;
  format = newFormat;
  if (!Graphics::Ready()) return;

  glGenTextures(1, &id);
  glBindTexture(GL_TEXTURE_2D, id);
  const Layout layout = LayoutOf(format);
  if (format == Format::Bgra8)  // storage has no name for it
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(layout.stored), width, height, 0,
                 layout.order, layout.kind, nullptr);
  else
    glTexStorage2D(GL_TEXTURE_2D, levels, layout.stored, width, height);
  // Coverage reads as white ink of that strength, so glyphs need no shader of their own.
  if (format == Format::R8)
    for (const GLenum part :
         {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
      glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
  // With several levels, smooth decides only how the texture is enlarged; shrinking stays linear.
  const GLint between = smooth ? GL_LINEAR : GL_NEAREST;
  const GLint edge = repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  // The nearest level is half the work of a blend of two, and the game's textures are soft.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                  levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : between);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, between);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
}

Texture::~Texture() { GlTrash::Texture(id); }

void Texture::Update(int x, int y, int partWidth, int partHeight, const void* pixels) {
  if (!id || partWidth <= 0 || partHeight <= 0) return;
  // Counted after the early return, so a write that never reaches GL changes nothing.
  ++changes;
  const Layout layout = LayoutOf(format);
  glBindTexture(GL_TEXTURE_2D, id);
  // With GL's usual alignment of 4, a row of five R8 pixels would be taken for 8 bytes and the
  // picture would shear.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, partWidth, partHeight, layout.order, layout.kind, pixels);
}

// Once this passes, both sides fit into an int and the pixels take at most 8192 * 8192 * 8 bytes,
// which is 512 MiB.
void Texture::Head::Check() const {
  constexpr std::uint32_t largest = 8192;
  if (std::memcmp(magic, "STEX", 4) != 0) throw std::runtime_error("it is no texture file");
  if (width == 0 || height == 0 || width > largest || height > largest || format > 2)
    throw std::runtime_error("its size or format makes no sense");
}

std::string Texture::File(int width, int height, std::span<const std::uint8_t> pixels) {
  const Head head{{'S', 'T', 'E', 'X'},
                  static_cast<std::uint32_t>(width),
                  static_cast<std::uint32_t>(height),
                  static_cast<std::uint32_t>(Format::Rgba8)};
  // The head goes out as it lies in memory, 16 bytes, so 2 by 2 pixels make 32 bytes in all.
  std::string file(reinterpret_cast<const char*>(&head), sizeof head);
  return file.append(reinterpret_cast<const char*>(pixels.data()), pixels.size());
}

std::shared_ptr<Texture> Texture::Read(std::span<const std::uint8_t> file, bool repeat,
                                       bool mipmaps, bool seenFromAfar) {
  // A file shorter than the head leaves zeros in the rest of it, so it fails in Check or at the
  // length test and is not read past its end.
  Head head{};
  std::memcpy(&head, file.data(), std::min(file.size(), sizeof head));
  head.Check();
  const auto format = static_cast<Format>(head.format);
  // Bytes after the pixels are ignored; only too few are an error.
  if (file.size() < sizeof head + std::size_t{head.width} * head.height * BytesOf(format))
    throw std::runtime_error("it ends too early");
  const auto width = static_cast<int>(head.width), height = static_cast<int>(head.height);
  const std::uint8_t* pixels = file.data() + sizeof head;
  if (!seenFromAfar) return Make(width, height, format, pixels, true, repeat, mipmaps);

  // Two smaller copies for sprites far away in a scene; in a third the room
  // between sprites would be gone. Screens read the full one alone.
  constexpr int kLevels = 3;
  std::shared_ptr<Texture> made(new Texture);
  // Neither repeat nor mipmaps has a say on this path: edges are clamped and the levels are fixed,
  // so 1024 is followed by 512 and 256.
  made->Allocate(width, height, format, true, false, kLevels);
  if (!made->id) return made;
  made->Update(0, 0, width, height, pixels);
  made->AddMipmaps(pixels, kLevels);
  // Allocate chose a mipmap filter because of the levels. This one reads the full size alone,
  // until another is set.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  return made;
}

void ReadAuthored(const Authored& from, std::shared_ptr<Texture>& to) {
  const Sprites& sprites = engine().renderer->sprites;
  if (from.IsNone() || from.IsText()) {
    to = from.IsNone() ? nullptr : sprites.LoadTexture(from.Text());
    return;
  }
  // A flag that is absent counts as false.
  const auto wants = [&](const char* flag) { return from.Has(flag) && from.Member(flag).Flag(); };
  to = sprites.LoadTexture(from.Member("texture").Text(), wants("repeat"), wants("mipmaps"));
}

}  // namespace skip
