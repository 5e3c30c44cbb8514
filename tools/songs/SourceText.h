#pragma once

#include <stdexcept>
#include <string>
#include <vector>

namespace skip::songs {

// Something in an authored text cannot be played. The message reads
// "file:line: reason", so that an editor jumps to the place.
struct SourceError : std::runtime_error {
  SourceError(const std::string& file, int line, const std::string& reason);
  using std::runtime_error::runtime_error;
};

// Collects what is wrong, so that whoever mends it sees all of it at once.
class Faults {
 public:
  void Add(const std::string& file, int line, const std::string& reason);
  const std::string& Lines() const { return lines; }  // one for each; empty: all is well
  void Report() const;                                // a SourceError, unless all is well

 private:
  std::string lines;
};

struct SourceLine {
  int number;
  bool indented;
  std::vector<std::string> words;
};

// An authored text as its lines of words. Empty lines are gone, and so is
// everything behind "//".
class SourceText {
 public:
  explicit SourceText(const std::string& path);
  SourceText(const std::string& path, const std::string& text);

  [[noreturn]] void Fail(int line, const std::string& reason) const;

  std::string path;
  std::vector<SourceLine> lines;
};

// The whole file; an unreadable one is a SourceError.
std::string ReadFile(const std::string& path);

// The word as a number, or a SourceError that names it.
double ReadNumber(const SourceText& text, int line, const std::string& word);

}  // namespace skip::songs
