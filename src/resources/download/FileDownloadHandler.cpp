/*
 * Appends the body of one answer to an unfinished file and, once it is checked, renames it into
 * place. The constructor measures what an earlier attempt left; AskForTheRest must come before the
 * answer, because the later steps read the request that it stores. OnLength then opens the stream,
 * OnData fills it and OnEnd checks and commits. Without an open stream the last two do nothing,
 * which is how a refused answer or a failed disk ends the work.
 */
#include "resources/download/FileDownloadHandler.h"

#include <unistd.h>

#include <filesystem>

#include "shell/core/GameLog.h"
#include "shell/prefs/Cipher.h"
#include "shell/util/Numbers.h"

namespace skip {

FileDownloadHandler::FileDownloadHandler(std::string path, std::int64_t listedSize,
                                         std::string listedHash)
    : savePath(std::move(path)),
      tempPath(savePath + kUnfinished),
      listedSize(listedSize),
      listedHash(std::move(listedHash)) {
  std::error_code error;
  const auto size = std::filesystem::file_size(tempPath, error);
  resumeOffset = receivedBytes = error ? 0 : static_cast<std::int64_t>(size);
}

void FileDownloadHandler::AskForTheRest(HttpRequest& asked) {
  request = &asked;
  if (resumeOffset > 0)
    asked.headers.emplace_back("Range", "bytes=" + std::to_string(resumeOffset) + "-");
}

// -1: none that could be used.
std::int64_t FileDownloadHandler::FirstByteOfAnswer() const {
  if (request->Code() == 416) return -1;  // there is no such rest
  if (request->Code() != 206) return 0;
  const std::string range = request->Header("Content-Range");  // bytes 1000-4999/5000
  // From "bytes 1000-4999/5000" the digits before the dash are taken, so the answer begins at byte
  // 1000.
  const std::size_t from = range.find_first_of("0123456789");
  return from == range.npos
             ? -1
             : ParseInt(range.substr(from, range.find('-', from) - from)).value_or(-1);
}

void FileDownloadHandler::OnLength(std::int64_t length) {
  const std::int64_t first = FirstByteOfAnswer();
  // A 404 counts as 0 and leaves the unfinished file for another attempt; a 416 is -1 and goes on
  // to the removal below.
  if (first >= 0 && request->Code() >= 400) return;
  if (first != resumeOffset) {
    startsAnew = resumeOffset > 0 && first != 0;
    CleanTemp();
    if (first != 0) return;
  }
  std::error_code error;
  std::filesystem::create_directories(std::filesystem::path(savePath).parent_path(), error);
  fileStream.reset(std::fopen(tempPath.c_str(), "ab"));
  diskFailed = !fileStream;
  // The length of a resumed answer covers only the rest: 1000 bytes here and 4000 to come make
  // 5000.
  fileSize = length > 0 ? resumeOffset + length : listedSize;
}

bool FileDownloadHandler::OnData(const std::uint8_t* data, std::size_t size) {
  if (request->Code() >= 400 || !fileStream) return false;
  receivedBytes += static_cast<std::int64_t>(size);
  diskFailed = std::fwrite(data, 1, size, fileStream.get()) != size;
  if (diskFailed) CleanTemp();  // nobody knows how much of it has been written
  return !diskFailed;
}

void FileDownloadHandler::OnEnd() {
  if (request->Code() >= 400 || !fileStream) return;
  // IsListed reads the file by its name, so what the stream still buffers must be written out
  // first.
  diskFailed = std::fflush(fileStream.get()) != 0;
  if (diskFailed) return CleanTemp();
  // An error page can come in the place of a file, and a line can end early unnoticed.
  isOther = !IsListed();
  if (isOther) {
    GameLog::Warn("The server sent something else than {0}", savePath);
    return CleanTemp();
  }
  committed = Commit();
  diskFailed = !committed;
  if (diskFailed) CleanTemp();
}

bool FileDownloadHandler::IsListed() const {
  if (receivedBytes == 0 || (listedSize > 0 && receivedBytes != listedSize)) return false;
  return listedHash.empty() || FileHash(FileView(tempPath).Content()) == listedHash;
}

bool FileDownloadHandler::Commit() {
  // The data has to reach the disk before the rename, or a power cut could leave a damaged file
  // under the final name.
  if (::fdatasync(::fileno(fileStream.get())) != 0) return false;
  Close();
  std::error_code error;
  std::filesystem::rename(tempPath, savePath, error);
  return !error;
}

void FileDownloadHandler::CleanTemp() {
  Close();
  resumeOffset = receivedBytes = 0;
  std::error_code error;
  std::filesystem::remove(tempPath, error);
}

float FileDownloadHandler::GetProgress() const {
  return fileSize > 0 ? static_cast<float>(receivedBytes) / static_cast<float>(fileSize) : 0;
}

}  // namespace skip
