/*
 * Reads files into lines of words and reports faults as exceptions that name the file and the
 * line. SourceText drops comments and empty lines but keeps the numbers of the file, so that later
 * faults point to the right place. Faults collects several complaints, which Report throws as one.
 */
#include "SourceText.h"

#include <charconv>
#include <fstream>
#include <sstream>

namespace skip::songs {

SourceError::SourceError(const std::string& file, int line, const std::string& reason)
    : std::runtime_error(file + ":" + std::to_string(line) + ": " + reason) {}

void Faults::Add(const std::string& file, int line, const std::string& reason) {
  if (!lines.empty()) lines += '\n';
  lines += SourceError(file, line, reason).what();
}

void Faults::Report() const {
  if (!lines.empty()) throw SourceError(lines);
}

std::string ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw SourceError(path, 0, "this file cannot be read");
  std::ostringstream text;
  text << file.rdbuf();
  return text.str();
}

SourceText::SourceText(const std::string& path) : SourceText(path, ReadFile(path)) {}

SourceText::SourceText(const std::string& path, const std::string& text) : path(path) {
  std::istringstream stream(text);
  std::string content;
  for (int number = 1; std::getline(stream, content); ++number) {
    // Without a // find gives npos and the whole line stays. A line with nothing but a comment has
    // no words left and is dropped, so it does not end an indented block.
    content = content.substr(0, content.find("//"));
    SourceLine line{
        number, !content.empty() && std::isspace(static_cast<unsigned char>(content[0])), {}};
    std::istringstream words(content);
    for (std::string word; words >> word;) line.words.push_back(word);
    if (!line.words.empty()) lines.push_back(std::move(line));
  }
}

void SourceText::Fail(int line, const std::string& reason) const {
  throw SourceError(path, line, reason);
}

double ReadNumber(const SourceText& text, int line, const std::string& word) {
  double number = 0;
  const char* end = word.data() + word.size();
  auto [stop, error] = std::from_chars(word.data(), end, number);
  // The whole word has to be the number: for 12a, stop lies on the a and the word is refused.
  if (error != std::errc() || stop != end) text.Fail(line, "\"" + word + "\" is not a number");
  return number;
}

}  // namespace skip::songs
