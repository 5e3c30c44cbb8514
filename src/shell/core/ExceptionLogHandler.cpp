/*
 * Writes errors to a text file for each day. OnStarted thins out the files, writes down the faults
 * that the preferences have found and then listens to the log, until OnDestroyed ends that.
 */
#include "shell/core/ExceptionLogHandler.h"

#include <filesystem>
#include <fstream>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "shell/util/DateTime.h"

namespace skip {

static const Registered<ExceptionLogHandler> registered{
    "ExceptionLogHandler",
    {Field("IsHandler", &ExceptionLogHandler::IsHandler),
     Field("IsQuitWhenException", &ExceptionLogHandler::IsQuitWhenException)}};

namespace {
constexpr const char* kFolder = "errors";
constexpr std::size_t kDays = 7;  // on which something went wrong
}  // namespace

void ExceptionLogHandler::OnStarted() {
  object().SurviveSceneLoads();
  if (!IsHandler) return;
  auto days = engine().files->List(kFolder);
  // Takes names from the front of the list until kDays are left: of 9 files the first two go. A
  // file begun today may then come on top.
  for (; days.size() > kDays; days.erase(days.begin()))
    engine().files->Remove(kFolder + ("/" + days.front()));
  for (const std::string& fault : engine().preferences->FaultsFound()) WriteErrorLog(fault);
  listener = Log::Listen([this](LogKind kind, std::string_view text) {
    if (kind != LogKind::Error) return;
    WriteErrorLog(text);
    if (IsQuitWhenException) engine().Quit();
  });
}

void ExceptionLogHandler::WriteErrorLog(std::string_view message) {
  if (engine().files->Folder().empty()) return;
  // Appended, not rewritten: a disk that is full loses this line and no other.
  const std::filesystem::path folder = engine().files->Folder() + "/" + kFolder;
  // With an error code this does not throw, and a folder that exists is no error. A failed write
  // stays silent, too: an error logged from here would come back through the listener.
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  // The stream is a temporary, so the file is closed at the end of the statement, before the
  // listener may quit the game.
  std::ofstream(folder / (ShortDateText(Now()) + ".txt"), std::ios::app)
      << DateTimeText(Now()) << ' ' << message << '\n';
}

}  // namespace skip
