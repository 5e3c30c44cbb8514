/*
 * Builds the game's entry for the desktop's menu and writes it to the user's folder of entries.
 * The same text is made again to check a file that is already there, so no other record of it is
 * kept. Text from outside passes through one of two escapers, for a plain value or for a word of a
 * command.
 */
#include "engine/host/HostActivity.h"

#include <filesystem>

#include "engine/files/Files.h"
#include "engine/host/Host.h"

namespace skip {
namespace {

// What stands in one line of the file, whatever the text holds.
std::string Value(const std::string& text) {
  std::string value;
  for (const char letter : text)
    if (letter == '\n')
      value += "\\n";
    else
      value += letter == '\\' ? "\\\\" : std::string(1, letter);
  return value;
}

// One word of a command.
std::string Word(const std::string& text) {
  std::string word = "\"";
  for (const char letter : text) {
    if (std::string_view("\"`$\\").find(letter) != std::string_view::npos) word += '\\';
    word += letter == '%' ? "%%" : std::string(1, letter);
  }
  // Quoting comes first and the file's own escapes second, because a reader undoes them in
  // reverse. So a$b becomes "a\$b" and lies in the file as "a\\$b".
  return Value(word + '"');
}

}  // namespace

std::string HostActivity::Entry() const {
  const std::filesystem::path package = Host::PackageFolder();
  const std::string program = package.parent_path() / "bin/skipstone";
  const std::string icon = package / "appIcon.png";
  std::string entry = "[Desktop Entry]\nType=Application\nName=Skipstone\nCategories=Game;\n";
  const auto comments = Files::ReadPath(package / "texts/MenuComments.txt");
  if (comments) entry.append(comments->begin(), comments->end());  // in all languages
  entry += "Keywords=music;rhythm;song;pebble;lake;\n";
  entry += "Exec=" + Word(program) + '\n';
  entry += "TryExec=" + Value(program) + '\n';  // hides it when the game is gone
  entry += "Icon=" + Value(icon) + '\n';
  entry += "X-Skipstone-Channel=" + Value(channel) + '\n';
  return entry;
}

bool HostActivity::HasShortcut() const {
  const auto content = Files::ReadPath(File());
  // The whole text must match, so an entry for another program path or channel counts as none.
  return content && std::string(content->begin(), content->end()) == Entry();
}

bool HostActivity::CreateShortcut() {
  return !applications.empty() && Files::WritePath(File(), Entry());
}

}  // namespace skip
