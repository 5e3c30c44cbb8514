#pragma once

#include <memory>
#include <string>

#include "data/tables/SongTable.h"

namespace skip {

// Finds songs by what the player types. Each word may stand anywhere in the name
// or the author, in small or large letters of any script; one of them is enough.
// A word is a regular expression, "^p" or "l.*t", or just itself where it is none.
class SongSearch {
 public:
  explicit SongSearch(std::string text);
  ~SongSearch();
  bool IsEmpty() const { return !pattern; }  // nothing was typed

  SongList Find() const;  // the player's own come last

 private:
  struct Pattern;
  bool Matches(const SongData& song) const;
  std::unique_ptr<Pattern> pattern;
};

// Songs that many play and this player has not opened yet, without those that are seen already.
SongList GetMostPopularList(const SongList& seen = {});

}  // namespace skip
