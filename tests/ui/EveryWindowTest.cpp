/*
 * Starts the game without graphics, with the guests switched on through a settings file, and opens
 * each window that has a template. A log listener gathers errors, which have to be none after
 * thirty frames of each window. The settings and the tutorial flag have to be in place before the
 * start.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "data/state/GameState.h"
#include "engine/TemporaryFolder.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/host/TestHost.h"
#include "hub/StartGame.h"
#include "shell/core/Window.h"
#include "shell/debug/Commands.h"
#include "ui/menu/MainUIWnd.h"

namespace skip {
namespace {

std::string AllGuests() {
  std::string names;
  for (const auto& guest :
       std::filesystem::directory_iterator(Host::PackageFolder() + "/templates/guests"))
    names += guest.path().filename().string() + " ";
  return names;
}

// The whole game at home, with all that sleeps awake.
TEST(EveryWindowTest, OpensWithoutItsCallerAndClosesAgain) {
  TemporaryFolder data;
  data.Write("settings.json", R"({"features": ")" + AllGuests() + "\"}");
  TestHost host({.data = data.path, .graphics = false});
  gameState().NeedTutorial = 0;
  host.Start(StartGame);
  for (int i = 0; i < 600 && !MainUIWnd::Exist(); ++i) host.Frame();
  ASSERT_TRUE(MainUIWnd::Exist());

  std::string errors;
  // Listening begins after the start, so errors of the start don't count against the first window.
  // The listener refers to the local string and has to be forgotten before that goes.
  const int listener = Log::Listen([&](LogKind kind, std::string_view text) {
    if (kind == LogKind::Error) errors += std::string(text) + "\n";
  });
  for (const WindowType* type : WindowType::All()) {
    if (!engine().templates->Exists("windows/" + type->Name())) continue;
    RegisteredCommand::Run("open " + type->Name());
    host.Frames(30);
    // exchange empties the string as it is read, so an error is charged to one window and not to
    // those after it.
    EXPECT_EQ(std::exchange(errors, {}), "") << type->Name();
    // A window may have closed itself within the thirty frames.
    if (type->Exist()) type->Instance().Close();
    host.Frames(2);
  }
  Log::Forget(listener);
}

}  // namespace
}  // namespace skip
