/*
 * Checks one expectation of a script against the game's state, which comes as JSON. The first word
 * is a path into that state, the second picks a comparison from a table, and the words after it
 * are joined into the value. An expectation that holds gives an empty text, any other a sentence
 * with what was found instead.
 */
#include "Expectation.h"

#include <algorithm>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>

namespace skip {

using Json = nlohmann::json;

namespace {

// An entry of that name: a text, or a record with "name".
bool Has(const Json& list, const Json& value) {
  return std::any_of(list.begin(), list.end(), [&](const Json& entry) {
    return entry == value || (entry.is_object() && entry.value("name", Json()) == value);
  });
}

// JSON orders null before numbers, so without asking for a number first, a missing place would
// pass "< 10". "lacks" asks for a list for a like reason: a missing one does not count as lacking
// something.
const std::map<std::string, std::function<bool(const Json&, const Json&)>> kComparisons{
    {"=", [](const Json& a, const Json& b) { return a == b; }},
    {"!=", [](const Json& a, const Json& b) { return a != b; }},
    {"<", [](const Json& a, const Json& b) { return a.is_number() && a < b; }},
    {"<=", [](const Json& a, const Json& b) { return a.is_number() && a <= b; }},
    {">", [](const Json& a, const Json& b) { return a.is_number() && a > b; }},
    {">=", [](const Json& a, const Json& b) { return a.is_number() && a >= b; }},
    {"has", Has},
    {"lacks", [](const Json& a, const Json& b) { return a.is_array() && !Has(a, b); }}};

}  // namespace

std::string Unmet(const std::vector<std::string>& words, const Json& state) {
  if (words.size() < 3 || !kComparisons.contains(words[1]))
    return "write: expect PLACE COMPARISON VALUE, such as: expect song.perfect > 10";

  Json found = state;
  // "song.perfect" is looked up as "/song/perfect". A place that is not there counts as null, so
  // "song = null" holds for it too.
  std::string path = "/" + words[0];
  std::replace(path.begin(), path.end(), '.', '/');
  const Json::json_pointer place(path);
  found = state.contains(place) ? state[place] : Json();

  std::string text = words[2];
  for (std::size_t i = 3; i < words.size(); ++i) text += " " + words[i];
  Json value = Json::parse(text, nullptr, false);
  if (value.is_discarded()) value = text;  // a plain word
  if (kComparisons.at(words[1])(found, value)) return {};
  return "expected " + words[0] + " " + words[1] + " " + text + ", but it is " + found.dump();
}

}  // namespace skip
