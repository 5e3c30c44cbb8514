#include "resources/download/UpdateHelper.h"

#include "engine/core/Text.h"
#include "resources/download/ResManager.h"
#include "resources/download/VersionFileNames.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"
#include "shell/core/Reports.h"
#include "shell/doors/Resources.h"

namespace skip {

static const Registered<UpdateHelper> registered{"UpdateHelper"};

namespace {
constexpr double kLongestWait = 2.9;  // seconds, for all of it
constexpr double kForFiles = 0.3;     // once it is known which ones are new

void TellOfNewVersion() {
  const auto file = ResManager::Instance().Load(std::string(GameConst::RES_GROUP),
                                                std::string(VersionFileNames::AppVersionFileName));
  const std::string text = file ? std::string(file->begin(), file->end()) : "";
  const auto lines = Lines(text);
  const std::string newest(lines.empty() ? "" : lines.front());
  if (VersionFileNames::CheckIsNewVersion(std::string(GameConst::AppVersion), newest))
    GameLog::Info("This is version {0} of the game; {1} is out", GameConst::AppVersion, newest);
}
}  // namespace

void UpdateHelper::BeginUpdate(const ResourceUpdate& update, std::function<void()> finished) {
  // A late answer comes here, too: its files are fetched beside the game.
  ResManager::Instance().BeginInit(update, [this] { OnInit(); });
  Run(WaitForUpdate(std::move(finished)));
}

void UpdateHelper::OnInit() {
  Reports::Event(AnalyticsEventId::qv_BeginInie);
  ResManager& files = ResManager::Instance();
  // The songs' own files come when they are played; only those that the player
  // has already are kept up to date.
  for (const auto group : {GameConst::RES_GROUP, GameConst::RES_GROUP1})
    for (const ResFileEntry* entry : files.GetNeedDownloadRes(std::string(group)))
      if (group == GameConst::RES_GROUP || entry->state != ResState::UseRemote)
        files.DownloadFile(entry->group, entry->name, [] {});
  Reports::Event(AnalyticsEventId::qv_WaitFor);
  files.WaitForTaskFinish([this] {
    upToDate = true;
    TellOfNewVersion();
  });
  initialised = true;
  Reports::Event(AnalyticsEventId::qv_while);
}

Sequence UpdateHelper::WaitForUpdate(std::function<void()> finished) {
  const double begun = engine().clock.RealNow();
  const auto passed = [begun] { return engine().clock.RealNow() - begun; };
  co_await Until{[this, passed] { return initialised || passed() >= kLongestWait; }};
  Reports::Event(AnalyticsEventId::qv_waitTimer);
  const double end = std::min(passed() + kForFiles, kLongestWait);
  co_await Until{[this, passed, end] { return upToDate || passed() >= end; }};
  Reports::Event(AnalyticsEventId::qv_DownLoadFinish);
  finished();
}

void UpdateHelper::OnFrame() { ResManager::Instance().Update(); }

}  // namespace skip
