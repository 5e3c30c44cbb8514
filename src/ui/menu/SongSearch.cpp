#include "ui/menu/SongSearch.h"

#include <unicode/regex.h>

#include <algorithm>
#include <iterator>

#include "hub/GameFlow.h"

namespace skip {

namespace {

constexpr std::size_t kMostPopular = 8;
// Steps of a match. Nobody waits longer for an expression that leads astray.
constexpr int kPatience = 20;

std::string Trimmed(std::string text) {
  const std::size_t begin = text.find_first_not_of(' ');
  return begin == text.npos ? "" : text.substr(begin, text.find_last_not_of(' ') - begin + 1);
}

}  // namespace

struct SongSearch::Pattern {
  // Literally: only the gaps between the words keep a meaning.
  Pattern(const std::string& typed, bool literally) {
    icu::UnicodeString words = icu::UnicodeString::fromUTF8(typed);
    if (literally) {
      words.findAndReplace("\\E", "\\E\\\\E\\Q");
      words = "\\Q" + words + "\\E";
    }
    const icu::UnicodeString either(literally ? "\\E|\\Q" : "|");
    words.findAndReplace("\t", either);
    words.findAndReplace(" ", either);
    matcher = std::make_unique<icu::RegexMatcher>(words, UREGEX_CASE_INSENSITIVE, status);
    if (IsValid()) matcher->setTimeLimit(kPatience, status);
  }
  bool IsValid() const { return U_SUCCESS(status); }

  bool IsIn(const std::string& text) {
    const icu::UnicodeString wide = icu::UnicodeString::fromUTF8(text);
    matcher->reset(wide);
    UErrorCode failed = U_ZERO_ERROR;
    return matcher->find(failed) && U_SUCCESS(failed);
  }

  UErrorCode status = U_ZERO_ERROR;
  std::unique_ptr<icu::RegexMatcher> matcher;
};

SongSearch::SongSearch(std::string text) {
  text = Trimmed(std::move(text));
  if (text.empty()) return;
  pattern = std::make_unique<Pattern>(text, false);
  if (!pattern->IsValid()) pattern = std::make_unique<Pattern>(text, true);
}

SongSearch::~SongSearch() = default;

bool SongSearch::Matches(const SongData& song) const {
  return pattern->IsIn(song.Name) || pattern->IsIn(song.Author);
}

SongList SongSearch::Find() const {
  if (!pattern) return {};
  SongList songs = SongTable::Instance().GetAllItem();
  std::ranges::copy(GameFlow::GetDIYSongs(), std::back_inserter(songs));
  std::erase_if(songs, [this](const SongRef& song) { return !Matches(*song); });
  return songs;
}

SongList GetMostPopularList(const SongList& seen) {
  const SongTable& table = SongTable::Instance();
  const SongList hot = table.GetTabSongs(SongTab::HOT);
  SongList songs;
  const auto add = [&](const SongList& from, auto wanted) {
    for (const SongRef& song : from)
      if (songs.size() < kMostPopular && wanted(*song) &&
          std::ranges::find(songs, song) == songs.end() &&
          std::ranges::find(seen, song) == seen.end())
        songs.push_back(song);
  };
  const auto closed = [](const SongData& song) { return !song.IsOpen(); };
  add(hot, closed);
  add(table.GetAllItem(), closed);
  add(hot, [](const SongData&) { return true; });
  return songs;
}

}  // namespace skip
