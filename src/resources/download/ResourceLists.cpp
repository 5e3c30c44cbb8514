/*
 * Turns the two kinds of list text into structs and back again. Both readers let ListLines part
 * the header from the rows and then parse the numbers; one number that cannot be read makes the
 * whole list come out as none. Write puts the header first and one line for each entry after it,
 * in the form that Read takes.
 */
#include "resources/download/ResourceLists.h"


#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "shell/util/Numbers.h"

namespace skip {
namespace {

constexpr std::string_view kVersion = "ver:";
constexpr std::string_view kCount = " files:";

// The header, which may stand anywhere, and the fields of every other line. With
// a field too few somewhere there is no header.
struct ListLines {
  ListLines(std::string_view text, std::size_t fields) {
    for (const std::string_view line : Lines(text)) {
      if (line.starts_with(kVersion)) {
        header = line.substr(kVersion.size());
        continue;
      }
      rows.push_back(Split(line, "|@"));
      // The readers index row[0] to row[2] unchecked, so they must ask for at least three fields
      // here.
      whole &= rows.back().size() >= fields;
    }
    if (!whole) header.reset();
  }
  bool whole = true;
  std::optional<std::string_view> header;
  std::vector<std::vector<std::string_view>> rows;
};

}  // namespace

std::optional<VersionList> VersionList::Read(std::string_view text) {
  const ListLines lines(text, 3);
  const auto ver = ParseInt(lines.header.value_or(""));
  if (!ver) return {};
  VersionList list{*ver, {}};
  for (const auto& row : lines.rows) {
    const auto count = ParseInt(row[2]);
    if (!count) return {};
    list.groups.push_back({std::string(row[0]), std::string(row[1]), *count});
  }
  return list;
}

std::string VersionList::Write() const {
  std::string text = std::string(kVersion) + NumberText(ver) + "\n";
  for (const ListedGroup& group : groups)
    text += group.name + "|" + group.hash + "|" + NumberText(group.count) + "\n";
  return text;
}

std::optional<FileList> FileList::Read(std::string_view text) {
  const ListLines lines(text, 3);
  const std::string_view header = lines.header.value_or("");
  const std::size_t middle = header.find(kCount);
  if (middle == header.npos) return {};
  const auto ver = ParseInt(header.substr(0, middle));
  const auto count = ParseInt(header.substr(middle + kCount.size()));
  // A text that was cut off between two lines is refused here: "files:2" with one row compares 2
  // with 1. An unreadable count is an empty optional and equals no number. The rows are counted
  // before names are left out below, so such a name does not make the list fail.
  if (!ver || count != static_cast<int>(lines.rows.size())) return {};

  FileList list{*ver, {}};
  for (const auto& row : lines.rows) {
    // Three fields, as in a server's list, give code 1; "music/Tune.zip|0Qw1…=|4113920|2" has a
    // fourth and gives 2.
    const auto size = ParseInt(row[2]), code = row.size() > 3 ? ParseInt(row[3]) : 1;
    if (!size || !code || *size < 0) return {};
    const std::string name(row[0]);
    if (Files::Join("/", name))
      list.files.push_back({name, std::string(row[1]), *size, *code});
    else
      Log::Warning("A list of files holds a name that leads out of its folder; it is left out");
  }
  return list;
}

std::string FileList::Write() const {
  std::string text = std::string(kVersion) + NumberText(ver) + std::string(kCount) +
                     NumberText(static_cast<int>(files.size())) + "\n";
  for (const ListedFile& file : files)
    text += file.name + "|" + file.hash + "|" + NumberText(file.size) + "|" +
            NumberText(file.code) + "\n";
  return text;
}

}  // namespace skip
