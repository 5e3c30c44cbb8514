/*
 * Runs the game frame by frame in a TestHost without graphics and plays it by touch. Waiting,
 * tapping and falling all come down to Frame(), which asks the probes where the steering finger
 * belongs, pushes its touch and then advances the host. Tests change the course of a run through
 * steers, which counts from the next frame on, and find what the log called an error in errors.
 */
#pragma once

#include <gmock/gmock.h>

#include <optional>
#include <string>
#include <vector>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/core/Input.h"
#include "engine/core/Log.h"
#include "engine/host/DriveProbe.h"
#include "engine/host/TestHost.h"
#include "engine/ui/UiSystem.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "hub/StartGame.h"

namespace skip {

class GuideWnd;
class InGameWnd;
class PauseWnd;
class PrepareWnd;
class ReviveWnd;
class SettlementWndNew;

// The whole game from its start on, without a picture: a finger steers the
// pebble, others touch what a player could touch.
class PlayedGame : public testing::Test {
 protected:
  explicit PlayedGame(std::uint64_t seed = 1) : host(WithoutPicture(seed)) {
    // Listening begins before the game starts, so errors during its start are caught too.
    listener = Log::Listen([this](LogKind kind, std::string_view text) {
      if (kind == LogKind::Error) errors.emplace_back(text);
    });
    host.Start(StartGame);
  }
  // The listener holds this object's address and must be gone before the members are.
  ~PlayedGame() override { Log::Forget(listener); }

  void Play(double seconds) {
    // A part of a frame counts as a whole one: Play(0.01) is 0.6 of a frame and runs one.
    for (int frame = 0; frame < seconds * 60; ++frame) Frame();
  }
  bool Until(std::string_view control, double seconds = 20) {
    // Looks before each frame, so a control that is already within reach costs no time. Running
    // out of time marks the test as failed but does not stop it.
    for (int frame = 0; frame < seconds * 60; ++frame, Frame())
      if (engine().ui->FindTouchPlace(control).found) return true;
    ADD_FAILURE() << control << ": " << engine().ui->FindTouchPlace(control).reason;
    return false;
  }

  // All at once, each by a finger of its own.
  void TapAll(const std::vector<std::string>& controls) {
    std::vector<Vec2> places;
    // All places are found before the first touch, because a touch may change what is on the
    // screen. The assertion leaves only this method, not the calling test.
    for (const std::string& control : controls) {
      const TouchPlace place = engine().ui->FindTouchPlace(control);
      ASSERT_TRUE(place.found) << control << ": " << place.reason;
      places.push_back(place.position);
    }
    for (const auto kind : {InputEvent::Kind::Down, InputEvent::Kind::Up}) {
      for (std::size_t i = 0; i < places.size(); ++i)
        engine().input->Push({kind, kFirstFinger + static_cast<int>(i), places[i], {}});
      Frame();
    }
  }
  template <class... Names>
  void Tap(const Names&... controls) {
    TapAll({std::string(controls)...});
  }

  // Begins the first song and plays it for so long.
  void StartSong(double seconds) {
    if (Until("lake")) Tap("lake");
    Play(seconds);
  }
  void Fall() {
    // Steering returns to Land at the end, so that a revived pebble does not miss again at once.
    steers = DriveProbe::Steering::Miss;
    Until("continue");
    steers = DriveProbe::Steering::Land;
  }

  virtual void Frame() {
    std::optional<Vec2> place;
    for (DriveProbe* probe : DriveProbe::All())
      if (steers && !place) place = probe->SteerTo(*steers);
    using Kind = InputEvent::Kind;
    // A finger that was down and has no place any more is lifted once; after that nothing is sent.
    if (place || fingerDown)
      engine().input->Push({!place       ? Kind::Up
                            : fingerDown ? Kind::Move
                                         : Kind::Down,
                            0,
                            place.value_or(Vec2(0)),
                            {}});
    fingerDown = place.has_value();
    host.Frame();
  }

  // Empty means that no finger steers.
  std::optional<DriveProbe::Steering> steers = DriveProbe::Steering::Land;
  std::vector<std::string> errors;
  TestHost host;

 private:
  static TestHost::Options WithoutPicture(std::uint64_t seed) {
    TestHost::Options options;
    options.seed = seed;
    options.graphics = false;
    return options;
  }
  static constexpr int kFirstFinger = 1;  // 0 steers
  bool fingerDown = false;
  int listener = 0;
};

}  // namespace skip
