// How a result comes to light. Nothing here decides anything: all of it has
// been saved before, and a tap skips to the end.

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/render/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Text.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "hub/Popups.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "shell/GameConst.h"
#include "shell/MessageNames.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/result/SettlementWndNew.h"
#include "ui/text/Amount.h"

namespace skip {

namespace {
constexpr float kScoreRun = 0.9f;   // seconds
constexpr int kGemsInFlight = 4;    // however many were won
constexpr float kToRead = 2;        // seconds for a result, and for a line of news
constexpr float kLevelNews = 4.5f;  // as authored
}  // namespace

void SettlementWndNew::ShowScore(float points) { SetText("score", AmountText(RoundToInt(points))); }

void SettlementWndNew::ShowResultTexts() {
  if (!Visible()) return;  // the player has gone on
  engine().messages->Send(MessageNames::ShowExpText);
  if (revealOver) return;  // a tap was faster
  scoreRun = Animate(
      Host(), [] { return 0.0f; }, [this](float points) { ShowScore(points); },
      static_cast<float>(outcome.score), kScoreRun);
  starSequence = Run(PlayStarSequence());
}

Sequence SettlementWndNew::PlayStarSequence() {
  co_await NextFrame{};
  if (outcome.stars == 0) GameFlow::PlaySound(GameConst::Sound_SettlementWhenFailed);
  co_await ActivateNewStars();

  if (outcome.isNewBest) GameFlow::PlaySound(GameConst::Sound_HighestScore);
  if (outcome.stars == 3) {
    Need<ParticleSystem>("cheer").Play();
    GameFlow::PlaySound("cheer");
  }
  co_await Seconds{0.2f};

  const auto landed = [self = Ref(this)] {
    if (self && self->WndObject()) self->CountFinish();
  };
  if (PlayStats::Instance().DiamondGainCount > 0)
    TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(
        TrackMoverManager::kGems, kGemsInFlight, Need("gems").Position(), landed);
  else
    landed();
}

Sequence SettlementWndNew::ActivateNewStars() {
  co_await Seconds{0.1f};
  for (int i = 0; i < outcome.stars; ++i) {
    Animator& star = Need<Animator>("star" + std::to_string(i));
    if (star.IsIn("lit")) continue;
    star.Play("activate");
    GameFlow::PlaySound(GameConst::Sound_StarActive);
    co_await Seconds{0.3f};
  }
}

void SettlementWndNew::FinishReveal() {
  starSequence.Stop();
  scoreRun.Kill();
  ShowScore(static_cast<float>(outcome.score));
  for (int i = 0; i < outcome.stars; ++i) Need<Animator>("star" + std::to_string(i)).Play("lit");
  TrackMoverManager::Instance().ClearAllTrackMover();
  CountFinish();
}

void SettlementWndNew::CountFinish() {
  revealOver = true;
  GameFlow::NotifyResourcesChanged();  // the purse counts up
  if (std::exchange(finishCounted, true)) return;
  if (outcome.newLevel > 0) TellLevel();
  const auto offer = [] { return engine().messages->Ask(MessageNames::ResultStands); };
  WhenInFront([offer] { GameFlow::LetOnePopUp(offer); },
              kToRead + (outcome.newLevel > 0 ? kLevelNews : 0));
  gameState().SettlementOccurCount += 1;
  AnalyticDataHelper::SetUserProperty("results", gameState().SettlementOccurCount.Get());
}

// Whoever goes into a quiet pause meanwhile reads it afterwards.
void SettlementWndNew::TellLevel() {
  WhenInFront([this] {
    Need<Animator>("block").Play("levelUp");
    In(kToRead, [this] {
      if (!InFront()) TellLevel();
    });
  });
}

}  // namespace skip
