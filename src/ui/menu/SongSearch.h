#pragma once

#include <unicode/unistr.h>

#include <memory>
#include <string>
#include <vector>

#include "data/tables/SongTable.h"

namespace skip {

// As one types them: "motley" for "Mötley". Some files, too, spell such a letter in two signs.
icu::UnicodeString PlainLetters(const std::string& text);

// Finds songs by what the player types. Each word may stand anywhere in the name
// or the author, in small or large letters of any script; one of them is enough.
// A word is a regular expression, "^p" or "l.*t", or just itself where it is none.
class SongSearch {
 public:
  explicit SongSearch(std::string text);
  ~SongSearch();
  bool IsEmpty() const { return !pattern; }  // nothing was typed

  // Those with most of the words come first, the player's own behind others.
  SongList Find() const;

 private:
  struct Pattern;
  std::unique_ptr<Pattern> pattern;
  std::vector<std::unique_ptr<Pattern>> words;  // each for itself
};

// Songs that many play and this player has not opened yet, without those that are seen already.
SongList GetMostPopularList(const SongList& seen = {});

}  // namespace skip
