#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "resources/download/DownloadRunner.h"
#include "resources/download/LocalVersion.h"
#include "resources/download/RemoteVersion.h"
#include "shell/core/PlainSingleton.h"

namespace skip {

struct ResourceUpdate;

// All files that the server can renew: charts, tables, music. Whoever wants one
// asks here and gets the newest copy, wherever it is. Without a server that is
// the package's.
class ResManager : public PlainSingleton<ResManager> {
 public:
  // Finds out which files there are, here and on the server. `onInit` is called
  // once; without a server before this returns.
  void BeginInit(const ResourceUpdate& update, std::function<void()> onInit);

  // --- files, by group and name: "songs", "charts/Tune.txt"
  using OnLoad = std::function<void(const std::optional<Bytes>& content)>;
  using OnProgress = std::function<void(float)>;
  std::vector<const ResFileEntry*> GetResInfoList(const std::string& path) const {
    return verLocal.GetResInfoList(path);
  }
  bool CheckFileExist(const std::string& group, const std::string& name);  // here
  // The newest copy that is here, or none.
  std::optional<Bytes> Load(const std::string& group, const std::string& name);
  // The same; what is not here yet comes from the server. One answer, perhaps at once.
  void LoadAsync(const std::string& group, const std::string& name, OnLoad onLoad,
                 const OnProgress& onProgress);
  // Those of which the server has a newer one.
  std::vector<ResFileEntry*> GetNeedDownloadRes(const std::string& group);
  void DownloadFile(const std::string& group, const std::string& name, std::function<void()> onDown,
                    const OnProgress& onProgress = {});
  // One of the server's own lists; empty when it does not come.
  void LoadText(const std::string& name, std::function<void(const std::string&)> onLoad);

  // --- transfers
  void Update();                                         // once a frame
  void WaitForTaskFinish(std::function<void()> finish);  // in a later frame
  std::string ToString() const;                          // how it goes
  // Nothing is on its way to the disk any more, and nobody is told.
  void ClearTask();
  // While this says so, nothing is fetched or handed out.
  std::function<bool()> isSongPlaying = [] { return false; };
  std::function<void()> onTrouble = [] {};  // something did not come

 private:
  void AskForNews(std::function<void()> onNews);
  ResFileEntry* GetResInfo(const std::string& group, const std::string& name);
  // As it is listed now; of one that no list names only where it is.
  ResFileEntry Listed(const std::string& group, const std::string& name);
  void TakeFile(ResFileEntry file, const Bytes& content, const std::string& error);
  std::string RemoteAddress(const std::string& path) const;
  void AddTask(DownloadTask task);
  void Begin(DownloadTask task);
  // Something else came in its place. False: the lists say nothing new, so the same would come.
  bool AskAgain(DownloadTask& task);
  void Interrupt();
  void Deliver(DownloadRunner& runner);

  std::string remoteurl;
  std::vector<std::string> groups;
  int taskMaxCount = 0;
  LocalVersion verLocal;
  RemoteVersion verRemote;
  std::deque<DownloadTask> taskQueue;
  std::vector<std::shared_ptr<DownloadRunner>> runnerList;
  // What came was not the listed file. The server may have renewed it, so they wait for its lists.
  std::vector<std::shared_ptr<DownloadRunner>> refused;
  bool asksForNews = false;
  std::vector<std::function<void()>> onTaskFinish;
  int taskcount = 0, downloadcount = 0;  // asked for and ended since the start
  bool toldOfDisk = false;
};

}  // namespace skip
