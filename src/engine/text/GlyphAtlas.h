#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/Math.h"

struct FT_GlyphSlotRec_;

namespace skip {

class Font;
class Texture;

// How a letter is drawn into the atlas: at the very size at which it is seen. All in pixels.
struct GlyphLook {
  float size = 16;
  float shift = 0;     // of the pen to the right, below one pixel
  float spread = 0;    // wider on all sides: an outline
  float softness = 0;  // reach of a glow or a soft shadow
};

// Pictures of letters in one texture, drawn when they are first needed.
class GlyphAtlas {
 public:
  struct Tile {
    Vec2 uvMin{0}, uvMax{0};  // top left, bottom right
    Vec2 corner{0};           // top left corner, from the pen, y up
    Vec2 size{0};             // zero: nothing to see
  };

  const Tile& Find(const Font& font, std::uint32_t glyph, const GlyphLook& look);
  // For tiles that are shown together. A letter that finds no room empties the atlas, and all
  // have to be taken again.
  template <class Take>
  void Gather(Take take) {
    std::uint32_t before = ~generation;
    for (int attempt = 0; attempt < 3 && before != generation; ++attempt) {
      before = generation;
      take();
    }
  }
  const std::shared_ptr<Texture>& GetTexture();
  // Grows when the atlas was emptied, and all tiles taken before are void.
  std::uint32_t Generation() const { return generation; }
  // The window has another size: letters of the old one are not needed any more.
  void Clear();

 private:
  struct Key {
    std::uint64_t letter, look;
    bool operator==(const Key&) const = default;
  };
  struct HashKey {
    std::size_t operator()(const Key& key) const {
      return static_cast<std::size_t>((key.letter * 0x9E3779B97F4A7C15u) ^
                                      (key.look * 0xC2B2AE3D27D4EB4Fu));
    }
  };
  struct Shelf {
    int top, height, used;
  };
  Tile Draw(const Font& font, std::uint32_t glyph, const GlyphLook& look);
  bool Place(int width, int height, int& x, int& y);

  std::unordered_map<Key, Tile, HashKey> tiles;
  std::vector<Shelf> shelves;
  std::shared_ptr<Texture> texture;
  int side = 512;
  std::uint32_t generation = 0;
};

}  // namespace skip
