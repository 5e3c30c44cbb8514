/*
 * Carries out one DownloadTask: sends its request at once, watches over it, and sends it again
 * after silence or a break. Update has to be called with the time passed until it answers true;
 * then Error and Content tell the outcome. With a savePath the bytes go through a
 * FileDownloadHandler, which can ask for the rest; without one they stay in memory, and a new
 * request begins from nothing.
 */
#include "resources/download/DownloadRunner.h"

#include "engine/core/Engine.h"
#include "resources/download/FileDownloadHandler.h"
#include "resources/download/ResourceLists.h"

namespace skip {

namespace {
constexpr float kTimeout = 5;  // seconds in which nothing comes
constexpr int kMaxTries = 3;
constexpr std::size_t kLargestList = 4u << 20;
}  // namespace

void DownloadTask::OnLoad(const Bytes& content, const std::string& error) {
  if (onload) onload(content, error);
  loadListeners.Tell(content, error);
}
void DownloadTask::OnProgress(float value) {
  if (onProgress) onProgress(value);
  progressListeners.Tell(value);
}
// One callback for each listener: a second one replaces the first.
void DownloadTask::AddLoadListener(Mortal& who, std::function<Loaded> callback) {
  loadListeners.Remove(who);
  loadListeners.Add(who, std::move(callback));
}
void DownloadTask::AddProgressListener(Mortal& who, std::function<void(float)> callback) {
  progressListeners.Remove(who);
  progressListeners.Add(who, std::move(callback));
}

DownloadRunner::DownloadRunner(DownloadTask given)
    : task(std::move(given)), timeLeft(kTimeout), triesLeft(kMaxTries) {
  WebRequest();
}

DownloadRunner::~DownloadRunner() {
  // The request shares the handler, so letting go of ours alone need not close the file. It is
  // stopped first, then the file is closed.
  www->Abort();
  if (handler) handler->Close();
}

void DownloadRunner::WebRequest() {
  if (www) www->Abort();
  if (handler) handler->Close();  // before the next one opens the same file
  www = std::make_shared<HttpRequest>();
  www->url = task.url;
  www->sizeLimit = task.savePath.empty() ? kLargestList : kLargestFile;
  if (!task.savePath.empty()) {
    handler = std::make_shared<FileDownloadHandler>(task.savePath, task.size, task.hash);
    handler->AskForTheRest(*www);
    www->receiver = handler;
  }
  // What the handler counts from before is the starting point, and passes neither for progress nor
  // for speed.
  askedFrom = receivedBefore = measured = ReceivedBytes();
  timeLeft = kTimeout;
  engine().http->Send(www);
}

std::int64_t DownloadRunner::ReceivedBytes() const {
  return handler ? handler->ReceivedBytes() : static_cast<std::int64_t>(www->Data().size());
}

// In the middle of a file of known size. It has to get on each time, or it would never end.
bool DownloadRunner::BrokeOff() const {
  // Asked from byte 1000 of 5000 and broken off at 3000, it is worth another request; broken off
  // at 1000 again, it is not.
  return www->IsNetworkError() && !DiskFailed() && ReceivedBytes() > askedFrom &&
         ReceivedBytes() < task.size;
}

bool DownloadRunner::Update(float frameTime) {
  task.OnProgress(handler ? handler->GetProgress() : www->Progress());
  if (www->Done()) {
    // These requests cost none of the tries, which count silences.
    if (handler && (handler->StartsAnew() || BrokeOff())) {
      WebRequest();
      return false;
    }
    return true;
  }
  if (const std::int64_t received = ReceivedBytes(); received != receivedBefore) {
    receivedBefore = received;
    timeLeft = kTimeout;
    // Anything that arrives gives back all tries: they must fail in a row.
    triesLeft = kMaxTries;
  }
  measuredFor += frameTime;
  if (measuredFor >= 1) {
    // In KiB a second: 512000 bytes in 1.25 seconds make 400.
    speed = static_cast<int>(static_cast<float>(receivedBefore - measured) / 1024 / measuredFor);
    measured = receivedBefore;
    measuredFor = 0;
  }
  timeLeft -= frameTime;
  if (timeLeft >= 0) return false;
  // Of 3 tries, the first two silences leave 2 and 1 and send again; the third ends it, after some
  // 15 seconds.
  if (--triesLeft < 1) return true;
  WebRequest();
  return false;
}

// Empty means success. A request that is not done counts as silent, so ask after Update has
// answered true.
std::string DownloadRunner::Error() const {
  if (!www->Done()) return "the server is silent";
  if (www->IsHttpError()) return "the server answers " + std::to_string(www->Code());
  if (www->IsNetworkError()) return www->Error();
  return handler && !handler->Committed() ? "the file did not come whole" : "";
}

Bytes DownloadRunner::Content() const {
  return handler ? Files::ReadPath(task.savePath).value_or(Bytes()) : www->Data();
}

bool DownloadRunner::DiskFailed() const { return handler && handler->DiskFailed(); }
bool DownloadRunner::IsOther() const { return handler && handler->IsOther(); }

}  // namespace skip
