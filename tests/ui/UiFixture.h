/*
 * Runs the game's own screens inside a test, with time that moves only when the test asks for
 * frames. The constructor starts an engine on a temporary data folder, fills tables and game
 * state, sets the language and builds the UI root, in that order, and the destructor undoes it.
 * Tests then push touches through Drag and Tap, let time pass with Frames or Wait, and look at the
 * screen or at `errors`.
 */
#pragma once

#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/AllTables.h"
#include "engine/TemporaryFolder.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/core/Prototype.h"
#include "engine/host/Host.h"
#include "engine/host/TestDevice.h"
#include "engine/ui/UiSystem.h"
#include "shell/core/GameLog.h"
#include "shell/doors/Resources.h"
#include "ui/text/LanguageManager.h"
#include "ui/windows/UIRoot.h"

namespace skip {

// The screens of the real game in a window of 540 × 960, without picture and
// sound. What goes wrong inside a handler ends in `errors`.
class UiTest : public testing::Test {
 protected:
  UiTest() {
    // Listens before the engine exists, so that errors during its start are collected too.
    listener = Log::Listen([this](LogKind kind, std::string_view text) {
      if (kind == LogKind::Error) errors.emplace_back(text);
    });
    EngineSetup setup;
    setup.packageFolder = Host::PackageFolder();
    setup.dataFolder = data.path;
    setup.virtualTime = true;
    setup.device = std::make_shared<TestDevice>();  // it speaks English wherever the test runs
    game = std::make_unique<Engine>(setup);
    GameLog::SetDebugLevel(static_cast<int>(EDebugLevel::Error));
    CreateAllConfigTables();
    gameState().InitAllData();
    LanguageManager::Instance().InitLanguage();
    engine().templates->Load("UIRoot")->Instantiate();
    UIRoot::Instance()->CreateCommonComponent();
    Frames(1);
  }
  ~UiTest() override {
    // The engine goes first, while its messages can still be heard. Then the listener must be
    // forgotten, as it holds `this`.
    game.reset();
    Log::Forget(listener);
    Door<Resources>::Put(before);
  }

  void Frames(int count, double elapsed = 1.0 / 60) {
    for (int i = 0; i < count; ++i) game->Frame(elapsed);
  }
  // Adding a half rounds to the nearest frame: 0.7 s is 42 frames even if the product falls a hair
  // short of 42.
  void Wait(double seconds) { Frames(static_cast<int>(seconds * 60 + 0.5)); }

  static void Author(const std::string& path, const std::string& json) {
    engine().templates->Put(path, Prototype::Read(json, path));
  }
  // Empty when a finger would reach the control, else the reason why not.
  static std::string Unreachable(std::string_view control) {
    const TouchPlace place = engine().ui->FindTouchPlace(control);
    return place.found ? "" : place.reason;
  }
  // The last move lands exactly on `to`. With the press and the release a drag takes `frames` + 2
  // frames, 12 by default.
  void Drag(const Vec2& from, const Vec2& to, int frames = 10) {
    Push(InputEvent::Kind::Down, from);
    for (int i = 1; i <= frames; ++i)
      Push(InputEvent::Kind::Move, from + (to - from) * (static_cast<float>(i) / frames));
    Push(InputEvent::Kind::Up, to);
  }
  void Tap(std::string_view control) {
    const TouchPlace place = engine().ui->FindTouchPlace(control);
    // ASSERT leaves this method only. The test itself goes on after a control that was not found.
    ASSERT_TRUE(place.found) << control << ": " << place.reason;
    Push(InputEvent::Kind::Down, place.position);
    Push(InputEvent::Kind::Up, place.position);
  }

  // Declared before `game`, so that the folder outlives the engine that writes into it.
  TemporaryFolder data;
  std::vector<std::string> errors;
  std::unique_ptr<Engine> game;

 private:
  // A frame follows each event, so a press and its release never fall into the same one.
  void Push(InputEvent::Kind kind, const Vec2& place) {
    engine().input->Push({kind, 0, place, {}});
    Frames(1);
  }
  int listener = 0;
  // Member initialisers run before the constructor's body, so the maker is already taken out when
  // the engine starts. Put hands back the former one, which the destructor restores.
  Door<Resources>::Maker before = Door<Resources>::Put(nullptr);
};

}  // namespace skip
