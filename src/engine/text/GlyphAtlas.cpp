/*
 * Draws letters with FreeType when they are first needed and packs their coverage into one
 * single-channel texture. Find answers from the table of tiles or sends the look through Draw,
 * which renders, widens and blurs the shape and lets Place choose its spot on a shelf. Place may
 * empty the whole atlas to make room, doubling its side while the limit allows; tiles handed out
 * earlier are then void, and generation tells the callers so. Clear keeps the side, so an atlas
 * that has grown stays large.
 */
#include "engine/text/GlyphAtlas.h"

#include <ft2build.h>

#include <algorithm>
#include <cmath>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/core/Log.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"
#include "engine/text/Fonts.h"

namespace skip {

namespace {

constexpr int kLargestSide = 4096;
constexpr float kHintedBelow = 48;  // pixels; small letters stand on whole rows

struct Bitmap {
  int left = 0, top = 0, width = 0, height = 0;  // top: rows above the line
  std::vector<std::uint8_t> pixels;
};

std::size_t At(const Bitmap& bitmap, int x, int y) {
  return static_cast<std::size_t>(y) * static_cast<std::size_t>(bitmap.width) +
         static_cast<std::size_t>(x);
}

FT_Stroker Stroker(FT_Library library) {
  static FT_Stroker stroker = nullptr;
  if (!stroker) FT_Stroker_New(library, &stroker);
  return stroker;
}

Bitmap DrawGlyph(const Font& font, std::uint32_t id, float size, float shift, float spread) {
  Bitmap bitmap;
  FT_Face face = font.Face();
  // Sizes go in as 64ths of a point, and at 72 dots per inch a point is a pixel: size 16 becomes
  // 1024.
  if (!face || FT_Set_Char_Size(face, 0, std::lround(size * 64), 72, 72)) return bitmap;
  // Light hinting moves outlines only up and down, so the sideways shift of the pen keeps its
  // effect.
  const int hinting = size < kHintedBelow ? FT_LOAD_TARGET_LIGHT : FT_LOAD_NO_HINTING;
  if (FT_Load_Glyph(face, id, FT_LOAD_NO_BITMAP | hinting)) return bitmap;
  FT_Glyph glyph = nullptr;
  if (FT_Get_Glyph(face->glyph, &glyph)) return bitmap;
  if (spread > 0) {
    FT_Stroker stroker = Stroker(face->glyph->library);
    FT_Stroker_Set(stroker, std::lround(spread * 64), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    // Keeps the outer border alone, so the result is the filled letter grown by spread; the last
    // argument frees the glyph from before.
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
  }
  FT_Vector pen{std::lround(shift * 64), 0};
  if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &pen, true)) {
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    bitmap = {drawn->left,
              drawn->top,
              static_cast<int>(drawn->bitmap.width),
              static_cast<int>(drawn->bitmap.rows),
              {}};
    bitmap.pixels.resize(static_cast<std::size_t>(bitmap.width) *
                         static_cast<std::size_t>(bitmap.height));
    for (int y = 0; y < bitmap.height; ++y)
      std::copy_n(drawn->bitmap.buffer + y * drawn->bitmap.pitch, bitmap.width,
                  &bitmap.pixels[At(bitmap, 0, y)]);
  }
  FT_Done_Glyph(glyph);
  return bitmap;
}

// Moves left and top with the margin, so the letter keeps its place to the pen: left 2, top 10 and
// 8 × 10 pixels with margin 3 become left -1, top 13 and 14 × 16.
Bitmap Padded(const Bitmap& from, int margin) {
  Bitmap to{
      from.left - margin, from.top + margin, from.width + 2 * margin, from.height + 2 * margin, {}};
  to.pixels.resize(static_cast<std::size_t>(to.width) * static_cast<std::size_t>(to.height));
  for (int y = 0; y < from.height; ++y)
    std::copy_n(&from.pixels[At(from, 0, y)], from.width, &to.pixels[At(to, margin, y + margin)]);
  return to;
}

// Gaussian blur along rows or columns: the whole picture, shifted a step further each time, so
// that the inner loop is long and plain.
std::vector<float> BlurAlong(const std::vector<float>& from, int width, int height, float sigma,
                             bool rows) {
  const int reach = CeilToInt(sigma * 3);
  float sum = 0;
  std::vector<float> to(from.size());
  for (int i = -reach; i <= reach; ++i) {
    const float weight = std::exp(-static_cast<float>(i * i) / (2 * sigma * sigma));
    sum += weight;
    const int dx = rows ? i : 0, dy = rows ? 0 : i;
    // Keeps x + dx within the row; what lies beyond the edge counts as dark, though its weight
    // still goes into sum.
    const int left = std::max(-dx, 0), right = std::min(width - dx, width);
    for (int y = std::max(-dy, 0); y < std::min(height - dy, height); ++y) {
      float* const line = to.data() + y * width;
      const float* const other = from.data() + (y + dy) * width + dx;
      for (int x = left; x < right; ++x) line[x] += weight * other[x];
    }
  }
  for (float& value : to) value /= sum;
  return to;
}

// A wide, faint light with a brighter seam along the letter.
void Soften(Bitmap& bitmap, float sigma) {
  const std::vector<float> sharp(bitmap.pixels.begin(), bitmap.pixels.end());
  const auto blur = [&](float amount) {
    return BlurAlong(BlurAlong(sharp, bitmap.width, bitmap.height, amount, true), bitmap.width,
                     bitmap.height, amount, false);
  };
  const std::vector<float> wide = blur(sigma), seam = blur(std::max(sigma / 4, 0.6f));
  for (std::size_t i = 0; i < wide.size(); ++i) {
    // Joins the two lights without passing full: wide at 0.5 and seam at 1 give 1 - 0.5 * 0.3 =
    // 0.85.
    const float light = 1 - (1 - wide[i] / 255) * (1 - 0.7f * seam[i] / 255);
    bitmap.pixels[i] = static_cast<std::uint8_t>(std::lround(std::clamp(light, 0.0f, 1.0f) * 255));
  }
}

}  // namespace

const GlyphAtlas::Tile& GlyphAtlas::Find(const Font& font, std::uint32_t glyph,
                                         const GlyphLook& look) {
  const auto part = [](float value, float steps) {
    return static_cast<std::uint64_t>(std::lround(value * steps));
  };
  // Packs the look into 64 bits in rounded steps: softness in the lowest 18, then 18 for spread, 4
  // for shift and the rest for size. Looks that round alike share the tile drawn first: shifts of
  // 0.2 and 0.3 both become step 1. A negative value would spill into the other fields.
  const Key key{(static_cast<std::uint64_t>(font.Number()) << 32) | glyph,
                part(look.size, 64) << 40 | part(look.shift, 4) << 36 |
                    part(look.spread, 16) << 18 | part(look.softness, 16)};
  const auto known = tiles.find(key);
  if (known != tiles.end()) return known->second;
  const Tile drawn = Draw(font, glyph, look);  // may empty the atlas
  // The entry is made only after Draw, since Clear would wipe one made before. Empty tiles are
  // kept too, so a blank is not drawn again.
  return tiles[key] = drawn;
}

GlyphAtlas::Tile GlyphAtlas::Draw(const Font& font, std::uint32_t glyph, const GlyphLook& look) {
  // Soft shapes are kept small: they lose nothing by it.
  float reduced = 1;
  while (look.softness / reduced > 8) reduced *= 2;
  // Softness 20 is halved twice to 5, so the letter is drawn at a quarter of its size with sigma
  // 2.5, and the tile's corner and size are multiplied by 4 again.
  Bitmap bitmap =
      DrawGlyph(font, glyph, look.size / reduced, look.shift / reduced, look.spread / reduced);
  if (bitmap.pixels.empty()) return {};
  if (look.softness > 0) {
    const float sigma = look.softness / reduced / 2;
    // The margin covers the reach of the blur, or the glow would end in a hard edge.
    bitmap = Padded(bitmap, CeilToInt(sigma * 3) + 1);
    Soften(bitmap, sigma);
  }

  int x = 0, y = 0;
  if (!Place(bitmap.width, bitmap.height, x, y)) return {};
  texture->Update(x, y, bitmap.width, bitmap.height, bitmap.pixels.data());
  const Vec2 corner(x, y), size(bitmap.width, bitmap.height);
  // side is read after Place, which may have doubled it.
  return {corner / static_cast<float>(side), (corner + size) / static_cast<float>(side),
          Vec2(bitmap.left, bitmap.top) * reduced, size * reduced};
}

bool GlyphAtlas::Place(int width, int height, int& x, int& y) {
  GetTexture();
  const int wide = width + 1, high = height + 1;  // a free line between neighbours
  for (int attempt = 0; attempt < 3; ++attempt) {
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves)
      if (shelf.height >= high && shelf.used + wide <= side &&
          (!best || shelf.height < best->height))
        best = &shelf;
    const int top = shelves.empty() ? 0 : shelves.back().top + shelves.back().height;
    // A shelf that is much too tall is used only when no new one fits: for high 20, up to 27 is
    // good enough.
    if ((!best || best->height > high + high / 4 + 2) && top + high <= side && wide <= side)
      best = &shelves.emplace_back(Shelf{top, high, 0});
    if (best) {
      x = best->used;
      y = best->top;
      best->used += wide;
      return true;
    }
    if (side < std::min(kLargestSide, Graphics::LargestTexture())) side *= 2;
    Clear();
    GetTexture();
  }
  Log::Error("A letter is too large for the atlas of letters");
  return false;
}

const std::shared_ptr<Texture>& GlyphAtlas::GetTexture() {
  if (!texture) {
    // Zeros, so the free lines between letters are dark.
    const std::vector<std::uint8_t> empty(static_cast<std::size_t>(side) *
                                          static_cast<std::size_t>(side));
    texture = Texture::Make(side, side, Texture::Format::R8, empty.data());
    texture->name = "letters";
  }
  return texture;
}

void GlyphAtlas::Clear() {
  tiles.clear();
  shelves.clear();
  texture = nullptr;
  ++generation;
}

}  // namespace skip
