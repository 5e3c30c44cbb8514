/*
 * Turns the path of a music file into a label for its album and into a text to sort by. AlbumOf
 * picks the innermost folders, and PlaceOf makes a collation key from that label, the album told
 * by the file and the file's name, in this order of weight.
 */
#include "resources/audio/AlbumOrder.h"

#include <algorithm>
#include <array>
#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/host/Device.h"

namespace skip {

// "CD1", "Disc 2": a part of an album.
static bool IsDisc(std::string_view folder) {
  const std::string name = LowerCase(folder);
  // After the word only digits and spaces may follow: "CD1" passes, "Discovery" fails at its "o".
  return std::ranges::any_of(std::array{"cd", "disc", "disk"}, [&](std::string_view word) {
    return name.starts_with(word) &&
           name.find_first_not_of(" 0123456789", word.size()) == name.npos;
  });
}

// Songs keep "Hits, 1984" as their album, which can have songs of several years.
static std::string_view WithoutYear(std::string_view album) {
  // "Hits, 1984" becomes "Hits, " and then "Hits". "Top 40" has no comma and "1984" leaves
  // nothing, so both stay as they are.
  const std::string_view name = album.substr(0, album.find_last_not_of("0123456789") + 1);
  return name.ends_with(", ") ? name.substr(0, name.size() - 2) : album;
}

std::string AlbumOf(const std::string& path, const std::string& musicFolder) {
  std::string_view folder = std::string_view(path).substr(0, path.rfind('/'));
  if (folder.starts_with(musicFolder)) folder.remove_prefix(musicFolder.size());
  const auto names = Split(folder, "/", Empty::Dropped);
  // Further out stand names such as "Media.localized".
  const std::size_t shown = !names.empty() && IsDisc(names.back()) ? 3 : 2;
  std::string album;
  // The minimum keeps the unsigned start from wrapping below zero when there are fewer folders
  // than wanted.
  for (std::size_t i = names.size() - std::min(names.size(), shown); i < names.size(); ++i)
    album.append(album.empty() ? "" : " · ").append(names[i]);
  return album;
}

AlbumOrder::AlbumOrder() : musicFolder(engine().device->MusicFolder()) {
  UErrorCode status = U_ZERO_ERROR;
  order.reset(icu::Collator::createInstance(icu::Locale::getRoot(), status));
  order->setAttribute(UCOL_NUMERIC_COLLATION, UCOL_ON, status);
}

std::string AlbumOrder::PlaceOf(const std::string& path, const std::string& toldAlbum) const {
  const std::string words = AlbumOf(path, musicFolder) + '\n' +
                            std::string(WithoutYear(toldAlbum)) + '\n' +
                            std::filesystem::path(path).stem().string();
  std::uint8_t place[400];  // what is longer differs before
  const int size = order->getSortKey(icu::UnicodeString::fromUTF8(words), place, sizeof place);
  // The size returned is that of the whole key, even where the buffer was too small, hence the
  // limit. The path at the end keeps files with equal keys apart.
  return std::string(place, place + std::min<std::size_t>(size, sizeof place)) + path;
}

}  // namespace skip
