#pragma once

#include <cstdio>
#include <memory>
#include <string>

#include "engine/net/Http.h"

namespace skip {

// Takes a file of the server as it comes. It grows beside its place, under
// another name, and moves there when it is whole: so the game never reads half
// a file, and a download that was cut off goes on where it stopped, at a later
// start, too.
class FileDownloadHandler : public HttpReceiver {
 public:
  static constexpr const char* kUnfinished = ".part";  // behind the name while it grows

  // Size and hash are what the server's list says; 0 and empty: nothing.
  FileDownloadHandler(std::string savePath, std::int64_t listedSize, std::string listedHash);

  void AskForTheRest(HttpRequest& request);
  std::int64_t ReceivedBytes() const { return receivedBytes; }
  float GetProgress() const;
  // The whole file is in its place.
  bool Committed() const { return committed; }
  bool DiskFailed() const { return diskFailed; }
  // What came is not the listed file.
  bool IsOther() const { return isOther; }

  // What was there from earlier is of no use to this server, and has gone.
  bool StartsAnew() const { return startsAnew; }
  void Close() { fileStream.reset(); }

  void OnLength(std::int64_t length) override;
  bool OnData(const std::uint8_t* data, std::size_t size) override;
  void OnEnd() override;

 private:
  struct FileCloser {
    void operator()(std::FILE* file) const { std::fclose(file); }
  };
  std::int64_t FirstByteOfAnswer() const;
  void CleanTemp();
  bool IsListed() const;
  bool Commit();

  std::string savePath, tempPath;
  std::int64_t listedSize;
  std::string listedHash;
  const HttpRequest* request = nullptr;
  std::unique_ptr<std::FILE, FileCloser> fileStream;
  std::int64_t resumeOffset = 0, receivedBytes = 0, fileSize = 0;
  bool committed = false, diskFailed = false, isOther = false, startsAnew = false;
};

}  // namespace skip
