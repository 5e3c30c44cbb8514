/*
 * Runs the offer after a fall, from the first display to the one way out that is taken. OnCreate
 * fills the window and starts CountDown; a button or the end of the time then leads to Revive,
 * PlayNextSong, Replay or the result. Asking for a reward card stops the countdown and sets
 * mAdRequested, which makes the buttons do nothing until the card is refused or rewarded. Each way
 * out closes the window before it tells the song or loads a scene.
 */
#include "ui/ingame/ReviveWnd.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "engine/core/Log.h"
#include "engine/render/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gameplay/ball/BallCtrl.h"
#include "gameplay/song/GameScene.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "hub/SongFlow.h"
#include "shell/FixedKeys.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"
#include "shell/util/TransformUtil.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/ingame/InGameWnd.h"
#include "ui/ingame/ReviveFocusOnHelper.h"
#include "ui/ingame/ReviveReports.h"
#include "ui/text/Amount.h"

namespace skip {

class SettlementWndNew;

static const RegisteredWindow<ReviveWnd> registered{"ReviveWnd"};

namespace {
constexpr int kRevive = 1, kNextSong = 2;  // what a house card is for
}  // namespace

// --- opening

void ReviveWnd::OnCreate() {
  // The last note may have ended the song in the moment of the fall.
  if (GameFlow::Exist<SettlementWndNew>()) return Close();
  WinStyle = WindowStyle::BackgroundBlur;
  if (auto* display = InGameWnd::GetWindow()) display->HideProgressBar(false);
  ReviveReports::Opened();
  ShowRun();
  ShowWaysOut();
  HoldTouches();
  mCountDownRoutine = Run(CountDown());
}

void ReviveWnd::OnClose() {
  if (auto* display = InGameWnd::GetWindow()) display->HideProgressBar(true);
}

void ReviveWnd::ShowRun() {
  const PlayStats& stats = PlayStats::Instance();
  const int best = gameState().playSong->BestScore(stats.way);
  SetText("score", AmountText(stats.Score));
  // A score that only equals the best one still counts as the old best.
  SetWords("bestScore", stats.Score > best ? TextKeys::NewBest : TextKeys::BestScore,
           AmountText(best));
  const float way = stats.RoadProgress();
  Need<Slider>("processBar").SetValue(way);
  // Cut off, not rounded, so 0.999 of the way still reads as 99 and only a finished road as 100.
  SetText("progress", PercentText(static_cast<int>(way * 100)));
}

void ReviveWnd::ShowWaysOut() {
  OnClick("nextSong", [this] { OnClickNextSong(); });
  OnClick("noThanks", [this] { OnClickNoThanks(); });

  // Set before ShowPrices runs, because NextIsFree asks this song whether it is open.
  mNextSong = GameFlow::GetNextMusic(gameState().playSong);
  if (!mNextSong) mNextSong = SongTable::Instance().GetFirstSong();
  // Who falls for the first time is told what goes on, and not yet sent back to the start.
  // One test group never is.
  const GameState& state = gameState();
  // Decided before ShowPrices, since ShowWaysOn offers the retry only where this part is hidden,
  // and before EnterReviveCount is raised, since the first fall is known by its 0.
  SetShown("firstRevive", (state.IsNewUser == 0 && state.EnterReviveCount == 0) ||
                              state.OtherChannel == TestGroups::Onward);
  ShowPrices();
  // From here on the first offer counts as 1, which is the value EndsInSong looks for when the
  // time is up.
  gameState().EnterReviveCount += 1;
}

// What the player has already comes first: a coin brings the pebble back at once.
void ReviveWnd::ShowWaysOn() {
  const int coins = gameState().mAccount->ResCoin;
  // Whoever goes on for free is shown the other way even with coins in hand, so none is spent
  // needlessly.
  const bool byCoin = coins > 0 && !IsFree();
  SetShown("onByCoin", byCoin);
  SetShown("onByPause", !byCoin);
  // The first one answers to the names that both of them have.
  Need(byCoin ? "onByCoin" : "onByPause").SetAsFirstSibling();
  OnClick("continue", [this] { OnClickContinue(); });
  OnClick("retry", [this] { OnClickRetry(); });
  SetShown("retry", !Need("firstRevive").ActiveSelf());
  if (!byCoin) return;
  OnClick("reviveCoin", [this] { OnClickReviveCoin(); });
  SetText("coins", "×" + AmountText(coins));
}

void ReviveWnd::ShowPrices() {
  ShowWaysOn();
  // What a quiet pause pays for is not offered where there are none.
  const bool pauses = adverts().AreOffered();
  SetShown("cardHint", pauses && !IsFree());
  // Going on for free needs no pause, so the button stays for those players even where no pauses
  // are offered.
  SetShown("continue", pauses || IsFree());
  SetShown("mNextSongAdIcon", !NextIsFree());
  SetShown("nextSong", pauses || NextIsFree());
  if (pauses || NextIsFree()) return;
  TransformUtil::SetAnchoredPosX(Need("noThanks").EnsureRect(), 0);  // alone, so in the middle
}

// --- the five seconds

Sequence ReviveWnd::CountDown() {
  ShowTime(*this, mTimeLeft, kOffer);
  while (mTimeLeft > 0) {
    co_await NextFrame{};
    // While the game is out of focus the sequence stays at this line, and no time is taken off
    // until it returns.
    co_await WndObject()->Ensure<ReviveFocusOnHelper>().TryFocusOn();
    mTimeLeft -= engine().clock.FrameTime();
    ShowTime(*this, mTimeLeft, kOffer);
  }
  // Leaves the final 0 on the screen for a frame before the window closes.
  co_await NextFrame{};
  EndsInSong() ? Revive() : OnClickNoThanks();
}

void ReviveWnd::ShowTime(const Window& offer, float left, float seconds) {
  Guarded(offer.PrefabName(), [&] {
    // Set on each call, before the early return below, so the ring shrinks smoothly while number,
    // tick and sound change once a second.
    if (offer.Control("timeLeft")) offer.Need<Image>("timeLeft").SetFillAmount(left / seconds);
    // Rounded up, so 4.2 seconds left read as 5 and the 0 appears only at the very end. A long
    // last frame may lead to -1.3, which is held at 0.
    const std::string second = std::to_string(std::max(CeilToInt(left), 0));
    // The shown text itself serves as the memory of the last second, so no field is needed for it.
    if (offer.Need<Text>("seconds").GetText() == second) return;
    offer.SetText("seconds", second);
    offer.Need<Animator>("tick").Play("spread");
    GameFlow::PlaySound(GameConst::Sound_Count);
  });
}

// --- ways out

// The first song forgives, and some players have bought as many revives as they like.
bool ReviveWnd::IsFree() { return gameState().InTutorial() || gameState().hasInifRes == 1; }

bool ReviveWnd::EndsInSong() {
  // The second fall of the tutorial has a count of 2 and ends in the result like any other when
  // nobody chooses.
  return gameState().InTutorial() && gameState().EnterReviveCount == 1;
}

bool ReviveWnd::NextIsFree() const { return gameState().hasInifRes == 1 || mNextSong->IsOpen(); }

void ReviveWnd::OnClickContinue() {
  if (mAdRequested) return;
  if (IsFree()) return Revive();
  ReviveReports::PauseAskedToGoOn();
  RequestRewardAd(kRevive);
}

void ReviveWnd::RequestRewardAd(int reward) {
  // Both steps come before the request, so neither a second tap nor the end of the countdown can
  // close the offer while the card is open.
  mAdRequested = true;
  mCountDownRoutine.Stop();
  adRewardType = reward;
  // The answer may come after the window has gone, so it holds a reference it can test. The
  // countdown goes on from what was left: stopped at 3.2 seconds, it resumes at 3.2.
  const auto refused = [self = Ref(this)] {
    if (!self || !self->WndObject()) return;
    self->mAdRequested = false;
    self->mCountDownRoutine = self->Run(self->CountDown());
  };
  GameFlow::ShowRewardAd(RewardAdType::Continue, refused, this,
                         reward == kRevive ? "revive" : "next_song");
}

void ReviveWnd::OnAdRewarded() {
  if (!WndObject()) return;
  if (adRewardType == kNextSong) {
    // Opened before it is played, so NextIsFree will no longer ask a card for this song.
    mNextSong->SetIsUnLock(1);
    return PlayNextSong();
  }
  ReviveReports::WentOnByPause();
  Revive();
}

void ReviveWnd::OnClickReviveCoin() {
  if (mAdRequested) return;
  ReviveReports::CoinAsked();
  // If the coin cannot be paid the offer stays open and its countdown, which was not stopped, runs
  // on.
  if (!GameFlow::PayCost(CostType::ResCoin, 1)) return;
  ReviveReports::WentOnByCoin();
  // Has to come before Revive, which closes the window whose coin gives the flight its start.
  TrackMoverManager::Instance().ThrowCoin(Need("coins").Position(), &BallCtrl::Instance().object());
  Revive();
}

void ReviveWnd::Revive() {
  Close();
  engine().messages->Send(MessageNames::LevelRevive);
}

void ReviveWnd::OnClickNextSong() {
  if (mAdRequested) return;
  if (NextIsFree()) return PlayNextSong();
  ReviveReports::PauseAsked();
  RequestRewardAd(kNextSong);
}

void ReviveWnd::PlayNextSong() {
  Close();
  gameState().NeedTutorial = 0;  // whoever leaves the first song
  // The choice must stand before the scene loads, as StartSong takes its song from playSong.
  gameState().SetPlaySong(mNextSong);
  GameFlow::LoadScene(SceneNames::Song);
}

void ReviveWnd::OnClickRetry() {
  if (mAdRequested) return;
  Close();
  Replay();
}

// Closes nothing, as it is static and serves other offers too; the caller closes its own window
// first.
void ReviveWnd::Replay() {
  ReviveReports::Retried();
  gameState().ReplayTime -= 1;
  gameState().isRetry = true;
  engine().messages->Send(MessageNames::LevelRePlay, 0);
}

// CountDown ends here as well, so an offer that simply runs out is also reported as declined.
void ReviveWnd::OnClickNoThanks() {
  if (mAdRequested) return;
  Close();
  if (GameScene* song = GameScene::Instance()) song->ShowGameOver();
  ReviveReports::Declined();
}

}  // namespace skip
