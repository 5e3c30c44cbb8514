/*
 * Gives each distinct text a number from one table shared by the program, so that lists of values
 * can be searched without comparing texts.
 */
#include "engine/render/Properties.h"

#include <algorithm>
#include <deque>
#include <map>

namespace skip {

namespace {
struct Names {
  std::deque<std::string> texts;  // keeps its entries in place
  std::map<std::string_view, int> numbers;
};

Names& AllNames() {
  // Made at first use, so static names elsewhere can be built before main.
  static Names names;
  return names;
}
}  // namespace

PropertyName::PropertyName(std::string_view text) {
  Names& names = AllNames();
  const auto known = names.numbers.find(text);
  if (known != names.numbers.end()) {
    number = known->second;
    return;
  }
  // The number is the text's index: 0 for the first, 1 for the next.
  number = static_cast<int>(names.texts.size());
  names.texts.emplace_back(text);
  // The key must view the stored text, as the caller's may not last.
  names.numbers.emplace(names.texts.back(), number);
}

const std::string& PropertyName::Text() const {
  return AllNames().texts[static_cast<std::size_t>(number)];
}

const Properties::Value* Properties::Find(PropertyName name) const {
  for (const Entry& entry : entries)
    if (entry.name == name) return &entry.value;
  return nullptr;
}

void Properties::Set(PropertyName name, Value value) {
  const auto entry = std::find_if(entries.begin(), entries.end(),
                                  [name](const Entry& known) { return known.name == name; });
  if (entry != entries.end())
    entry->value = std::move(value);
  else
    entries.push_back({name, std::move(value)});
}

}  // namespace skip
