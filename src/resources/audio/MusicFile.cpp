#include "resources/audio/MusicFile.h"

#include <filesystem>
#include <stdexcept>

#include "engine/files/Files.h"

namespace skip {

MusicFile MusicFile::Read(const std::string& path, const Recording::GoOn& goOn) {
  auto content = Files::ReadPath(path);
  std::error_code ignored;
  if (!content)
    return {nullptr, std::filesystem::exists(path, ignored) ? Fault::Closed : Fault::Gone};
  MusicFile file;
  file.tag = Id3TagReader::ReadMp3(*content);
  if (file.tag.picture.empty()) file.tag.picture = Id3TagReader::ReadFlac(*content).picture;
  try {
    file.clip = Clip::Decode(std::filesystem::path(path).stem(), std::move(*content), goOn);
    if (!file.clip) file.fault = Fault::Damaged;
    if (file.clip && file.clip->Length() > Clip::kLongest) file = {nullptr, Fault::TooLong};
  } catch (const std::length_error&) {
    file.fault = Fault::TooLong;
  }
  return file;
}

}  // namespace skip
