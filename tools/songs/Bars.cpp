/*
 * Turns lines of words into cells, each with a place and a length in time. Add cuts a line into
 * bars, AddBar puts each at the current end, and AddShared divides it evenly, calling itself for
 * brackets. Lines must come in order, since "%" and "-" reach back to earlier cells.
 */
#include "Bars.h"

namespace skip::songs {

namespace {

// Signs stand alone, whether the author put spaces around them or not.
std::vector<std::string> SplitSigns(const std::vector<std::string>& words) {
  std::vector<std::string> split;
  for (const std::string& word : words) {
    std::string rest;
    auto finish = [&] {
      if (!rest.empty()) split.push_back(rest);
      rest.clear();
    };
    for (char c : word) {
      if (c == '[' || c == ']' || c == '|') {
        finish();
        split.push_back(std::string(1, c));
      } else {
        rest += c;
      }
    }
    finish();
  }
  return split;
}

}  // namespace

void Bars::Add(int line, const std::vector<std::string>& words) {
  std::vector<std::string> bar;
  for (const std::string& word : SplitSigns(words)) {
    if (word != "|") {
      bar.push_back(word);
    } else if (!bar.empty()) {
      AddBar(line, bar);
      bar.clear();
    }
  }
  if (!bar.empty()) AddBar(line, bar);
}

void Bars::AddBar(int line, const std::vector<std::string>& words) {
  if (words.size() == 1 && words[0] == "%") {
    if (length == 0) text.Fail(line, "% repeats the bar before, but this is the first");
    // The count is taken beforehand, as the loop itself makes the list grow.
    for (size_t i = 0, count = cells.size(); i < count; ++i) {
      Cell cell = cells[i];
      if (cell.at < length - barLength - 1e-9) continue;
      cell.at += barLength;
      cell.line = line;
      cells.push_back(cell);
    }
  } else {
    size_t next = 0;
    AddShared(line, words, next, length, barLength, false);
  }
  length += barLength;
}

void Bars::AddShared(int line, const std::vector<std::string>& words, size_t& next, double at,
                     double span, bool bracket) {
  size_t count = 0;
  int depth = 0;
  size_t end = next;
  for (; end < words.size(); ++end) {
    if (words[end] == "]") {
      if (depth-- == 0) break;
    } else {
      // A bracket counts as one share, whatever it holds: in a bar of 4, "[ a b ] c" gives a and b
      // 1 each and c 2.
      if (depth == 0) ++count;
      if (words[end] == "[") ++depth;
    }
  }
  if (bracket != (end < words.size())) text.Fail(line, "brackets do not match");
  if (count == 0) text.Fail(line, "empty brackets");

  double share = span / static_cast<double>(count);
  for (; next < end; ++next, at += share) {
    const std::string& word = words[next];
    if (word == "[") {
      // The inner call leaves `next` on its closing bracket, and the loop's own step then passes
      // it.
      AddShared(line, words, ++next, at, share, true);
    } else if (word == "-") {
      // The note may come from an earlier bar, but must last until here: after "a ." a hold fails.
      if (cells.empty() || cells.back().at + cells.back().length < at - 1e-9)
        text.Fail(line, "\"-\" holds a note, but none sounds here");
      cells.back().length += share;
    } else if (word != ".") {
      cells.push_back({at, share, word, line});
    }
  }
}

}  // namespace skip::songs
