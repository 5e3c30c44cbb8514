// What the buttons of a result do.

#include "data/state/GameState.h"
#include "engine/core/Messages.h"
#include "engine/ui/Groups.h"
#include "engine/ui/UiTweens.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "hub/Popups.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "ui/flights/TrackMoverManager.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/UISongItem.h"
#include "ui/result/NextSongs.h"
#include "ui/result/SettlementWndNew.h"
#include "ui/text/Amount.h"

namespace skip {

// Handles the taps on the result page and the ways off it. Handlers that interrupt the stars and
// points end the reveal through FinishReveal, so the result is counted before the player goes on.
// Then they report and lead to the next song, a replay or home. The flag revealOver is shared with
// the reveal, while tripled keeps the reward from being asked for twice.
class MainUIWnd;

using enum AnalyticsEventId;

// What it has won flies over no other screen.
void SettlementWndNew::OnClose() { TrackMoverManager::Instance().ClearAllTrackMover(); }

// FinishReveal also runs CountFinish, so a player who leaves early still has this result counted.
void SettlementWndNew::Leave() {
  gameState().IsFirstSong = false;
  if (!revealOver) FinishReveal();
}

void SettlementWndNew::OnClickNextLevel() {
  // There is no next song when the catalogue is empty.
  if (!nextSong) return;
  const bool open = nextSong->IsOpen();
  AnalyticDataHelper::Track("result_next", {{"song", open ? "open" : "closed"}});
  if (open) {
    Leave();
    return EnterSong(nextSong);
  }
  // A house card opens it. Whoever does not want that stays here.
  if (!revealOver) FinishReveal();
  // A second tap finds the card made by the first and only gives it the song again.
  Object& holder = Need("nextCard");
  UISongItem* card = holder.GetBelow<UISongItem>(true);
  if (!card) card = &UIWidget::Create<UISongItemAD>(&holder);
  card->SetData(nextSong);
  card->OnClickAdEnter();
}

// Somebody else leads on, but never into a quiet pause that nobody has asked for. What comes
// next may have changed meanwhile.
void SettlementWndNew::FirstGoNext() {
  if (!Visible()) return;
  nextSong = NextSongs::GetNextSongData(*outcome.song);
  // A closed song is left alone here, as OnClickNextLevel would ask for its card.
  if (nextSong && nextSong->IsOpen()) OnClickNextLevel();
}

void SettlementWndNew::OnClickReplay(int mode) {
  // The percentage is read while PlayStats still describes the ended run. ShowRoad(true) turns the
  // camera back on that LeaveRoad switched off, and the message that starts the run again goes out
  // last.
  Leave();
  AnalyticHelper::QVSongEvent(btn_result_replay, outcome.song->SongId,
                              {{"progress", SongOutcome::PercentPlayed()}});
  AnalyticDataHelper::Track("result_replay", {{"song", outcome.song->SongId}});
  Close();
  ShowRoad(true);
  gameState().ForgetRevives();
  engine().messages->Send(MessageNames::LevelRePlay, mode);
}

// On the way home something may still belong to the first song; home itself ends it.
void SettlementWndNew::OnClickHome() {
  if (!revealOver) FinishReveal();
  AnalyticHelper::QVFireEvent(btn_result_back);
  const auto offer = [] { return engine().messages->Ask(MessageNames::ResultLeaving); };
  // Home opens at once only if no popup was let through.
  if (!GameFlow::LetOnePopUp(offer)) GoHome();
}

void SettlementWndNew::GoHome() { GameFlow::OpenWnd<MainUIWnd>(); }

void SettlementWndNew::OnClickSeeMore() {
  AnalyticDataHelper::Track("result_see_more");
  gameTuning().currentTab = -1;  // from the first one, whichever tab led to this song
  OnClickHome();
}

void SettlementWndNew::OnClickFavorite() {
  // While the reveal runs, a tap only ends it and leaves the heart as it was.
  if (!revealOver) return FinishReveal();
  outcome.song->Fevorite() = outcome.song->Fevorite() < 1 ? 1 : 0;
  outcome.song->CollectTime() = Now();
  engine().messages->Send(MessageNames::FavoriteDisplay, outcome.song->Name);
  ShowFavorite();
  AnalyticHelper::QVSongEvent(btn_result_favorite, outcome.song->SongId,
                              {{"progress", SongOutcome::PercentPlayed()}});
}

void SettlementWndNew::OnClickTripleReward() {
  // The exchange sets the flag and returns its old value, so further taps do nothing until a
  // refusal clears it. After a reward it stays set.
  if (std::exchange(tripled, true)) return;
  if (!revealOver) FinishReveal();
  AnalyticHelper::QVFireEvent(btn_triple_reward);
  const auto refused = [self = Ref(this)] {
    if (self) self->tripled = false;
  };
  GameFlow::ShowRewardAd(RewardAdType::DoubleReward, refused, this, "triple_gems");
}

void SettlementWndNew::LetTripleGo() {
  // Taps are shut off before the fade. The button must be hidden before ShowAdvice, which looks at
  // whether it is still active.
  Need("triple").Ensure<RayCaster>().SetEnabled(false);
  FadeTo(Need("triple").Ensure<AlphaGroup>(), 0, 0.3f).OnComplete([this] {
    SetShown("triple", false);
    ShowAdvice();
  });
}

void SettlementWndNew::OnAdRewarded() {
  // Payment comes before the check for the window, so the gems are kept even if the page has gone.
  // With both rates at 1, 3 gems found and 100 earned, the counter goes from 103 to 112.
  SongOutcome::PayTripleReward();
  for (const AnalyticsEventId event : {btn_triple_reward_success, AD, ADV_btn})
    AnalyticHelper::QVFireEvent(event, {{"place", "triple_gems"}});
  AnalyticHelper::QVSongEvent(btn_result_triple, outcome.song->SongId,
                              {{"progress", SongOutcome::PercentPlayed()},
                               {"accuracy", static_cast<int>(PlayStats::Instance().Accuracy * 100)},
                               {"gems", SongOutcome::TripleReward()}});
  if (!WndObject()) return;
  SetText("gems", AmountText(outcome.gems + SongOutcome::TripleReward()));
  const auto landed = [self = Ref(this)] {
    if (self && self->WndObject()) self->LetTripleGo();
    GameFlow::NotifyResourcesChanged();
  };
  TrackMoverManager::Instance().CreateDiamondOrReviveCoinTrackMover(
      TrackMoverManager::kGems, 8, Need("triple").Position(), landed);
}

}  // namespace skip
