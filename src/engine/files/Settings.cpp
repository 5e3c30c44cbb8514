/*
 * Loads the settings from a JSON file and hands them out by name and kind. The constructor does
 * all the file work: each known setting starts with its given value, takes over the file's value
 * if the kind fits, and is added to the file if missing there. After that, Flag and Text read only
 * from memory.
 */
#include "engine/files/Settings.h"

#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace skip {

using Json = nlohmann::ordered_json;

namespace {

constexpr const char* kFile = "settings.json";

// Takes over what the file says, if it is of the same kind.
template <class Value>
bool Read(const Json& from, Value& value) {
  return std::visit(
      [&from](auto& known) {
        using T = std::decay_t<decltype(known)>;
        // The kind of the given value decides what is accepted; checking it first keeps get from
        // throwing.
        const bool fits = std::is_same_v<T, bool> ? from.is_boolean() : from.is_string();
        if (fits) known = from.get<T>();
        return fits;
      },
      value);
}

}  // namespace

Settings::Settings(Files& files, const std::vector<Setting>& known) {
  namespace fs = std::filesystem;
  const auto path = Files::Join(files.Folder(), kFile);
  const auto text = files.ReadText(kFile);
  std::error_code ignored;
  // A link that leads nowhere now may do so again tomorrow.
  const bool barred = path && !text && fs::exists(fs::symlink_status(*path, ignored));
  // Parsing without exceptions turns bad text into a value that is no object. A missing file
  // counts as an empty object, so it is created below with all known settings.
  Json file = text ? Json::parse(*text, nullptr, false) : Json::object();
  const bool readable = !barred && file.is_object();
  if (!readable)
    Log::Warning(std::string(kFile) + (barred ? " cannot be read" : " is no valid JSON") +
                 "; every setting has its first value.");

  bool complete = text.has_value();
  for (const Setting& setting : known) {
    auto value = setting.value;
    if (!readable || !file.contains(setting.name)) {
      complete = false;
      // Only a readable file is filled up; indexing anything but an object by name would throw,
      // and a broken file keeps its content.
      if (readable) std::visit([&](const auto& first) { file[setting.name] = first; }, value);
    } else if (!Read(file[setting.name], value)) {
      Log::Warning(std::string(kFile) + ": " + setting.name + " is not of the kind it must have.");
    }
    values[setting.name] = std::move(value);
  }

  if (!path || barred) return;
  if (readable && !complete) {
    const bool elsewhere = fs::is_symlink(*path, ignored);  // where the player keeps such files
    // WritePath renames over its target, which would replace a link by a plain file, so the file
    // behind the link is written instead.
    Files::WritePath(elsewhere ? fs::canonical(*path, ignored).string() : *path,
                     file.dump(2) + "\n");
  }
  // Also narrows the access of a file that was already there and needed no writing.
  fs::permissions(*path, fs::perms::owner_read | fs::perms::owner_write, ignored);
}

template <class T>
const T& Settings::Get(std::string_view name) const {
  const auto found = values.find(name);
  const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
  // Asking for a setting as the wrong kind ends here too, just like an unknown name.
  if (!value) throw std::logic_error("no such setting: " + std::string(name));
  return *value;
}

bool Settings::Flag(std::string_view name) const { return Get<bool>(name); }
const std::string& Settings::Text(std::string_view name) const { return Get<std::string>(name); }

}  // namespace skip
