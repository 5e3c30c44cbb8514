#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace skip {

// Pixels on the graphics side. Colours are premultiplied; the first row is the top.
class Texture {
 public:
  // Numbered as in texture files, which know nothing of the last one.
  enum class Format { Rgba8, R8, Rgba16F, Bgra8 };

  // Mipmaps are made when the pixels are given here.
  static std::shared_ptr<Texture> Make(int width, int height, Format format, const void* pixels,
                                       bool smooth = true, bool repeat = false,
                                       bool mipmaps = false);
  // From the bytes of a texture file (.tex), or of a page of sprites; fails with
  // std::runtime_error.
  static std::shared_ptr<Texture> Read(std::span<const std::uint8_t> file, bool repeat = false,
                                       bool mipmaps = false, bool seenFromAfar = false);
  // The content of such a file, from four bytes for each pixel.
  static std::string File(int width, int height, std::span<const std::uint8_t> pixels);
  virtual ~Texture();

  int Width() const { return width; }
  int Height() const { return height; }
  // Writes a part, such as a new glyph into the atlas.
  void Update(int x, int y, int partWidth, int partHeight, const void* pixels);
  // Counts up whenever any texture is filled.
  static unsigned Changes() { return changes; }
  virtual unsigned Id() const { return id; }  // 0 without graphics

  std::string name;

 protected:
  struct Head {  // of a texture file; the pixels follow
    char magic[4];
    std::uint32_t width, height, format;
    void Check() const;  // fails with std::runtime_error
  };

  static inline unsigned changes = 0;
  Texture() = default;
  void Allocate(int width, int height, Format format, bool smooth = true, bool repeat = false,
                int levels = 1);
  void AddMipmaps(const std::uint8_t* pixels, int levels) const;
  unsigned id = 0;
  int width = 0, height = 0;
  Format format = Format::Rgba8;
};

// A named picture: a part of an atlas page or a whole texture.
struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;
  Vec2 uvMin{0}, uvMax{1};  // of the top left and the bottom right corner
  Vec2 size{0};             // pixels, which are units of the reference
  Vec4 border{0};           // left, bottom, right, top; not zero: drawn as nine slices
  Vec4 outset{0};           // how far its glow reaches beyond the thing it shows
  bool turns = false;       // points the way one reads: turned round on a mirrored screen
};
using SpriteRef = std::shared_ptr<const Sprite>;

// All sprites of the package by name, case ignored.
class Sprites {
 public:
  Sprites();
  void Load() const;                            // the first Find does it, too
  SpriteRef Find(std::string_view name) const;  // none when missing
  // A single texture by resource name, "textures/…", kept from then on. A
  // missing or broken one is logged once and shows as Missing() does.
  std::shared_ptr<Texture> LoadTexture(const std::string& path, bool repeat = false,
                                       bool mipmaps = false) const;
  void Forget(std::string_view folder) const;  // of single textures

  // A page of sprites takes half a frame to load, so each picture loads one at most;
  // what lies on others is seen in the next ones, while its screen still fades in.
  std::shared_ptr<Texture> LoadPage(const std::string& name,
                                    bool seenFromAfar) const;  // none: not now
  bool PictureWhole() const;                                   // nothing was left for later
  void EndPicture(bool rest) const;  // rest: lets go of pages that nobody draws

  // Drawn in place of what is missing, so that it is seen.
  SpriteRef Missing() const;

 private:
  struct Index;
  std::shared_ptr<Index> index;
};

class Authored;
// Authored by name; null is none. An unknown name is logged with its place and shows as missing.
void ReadAuthored(const Authored& from, SpriteRef& to);
void ReadAuthored(const Authored& from, std::shared_ptr<Texture>& to);

}  // namespace skip
