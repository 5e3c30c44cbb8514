#pragma once

#include <string>

#include "Harmony.h"
#include "Song.h"
#include "SourceText.h"

namespace skip::songs {

// The words of one line, taken from the front. What is missing or makes no sense
// is a SourceError at this line.
class LineWords {
 public:
  LineWords(const SourceText& text, const SourceLine& line) : text(text), line(line) {}

  bool Done() const { return next >= line.words.size(); }
  const std::string& Peek() const;  // empty at the end of the line
  std::string Take(const std::string& what);
  double TakeNumber(const std::string& what);
  double ToNumber(const std::string& word) const { return ReadNumber(text, line.number, word); }
  Ramp TakeRamp(const std::string& what);  // "400>8000", or one number for both ends
  Key TakeKey();
  int TakeTimes();  // "x3" behind a name; 1 if there is none
  void RequireDone() const;

  int Number() const { return line.number; }
  const std::vector<std::string>& All() const { return line.words; }
  [[noreturn]] void Fail(const std::string& reason) const { text.Fail(line.number, reason); }

 private:
  const SourceText& text;
  const SourceLine& line;
  size_t next = 0;
};

// The two ends of "p<f"; twice the same for a word without a sign.
std::pair<std::string, std::string> SplitRamp(const std::string& word);

}  // namespace skip::songs
