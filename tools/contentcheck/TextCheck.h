#pragma once

#include <map>
#include <set>
#include <string>

namespace skip::check {

class Content;

// The language table: every row has a text for every language, with the same places for values.
class Texts {
 public:
  explicit Texts(Content& content);
  bool Has(const std::string& key) const { return keys.contains(key); }

 private:
  std::set<std::string> keys;
};

// Every key that the program or a template names has a text.
void CheckKeysInSource(Content& content, const Texts& texts, const std::string& sourceFolder);

}  // namespace skip::check
