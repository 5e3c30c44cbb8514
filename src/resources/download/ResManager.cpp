/*
 * Finds the game's files in the player's folder or the package, and fetches from the server what
 * is missing or newer. A request becomes a task in taskQueue; Update, called once a frame, turns
 * tasks into runners, and Deliver hands each result to its callback, which for a saved file notes
 * it in verLocal before the asker is told. The server's lists travel through the same queue, so
 * news also needs Update to run. A file that does not match its list waits in refused until newer
 * lists have been read.
 */
#include "resources/download/ResManager.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/host/Device.h"
#include "engine/net/Http.h"
#include "shell/GameConst.h"
#include "shell/TextKeys.h"
#include "shell/core/GameLog.h"
#include "shell/core/Reports.h"
#include "shell/debug/Commands.h"
#include "shell/doors/Resources.h"
#include "shell/doors/Screens.h"

namespace skip {

namespace {

// The statistics count songs and charts.
void ReportFile(const std::string& name, AnalyticsEventId song, AnalyticsEventId chart,
                Reports::Properties facts) {
  // "music/Tune.zip" is reported as "Tune.zip"; without a slash rfind gives npos, and npos + 1 is
  // 0, so the whole name stays.
  facts["file"] = name.substr(name.rfind('/') + 1);
  if (name.starts_with("music/")) Reports::Event(song, facts);
  if (name.starts_with("charts/")) Reports::Event(chart, facts);
}

const RegisteredCommand downloads{86, "downloads",
                                  [] { GameLog::Info(ResManager::Instance().ToString()); }};

}  // namespace

void ResManager::BeginInit(const ResourceUpdate& update, std::function<void()> onInit) {
  taskMaxCount = update.maxTaskCount;
  remoteurl = update.remoteUrl;
  groups = update.groups;
  // This comes before the question to the server, because verRemote fetches only lists newer than
  // the versions read here.
  verLocal.BeginInit(update.groups);
  if (remoteurl.empty() || !update.checkUpdate) return onInit();
  AskForNews(std::move(onInit));
}

void ResManager::AskForNews(std::function<void()> onNews) {
  asksForNews = true;
  verRemote.BeginInit(groups, verLocal, [this, onNews = std::move(onNews)] {
    asksForNews = false;
    const int news = verLocal.Merge(verRemote);
    // Only groups whose newer list was read are written. The others keep their old version on disk
    // and are asked for again next time.
    for (const auto& [group, list] : verRemote.groups) verLocal.SaveGroup(group);
    GameLog::Info("The server has {0} new files", news);
    // Each refused runner leaves the list before its callback runs. If the new lists name another
    // hash it is queued again, otherwise its error is delivered.
    while (!refused.empty()) {  // whoever is told may clear all
      const auto runner = std::move(refused.back());
      refused.pop_back();
      Guarded("a download", [&] {
        if (!AskAgain(runner->task)) Deliver(*runner);
      });
    }
    onNews();
  });
}

// --- files

ResFileEntry* ResManager::GetResInfo(const std::string& group, const std::string& name) {
  const auto list = verLocal.groups.find(group);
  if (list == verLocal.groups.end()) return nullptr;
  const auto entry = list->second.listfiles.find(name);
  return entry == list->second.listfiles.end() ? nullptr : &entry->second;
}

// A file that no list names gets size 0 and no hash, so there is nothing to compare its download
// with.
ResFileEntry ResManager::Listed(const std::string& group, const std::string& name) {
  if (const ResFileEntry* known = GetResInfo(group, name)) return *known;
  return {group, {name, "", 0, static_cast<int>(ResState::UseRemote)}};
}

bool ResManager::CheckFileExist(const std::string& group, const std::string& name) {
  const ResFileEntry* entry = GetResInfo(group, name);
  return (entry && entry->state != ResState::UseRemote) || engine().package->Exists(name);
}

std::optional<Bytes> ResManager::Load(const std::string& group, const std::string& name) {
  // The asked group comes first, then the common one, then the bare package. Read changes the
  // entry when a copy turns out to be lost or damaged, so a mere load can mark a file for
  // download.
  for (const std::string& place : {group, std::string(GameConst::RES_GROUP)})
    if (ResFileEntry* entry = GetResInfo(place, name))
      if (auto content = entry->Read()) return content;
  return engine().package->Data(name);
}

void ResManager::LoadAsync(const std::string& group, const std::string& name, OnLoad onLoad,
                           const OnProgress& onProgress) {
  // A readable copy is handed over at once, before this method returns, even if a newer one is
  // marked. Only a file with no copy at all waits for the server.
  if (const auto content = Load(group, name)) return onLoad(content);
  const bool reachable = !remoteurl.empty() && engine().device->NetworkReachable();
  if (!reachable || !verLocal.groups.contains(group)) return onLoad({});
  DownloadFile(
      group, name, [this, group, name, onLoad = std::move(onLoad)] { onLoad(Load(group, name)); },
      onProgress);
}

// The pointers lead into verLocal's map: they hold while the entries exist, but a merge or an
// arriving file can change what they point to.
std::vector<ResFileEntry*> ResManager::GetNeedDownloadRes(const std::string& group) {
  std::vector<ResFileEntry*> marked;
  const auto list = verLocal.groups.find(group);
  if (list != verLocal.groups.end())
    for (auto& [name, entry] : list->second.listfiles)
      if (entry.needupdate) marked.push_back(&entry);
  return marked;
}

// onDown runs after a failure as well and says nothing of the outcome, so the caller has to look
// for the file itself, as LoadAsync does by loading again.
void ResManager::DownloadFile(const std::string& group, const std::string& name,
                              std::function<void()> onDown, const OnProgress& onProgress) {
  const std::string file = group + "/" + name;
  const auto path = Files::Join(engine().files->Folder(), kDownloads + file);
  if (!path) return onDown();
  ReportFile(name, AnalyticsEventId::request_song, AnalyticsEventId::request_points, {});
  const auto arrived = [=, this](const Bytes& content, const std::string& error) {
    // The entry is looked up on arrival, not when the file was asked for, so a list renewed in
    // between decides whether this copy is already outdated.
    TakeFile(Listed(group, name), content, error);
    onDown();
  };
  AddTask({RemoteAddress(file), *path, group, name, arrived, onProgress});
}

void ResManager::TakeFile(ResFileEntry file, const Bytes& content, const std::string& error) {
  if (!error.empty())
    return ReportFile(file.name, AnalyticsEventId::download_song_failed,
                      AnalyticsEventId::download_points_failed, {{"error", error}});
  Reports::Track("file_arrived", {{"path", file.Path()}});
  file.Arrived(content);
  // SaveGroup looks the group up with at(), which throws for an unknown one; the entry must be in
  // the map first.
  verLocal.groups[file.group].listfiles.insert_or_assign(file.name, file);
  verLocal.SaveGroup(file.group);
}

void ResManager::LoadText(const std::string& name, std::function<void(const std::string&)> onLoad) {
  // The error is dropped here: after a failure the text is empty, and the reader of the list has
  // to cope with that.
  const auto arrived = [onLoad = std::move(onLoad)](const Bytes& content, const std::string&) {
    onLoad({content.begin(), content.end()});
  };
  AddTask({RemoteAddress(name + kListEnding), "", "", "", arrived, {}});
}

std::string ResManager::RemoteAddress(const std::string& path) const {
  std::string escaped;
  // Each part is escaped alone so that the slashes survive: "songs/Tune.zip" gives "songs" (0 to
  // 5) and "Tune.zip" (6 to 14), then from is 15, past the size of 14, and the loop ends.
  for (std::size_t from = 0, end; from <= path.size(); from = end + 1) {
    end = std::min(path.find('/', from), path.size());
    escaped += (from > 0 ? "/" : "") + EscapeUrlPart(path.substr(from, end - from));
  }
  // The address may say where the file's name belongs, as in "https://…/get?file={0}".
  const std::size_t place = remoteurl.find("{0}");
  if (place != remoteurl.npos) return std::string(remoteurl).replace(place, 3, escaped);
  return remoteurl + (remoteurl.ends_with('/') ? "" : "/") + escaped;
}

// --- transfers

void ResManager::AddTask(DownloadTask task) {
  DownloadTask* known = nullptr;
  for (DownloadTask& queued : taskQueue)
    if (queued.url == task.url) known = &queued;
  for (const auto* runners : {&runnerList, &refused})
    for (const auto& runner : *runners)
      if (runner->task.url == task.url) known = &runner->task;
  if (!known) {
    // Only a new address raises the count; a second request for one that is waiting, running or
    // refused joins the task that is there.
    ++taskcount;
    return taskQueue.push_back(std::move(task));
  }
  // One transfer serves both; who asked last is told.
  known->onload = std::move(task.onload);
  known->onProgress = std::move(task.onProgress);
}

void ResManager::Update() {
  if (isSongPlaying()) return Interrupt();
  while (static_cast<int>(runnerList.size()) < taskMaxCount && !taskQueue.empty()) {
    Begin(std::move(taskQueue.front()));
    taskQueue.pop_front();
  }
  // Whoever is told may ask for more or clear all, so the list is walked in a copy.
  for (const auto& runner : std::vector(runnerList)) {
    bool ended = false;
    Guarded("the progress of a download",
            [&] { ended = runner->Update(engine().clock.RealFrameTime()); });
    // When nothing could be erased, a callback has cleared this runner meanwhile, and its result
    // must not be delivered.
    if (!ended || std::erase(runnerList, runner) == 0) continue;
    // Failed transfers count too. The count rises before the callback, since ClearTask may run
    // inside it and works out taskcount from this number.
    ++downloadcount;
    // Once more is enough: some servers' lists change with every question.
    if (!runner->IsOther() || runner->task.askedAgain) {
      Guarded("a download", [&] { Deliver(*runner); });
    } else if (!AskAgain(runner->task)) {
      refused.push_back(runner);
      if (!asksForNews) AskForNews([] {});
    }
    break;  // the next one in the next frame: what they bring takes its time
  }
  // Refused files need no check here: while they wait, a list of the server is still queued or
  // running. The exchange empties onTaskFinish first, so a callback that registers another leaves
  // it for a later frame.
  if (taskQueue.empty() && runnerList.empty())
    for (const auto& finish : std::exchange(onTaskFinish, {})) Guarded("after downloads", finish);
}

void ResManager::Begin(DownloadTask task) {
  // Size and hash are taken when the transfer begins, because the lists may have changed while the
  // task was queued.
  const ResFileEntry file = Listed(task.group, task.name);
  task.size = file.size;
  task.hash = file.hash;
  runnerList.push_back(std::make_shared<DownloadRunner>(std::move(task)));
}

bool ResManager::AskAgain(DownloadTask& task) {
  // With the same hash listed, the server would be asked for the very file it has just failed to
  // bring.
  if (Listed(task.group, task.name).hash == task.hash) return false;
  task.askedAgain = true;
  AddTask(std::move(task));
  return true;
}

// What is on its way to the disk begins anew later, from where it has come to.
void ResManager::Interrupt() {
  std::erase_if(runnerList, [this](const auto& runner) {
    const bool saves = !runner->task.savePath.empty();
    // Pushed directly and not through AddTask, which would count the task a second time; in front,
    // it goes before those not yet begun.
    if (saves) taskQueue.push_front(std::move(runner->task));
    return saves;
  });
}

void ResManager::Deliver(DownloadRunner& runner) {
  const std::string error = runner.Error();
  if (!error.empty()) {
    GameLog::Warn("{0}: {1}", runner.task.url, error);
    Reports::Event(AnalyticsEventId::network_err,
                   {{"language", engine().device->Languages().front()}, {"error", error}});
    // The exchange is reached only after a disk failure, so network errors do not use up the one
    // message.
    if (runner.DiskFailed() && !std::exchange(toldOfDisk, true))
      screens().ShowToast(screens().Text(TextKeys::DownloadNotSaved));
    onTrouble();
  }
  runner.task.OnLoad(error.empty() ? runner.Content() : Bytes(), error);
}

void ResManager::WaitForTaskFinish(std::function<void()> finish) {
  // With nothing to do, finish still waits for the next Update, and while a song plays it does not
  // run.
  onTaskFinish.push_back(std::move(finish));
}

std::string ResManager::ToString() const {
  int speed = 0;
  for (const auto& runner : runnerList) speed += runner->Speed();
  return FormatText("{0} of {1} files are here; {2} on their way, {3} KB/s", downloadcount,
                    taskcount, static_cast<int>(runnerList.size()), speed);
}

void ResManager::ClearTask() {
  // Callbacks of dropped files never run. Lists must stay, because RemoteVersion counts their
  // answers and asksForNews would otherwise remain set. With 4 ended and 1 list left, taskcount
  // becomes 5.
  const auto saves = [](const DownloadTask& task) { return !task.savePath.empty(); };
  std::erase_if(taskQueue, saves);  // the server's lists still come, for all who ask later
  std::erase_if(runnerList, [&](const auto& runner) { return saves(runner->task); });
  refused.clear();
  // The others will never end.
  taskcount = downloadcount + static_cast<int>(taskQueue.size() + runnerList.size());
}

}  // namespace skip
