#pragma once

#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace skip {

class Files;

// One entry of settings.json, with the value it has in a new file.
struct Setting {
  std::string name;
  std::variant<bool, std::string> value;
};

// What no screen of the game shows: server addresses, links, keys, the
// developer switch. They stand in settings.json in the player's folder, which is
// made at the first start and can be read by its owner only. An entry that is
// missing or of another kind has its first value; a file that does not parse, or
// cannot be read, is left as it is.
class Settings {
 public:
  Settings(Files& files, const std::vector<Setting>& known);

  // Only names that were given as known; another one is a mistake in the code.
  bool Flag(std::string_view name) const;
  const std::string& Text(std::string_view name) const;

 private:
  template <class T>
  const T& Get(std::string_view name) const;
  std::map<std::string, std::variant<bool, std::string>, std::less<>> values;
};

}  // namespace skip
