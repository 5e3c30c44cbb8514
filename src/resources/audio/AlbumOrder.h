#pragma once

#include <unicode/coll.h>

#include <memory>
#include <string>

namespace skip {

// What the folders of a music file tell: "Artist · Album" in most collections, nothing of one that
// lies in the music folder itself.
std::string AlbumOf(const std::string& path, const std::string& musicFolder);

// How the player's music is listed, as files and as songs: album by album, and there "2 Song"
// before "10 Song".
class AlbumOrder {
 public:
  AlbumOrder();
  // Texts that sort as the files do. The album as the file itself tells it parts those that share
  // a folder.
  std::string PlaceOf(const std::string& path, const std::string& toldAlbum = "") const;

 private:
  std::string musicFolder;
  std::unique_ptr<icu::Collator> order;
};

}  // namespace skip
