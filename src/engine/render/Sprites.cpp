/*
 * Finds sprites by name and textures by path, and keeps them in one Index. The list of sprites is
 * read at the first Find(); its pages know their sizes then, but ask LoadPage() for pixels when
 * drawn. At most one page is loaded per picture, so EndPicture() must follow each picture to start
 * the count anew and to note whether a page was left out.
 */
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Authored.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpritePage.h"
#include "engine/render/Texture.h"

namespace skip {

namespace {
// Squares that no scene of ours would show on purpose.
SpriteRef MakeMissing() {
  constexpr int side = 64, square = 16;
  std::vector<std::uint32_t> pixels(side * side);
  for (int i = 0; i < side * side; ++i) {
    // Pixel 20 of row 0 gives 1 + 0 and is bright, pixel 20 of row 16 gives 1 + 1 and is dark.
    const bool odd = (i % side / square + i / side / square) % 2;
    pixels[static_cast<std::size_t>(i)] = odd ? 0xFFFF00FF : 0xFF201020;
  }
  auto texture = Texture::Make(side, side, Texture::Format::Rgba8, pixels.data(), /*smooth=*/false);
  texture->name = "missing";
  return std::make_shared<Sprite>(
      Sprite{"missing", std::move(texture), Vec2(0), Vec2(1), Vec2(side), Vec4(0)});
}
}  // namespace

// Held by pointer, so that the const methods of Sprites can fill it.
struct Sprites::Index {
  std::map<std::string, SpriteRef, IgnoreCase> sprites;
  std::map<std::string, std::shared_ptr<Texture>> textures;
  std::vector<std::shared_ptr<SpritePage>> pages;
  SpriteRef missing;
  bool loaded = false;
  int pagesWanted = 0;  // by this picture, and not there yet
  bool whole = true;

  template <class Reader>
  std::shared_ptr<Texture> Load(const std::string& path, const std::string& kind, Reader read) {
    // The kind belongs to the key, since one file read with and without repeat makes two textures.
    const auto known = textures.find(path + kind);
    if (known != textures.end()) return known->second;
    std::shared_ptr<Texture> texture;
    Guarded(path + ".tex", [&] {
      const FileView file(engine().package->Path(path));
      if (file.Content().empty()) throw std::runtime_error("there is no such texture");
      texture = read(file.Content());
      texture->name = path;
    });
    if (!texture) texture = missing->texture;
    // A failure is kept too, as the missing texture, so the file is not tried again until its
    // entry is forgotten.
    return textures[path + kind] = texture;
  }

  void ReadSprites(const Authored& file) {
    const Authored names = file.Member("pages");
    // A count of pages from the front: 2 means pages 0 and 1.
    const double seenFromAfar = file.Has("seenFromAfar") ? file.Member("seenFromAfar").Number() : 0;
    for (int i = 0; i < names.Size(); ++i)
      pages.push_back(std::make_shared<SpritePage>(names.At(i).Text(), i < seenFromAfar));

    const Authored all = file.Member("sprites");
    for (const std::string& name : all.Members()) {
      const Authored entry = all.Member(name);
      const int page = static_cast<int>(entry.Member("page").Number());
      if (page < 0 || page >= static_cast<int>(pages.size())) entry.Fail("has no such page");
      Vec4 rect, border(0), outset(0);
      ReadAuthored(entry.Member("rect"), rect);
      if (entry.Has("border")) ReadAuthored(entry.Member("border"), border);
      if (entry.Has("outset")) ReadAuthored(entry.Member("outset"), outset);
      const auto& texture = pages[static_cast<std::size_t>(page)];
      const Vec2 whole(texture->Width(), texture->Height()), at(rect.x, rect.y),
          size(rect.z, rect.w);
      // On a page of 256 by 256, a rect of 64, 0, 128, 32 gives uv 0.25, 0 to 0.75, 0.125. Names
      // that differ only in case share one entry, and the last one wins.
      sprites[name] =
          std::make_shared<Sprite>(Sprite{name, texture, at / whole, (at + size) / whole, size,
                                          border, outset, entry.Has("turns")});
    }
  }
};

Sprites::Sprites() : index(std::make_shared<Index>()) { index->missing = MakeMissing(); }

void Sprites::Load() const {
  // Set first, so that a list that fails to load is not read again at each Find().
  index->loaded = true;
  const auto text = engine().package->Text("sprites/sprites");
  if (!text) return Log::Error("sprites/sprites.json: missing; no screen will show its pictures");
  Guarded("sprites/sprites.json", [&] {
    const auto json = nlohmann::ordered_json::parse(*text);
    const Authored::Context context;
    index->ReadSprites(Authored(&json, context, "sprites"));
  });
}

SpriteRef Sprites::Find(std::string_view name) const {
  if (!index->loaded) Load();
  const auto found = index->sprites.find(name);
  return found == index->sprites.end() ? nullptr : found->second;
}

std::shared_ptr<Texture> Sprites::LoadTexture(const std::string& path, bool repeat,
                                              bool mipmaps) const {
  return index->Load(
      path, (repeat ? "|repeat" : "") + std::string(mipmaps ? "|mipmaps" : ""),
      [&](std::span<const std::uint8_t> file) { return Texture::Read(file, repeat, mipmaps); });
}

void Sprites::Forget(std::string_view folder) const {
  ForgetFolder(index->textures, "textures/" + std::string(folder));
}

std::shared_ptr<Texture> Sprites::LoadPage(const std::string& name, bool seenFromAfar) const {
  // If three pages are wanted at once, the first is loaded and the other two get null; the next
  // picture loads another. The count goes on past 1, as EndPicture() tells by it whether the
  // picture was whole.
  if (++index->pagesWanted > 1) return nullptr;
  std::shared_ptr<Texture> page;
  Guarded(name + ".tex", [&] {
    const FileView file(engine().package->Path(name));
    page = Texture::Read(file.Content(), false, false, seenFromAfar);
  });
  // With the missing texture in hand, a page whose file cannot be read stops asking for as long as
  // it keeps it.
  return page ? page : Missing()->texture;
}

bool Sprites::PictureWhole() const { return index->whole; }

void Sprites::EndPicture(bool rest) const {
  index->whole = std::exchange(index->pagesWanted, 0) <= 1;
  if (!rest) return;
  for (const auto& page : index->pages) page->Rest();
}

SpriteRef Sprites::Missing() const { return index->missing; }

void ReadAuthored(const Authored& from, SpriteRef& to) {
  to = nullptr;
  if (from.IsNone()) return;
  const Sprites& sprites = engine().renderer->sprites;
  const std::string name = from.Text();
  to = sprites.Find(name);
  if (to) return;
  Log::Error(from.Place() + ": there is no sprite \"" + name + "\"");
  // A wrong name thus shows up on screen, while an entry of none stays null.
  to = sprites.Missing();
}

}  // namespace skip
