#include "PlayedGame.h"
#include "engine/core/Messages.h"
#include "engine/core/Random.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "shell/core/Window.h"
#include "shell/doors/Screens.h"

namespace skip {
namespace {

class MainUIWnd;

// Somebody touches whatever the screens of a song offer, at any moment: one
// button or two at once, also while something fades, and looks away in between.
class AnyButtonTest : public PlayedGame, public testing::WithParamInterface<int> {
 protected:
  AnyButtonTest() : PlayedGame(static_cast<std::uint64_t>(GetParam())), chance(GetParam()) {}

  void Frame() override {
    PlayedGame::Frame();
    const GameScene* song = GameScene::Instance();
    const bool covered = GameFlow::Exist<PauseWnd>() || GameFlow::Exist<ReviveWnd>() ||
                         GameFlow::Exist<PrepareWnd>() || GameFlow::Exist<SettlementWndNew>();
    if (song && song->IsPlaying() && covered) ++playedUnderWindow;
    const bool result = GameFlow::Exist<SettlementWndNew>();
    if (result && !resultStood) ++results;
    resultStood = result;
    const int runs = gameState().SettlementTimes;
    if (std::exchange(settled, runs) != runs) rewards = 0;
    const int purse = gameState().mAccount ? gameState().mAccount->Gem.Get() : 0;
    if (std::exchange(gems, purse) < purse) mostRewards = std::max(mostRewards, ++rewards);
  }

  void TouchSomething() {
    std::vector<std::string> controls;
    for (const UiControl& control : engine().ui->Controls())
      if (control.name != "share" && engine().ui->FindTouchPlace(control.name).found)
        controls.push_back(control.name);
    if (controls.empty()) return;
    const auto any = [&] { return controls[chance.Below(static_cast<int>(controls.size()))]; };
    TapAll(chance.Chance(0.3f) ? std::vector{any(), any()} : std::vector{any()});
  }

  // On any of its three pages, or most of the time would pass there.
  static bool IsAtHome() {
    const std::string page = screens().ActiveWindowName();
    return !GameScene::Instance() &&
           (page == "MainUIWnd" || page == "ShopWnd" || page == "SettingsWnd");
  }

  Random chance;
  int playedUnderWindow = 0, results = 0, settled = 0;
  int gems = 0, rewards = 0, mostRewards = 0;
  bool resultStood = false;
};

TEST_P(AnyButtonTest, KeepsWhatEachRunWasWorthOnceAndNoSongPlaysUnderAWindow) {
  using Steering = DriveProbe::Steering;
  int runs = 0;
  engine().messages->Listen(MessageNames::LevelStart, GameFlow::notes(), [&] { ++runs; });
  Until("lake");
  for (int step = 0; step < 450 && !HasFailure(); ++step) {
    steers = chance.Chance(0.6f) ? Steering::Land : Steering::Miss;
    Play(chance.Between(0.0f, 1.6f));
    if (chance.Chance(0.05f)) {
      engine().SetPaused(true);
      engine().SetPaused(false);
    }
    TouchSomething();
    if (IsAtHome()) GameFlow::LoadScene(SceneNames::Song);
  }
  GameFlow::LoadScene(SceneNames::Home);  // in the middle of one, perhaps
  Play(0.1);
  EXPECT_EQ(playedUnderWindow, 0);
  EXPECT_EQ(gameState().SettlementTimes, runs);
  EXPECT_GT(results, 3);      // it has come that far, whatever buttons there are
  EXPECT_LE(mostRewards, 2);  // of the run, and for a card
  EXPECT_THAT(errors, testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Seeds, AnyButtonTest, testing::Range(1, 4));

}  // namespace
}  // namespace skip
