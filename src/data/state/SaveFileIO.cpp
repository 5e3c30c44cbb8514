/*
 * Writes and reads whole files through the engine's file service. Object files begin with a head
 * line made of a format number and the kind; reading compares that line and hands back only what
 * follows it.
 */
#include "data/state/SaveFileIO.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace skip {
namespace {

// Adds the slash only where it is missing: "a" and "a/" with "b" both give "a/b", and an empty
// folder gives "b".
std::string Path(std::string_view folder, std::string_view name) {
  std::string path(folder);
  if (!path.empty() && !path.ends_with('/')) path += '/';
  return path.append(name);
}

void Write(const std::string& path, std::string_view content) {
  if (!engine().files->Write(path, content)) Log::Error("Could not save " + path);
}

// The first line of every object file. A change of its format counts the number up.
std::string Head(std::string_view kind) { return "skipstone 1 " + std::string(kind) + "\n"; }

}  // namespace

void SaveFileIO::WriteToFileSerializable(std::string_view folder, std::string_view name,
                                         std::string_view kind, std::string_view object) {
  Write(Path(folder, name), Head(kind).append(object));
}

std::optional<std::string> SaveFileIO::ReadFileSerializable(std::string_view folder,
                                                            std::string_view name,
                                                            std::string_view kind) {
  const std::string path = Path(folder, name);
  if (!engine().files->Exists(path)) return {};
  // A file that exists but can't be read becomes empty text, fails the check of the head and is
  // logged; a missing file returned above without a log.
  const std::string content = engine().files->ReadText(path).value_or("");
  const std::string head = Head(kind);
  // The head ends with a line break, so a kind that merely begins with the same letters doesn't
  // match.
  if (content.starts_with(head)) return content.substr(head.size());
  Log::Error(path + " holds no " + std::string(kind));
  return {};
}

void SaveFileIO::WriteToFile(std::string_view folder, std::string_view name, std::string_view text,
                             bool replace) {
  const std::string path = Path(folder, name);
  // Appending reads the old text and writes everything again in one piece.
  const std::string before = replace ? "" : engine().files->ReadText(path).value_or("");
  Write(path, before + std::string(text));
}

void SaveFileIO::DeleteFile(std::string_view folder, std::string_view name) {
  const std::string path = Path(folder, name);
  if (!engine().files->Remove(path)) Log::Error("Could not delete " + path);
}

}  // namespace skip
