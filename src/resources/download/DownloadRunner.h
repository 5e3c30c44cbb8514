#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Listeners.h"
#include "engine/files/Files.h"

namespace skip {

class FileDownloadHandler;
class HttpRequest;

// One thing that is to come from the server.
struct DownloadTask {
  using Loaded = void(const Bytes& content, const std::string& error);
  std::string url;
  std::string savePath;     // empty: it is only read
  std::string group, name;  // of the file that is saved
  // Runs once, unless the task is dropped. With an error there is no content.
  std::function<Loaded> onload;
  std::function<void(float)> onProgress;

  // Tells these, and who listens besides.
  void OnLoad(const Bytes& content, const std::string& error);
  void OnProgress(float value);
  // Who asks twice is told once.
  void AddLoadListener(Mortal& who, std::function<Loaded> callback);
  void AddProgressListener(Mortal& who, std::function<void(float)> callback);

  // As the server lists it when the transfer begins; 0 and empty: not known.
  std::int64_t size = 0;
  std::string hash{};
  bool askedAgain = false;  // something else came in its place
  Listeners<const Bytes&, const std::string&> loadListeners{};
  Listeners<float> progressListeners{};
};

// Brings one task. A server that falls silent or breaks off is asked for the rest; after
// three times without a word it is given up. What has come by then is kept.
class DownloadRunner {
 public:
  explicit DownloadRunner(DownloadTask task);
  ~DownloadRunner();

  bool Update(float frameTime);  // once a frame; true when it has ended, well or not
  std::string Error() const;     // why not well
  Bytes Content() const;
  int Speed() const { return speed; }  // KB a second
  bool DiskFailed() const;
  bool IsOther() const;  // a file came, and not the listed one

  DownloadTask task;

 private:
  void WebRequest();
  std::int64_t ReceivedBytes() const;
  bool BrokeOff() const;

  std::shared_ptr<HttpRequest> www;
  std::shared_ptr<FileDownloadHandler> handler;  // of a task that saves
  std::int64_t askedFrom = 0, receivedBefore = 0;
  float timeLeft;
  int triesLeft;
  // How much has come since it was last measured, and how long that took.
  std::int64_t measured = 0;
  float measuredFor = 0;
  int speed = 0;
};

}  // namespace skip
