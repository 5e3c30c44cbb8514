#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace skip::check {

class Content;

// The texts, one file for each language: every language has them all, with the
// same places for values.
class Texts {
 public:
  explicit Texts(Content& content);
  bool Has(const std::string& key) const { return languages.front().second.contains(key); }
  bool Speak(const std::string& language) const;  // by its English name
  std::string Table() const;         // as the game reads them: a column for each language
  std::string MenuComments() const;  // as the game's entry in the desktop's menu has them

 private:
  using Language = std::map<std::string, std::string>;
  void ReadLanguage(Content& content, const std::string& file);

  std::vector<std::string> keys;  // in the order of the English texts
  std::vector<std::pair<std::string, Language>> languages;
};

// The typefaces are those of languages that the game speaks.
void CheckFonts(Content& content, const Texts& texts);

// Every key that the program or a template names has a text.
void CheckKeysInSource(Content& content, const Texts& texts, const std::string& sourceFolder);

}  // namespace skip::check
