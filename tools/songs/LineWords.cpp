/*
 * Hands out the words of one line from front to back, with `next` as the only state. Each
 * successful taker moves it on, so calls have to follow the order of the words, with RequireDone
 * last.
 */
#include "LineWords.h"

#include <algorithm>

namespace skip::songs {

std::pair<std::string, std::string> SplitRamp(const std::string& word) {
  size_t sign = word.find_first_of("<>");
  if (sign == std::string::npos) return {word, word};
  return {word.substr(0, sign), word.substr(sign + 1)};
}

const std::string& LineWords::Peek() const {
  // Static, because the caller gets a reference that must outlive this call.
  static const std::string none;
  return Done() ? none : line.words[next];
}

std::string LineWords::Take(const std::string& what) {
  if (Done()) Fail(what + " is missing");
  return line.words[next++];
}

double LineWords::TakeNumber(const std::string& what) { return ToNumber(Take(what)); }

Ramp LineWords::TakeRamp(const std::string& what) {
  auto [from, to] = SplitRamp(Take(what));
  return {ToNumber(from), ToNumber(to)};
}

Key LineWords::TakeKey() {
  std::string tonic = Take("the key");
  std::string mode = Take("the mode of the key");
  auto key = ReadKey(tonic, mode);
  if (!key) Fail("there is no key \"" + tonic + " " + mode + "\"");
  return *key;
}

int LineWords::TakeTimes() {
  const std::string& word = Peek();
  // A word that is no count stays for the next taker, and so does a bare "x".
  if (word.size() < 2 || word[0] != 'x' || !std::all_of(word.begin() + 1, word.end(), ::isdigit))
    return 1;
  ++next;
  return std::stoi(word.substr(1));
}

void LineWords::RequireDone() const {
  if (!Done()) Fail("\"" + Peek() + "\" is too much here");
}

}  // namespace skip::songs
