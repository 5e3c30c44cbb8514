/*
 * Matches typed text against the names and authors of songs. The constructor compiles the text
 * once as a whole and once for each word: the whole decides whether a song is found, the words
 * only how far up it stands. Typed text and song texts both go through PlainLetters, so accents
 * make no difference on either side. GetMostPopularList stands apart from this and picks songs to
 * offer beside the found ones.
 */
#include "ui/menu/SongSearch.h"

#include <unicode/normalizer2.h>
#include <unicode/regex.h>

#include <algorithm>
#include <iterator>

#include "engine/core/Text.h"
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

// NFD splits "ö" into "o" and the accent U+0308, which is dropped. "が" splits too, but its sign
// U+3099 lies outside the range, and NFC joins the two again at the end.
icu::UnicodeString PlainLetters(const std::string& text) {
  // Letters that have no accent to take off, and an apostrophe that few keyboards have.
  static const icu::UnicodeString kOthers(u"øØłŁđĐı’"), kPlain(u"oOlLdDi'");
  // The signs of other scripts lie elsewhere: か and が are two letters.
  constexpr char16_t kFirstAccent = 0x300, kLastAccent = 0x36F;
  UErrorCode status = U_ZERO_ERROR;
  const auto apart = icu::Normalizer2::getNFDInstance(status)->normalize(
      icu::UnicodeString::fromUTF8(text), status);
  icu::UnicodeString plain;
  for (int i = 0; i < apart.length(); ++i) {
    if (apart[i] >= kFirstAccent && apart[i] <= kLastAccent) continue;
    // Both strings go by the same index, so a letter added to one needs its partner at the same
    // place in the other.
    const int other = kOthers.indexOf(apart[i]);
    plain += other < 0 ? apart[i] : kPlain[other];
  }
  return icu::Normalizer2::getNFCInstance(status)->normalize(plain, status);
}

struct SongSearch::Pattern {
  // Literally: only the gaps between the words keep a meaning.
  Pattern(const std::string& typed, bool literally) {
    icu::UnicodeString words = PlainLetters(typed);
    if (literally) {
      // A typed \E would end the quotation early. This closes it, matches a backslash and an E,
      // and opens it again.
      words.findAndReplace("\\E", "\\E\\\\E\\Q");
      words = "\\Q" + words + "\\E";
    }
    // Makes alternatives of the words: "a b" becomes "a|b". Literally, "c+ (x" becomes
    // \Qc+\E|\Q(x\E.
    const icu::UnicodeString either(literally ? "\\E|\\Q" : "|");
    words.findAndReplace("\t", either);
    words.findAndReplace(" ", either);
    // An expression that can't be compiled leaves its error in status. Of sees that through
    // IsValid and builds the pattern again literally, as for a lone "(".
    matcher = std::make_unique<icu::RegexMatcher>(words, UREGEX_CASE_INSENSITIVE, status);
    if (IsValid()) matcher->setTimeLimit(kPatience, status);
  }
  static std::unique_ptr<Pattern> Of(const std::string& typed) {
    auto pattern = std::make_unique<Pattern>(typed, false);
    return pattern->IsValid() ? std::move(pattern) : std::make_unique<Pattern>(typed, true);
  }
  bool IsValid() const { return U_SUCCESS(status); }

  bool IsIn(const icu::UnicodeString& text) {
    // The matcher refers to the text and doesn't copy it, so it has to be reset for each text,
    // which must live until find returns.
    matcher->reset(text);
    // An error of its own: a search that runs out of time counts as no match here, and the pattern
    // stays valid for the next song.
    UErrorCode failed = U_ZERO_ERROR;
    return matcher->find(failed) && U_SUCCESS(failed);
  }

  UErrorCode status = U_ZERO_ERROR;
  std::unique_ptr<icu::RegexMatcher> matcher;
};

SongSearch::SongSearch(std::string text) {
  text = Trimmed(std::move(text));
  if (text.empty()) return;
  pattern = Pattern::Of(text);
  for (const std::string_view word : Split(text, " \t", Empty::Dropped))
    words.push_back(Pattern::Of(std::string(word)));
}

// Stands here because unique_ptr needs the full Pattern to delete it, and the header only declares
// it.
SongSearch::~SongSearch() = default;

SongList SongSearch::Find() const {
  if (!pattern) return {};
  SongList songs = SongTable::Instance().GetAllItem();
  // Appended last: the stable sort below keeps this order among songs with the same count. For
  // "blue sky", a song with both words counts 2 and comes before all that have one.
  std::ranges::copy(GameFlow::GetDIYSongs(), std::back_inserter(songs));
  std::vector<std::pair<std::ptrdiff_t, SongRef>> found;  // with how many of the words
  for (const SongRef& song : songs) {
    const icu::UnicodeString name = PlainLetters(song->Name), author = PlainLetters(song->Author);
    const auto has = [&](const auto& part) { return part->IsIn(name) || part->IsIn(author); };
    if (has(pattern)) found.emplace_back(std::ranges::count_if(words, has), song);
  }
  std::ranges::stable_sort(found, std::greater(), [](const auto& song) { return song.first; });
  songs.clear();
  for (const auto& [count, song] : found) songs.push_back(song);
  return songs;
}

SongList GetMostPopularList(const SongList& seen) {
  const SongTable& table = SongTable::Instance();
  const SongList hot = table.GetTabSongs(SongTab::HOT);
  SongList songs;
  // Takes songs until there are eight, leaving out those already picked or seen. The calls below
  // set the rank: closed hot songs, then other closed ones, then hot ones that are open. With 3
  // closed hot songs, 5 places are left for the rest. Fewer than eight may come back.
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
