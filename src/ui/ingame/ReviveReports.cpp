/*
 * Turns the steps of a revive offer into analytics events and keeps the counters that belong to
 * them in GameState. Opened has to come first for each offer, because it clears yesterday's count
 * before the other functions judge by it. A screen calls one function when the player asks for
 * something and another when it has been granted, so both can be compared.
 */
#include "ui/ingame/ReviveReports.h"

#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "gameplay/song/PlayStats.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/core/GameUtil.h"
#include "shell/doors/Screens.h"

namespace skip::ReviveReports {

using enum AnalyticsEventId;

namespace {

constexpr int kExtraRevives = 2;  // today, from which on they are told apart

void Report(AnalyticsEventId event, ReportValues values = {}) {
  AnalyticHelper::QVFireEvent(event, std::move(values));
}
void ReportSong(AnalyticsEventId event) {
  AnalyticHelper::QVSongEvent(event, gameState().playSong->SongId,
                              {{"mode", static_cast<int>(ChosenMode())}});
}
// The progress goes out as a whole percentage, cut off and not rounded: 0.678 is reported as 67.
void ReportProgress(AnalyticsEventId event) {
  AnalyticHelper::QVSongEvent(
      event, gameState().playSong->SongId,
      {{"progress", static_cast<int>(PlayStats::Instance().GetGameProgress() * 100)}});
}
// True while exactly two revives by pause are counted for the day, and false again once a third
// has been added.
bool IsExtra() { return gameState().TodayReviveTimes == kExtraRevives; }

}  // namespace

void Opened() {
  GameState& state = gameState();
  // Done before IsExtra is asked, or two revives of the day before would mark today's first offer
  // as an extra one.
  if (GameUtil::IsNewerDay(Now(), state.LastReviveTime)) {
    state.LastReviveTime = Now();
    state.TodayReviveTimes = 0;
  }
  if (IsExtra()) Report(show_revive_extra);
  ReportProgress(show_ReviveWnd);
  if (ChosenMode() == SongMode::Hard) ReportProgress(show_revivewnd_hard);
  if (ChosenMode() == SongMode::Cups) ReportProgress(show_revivewnd_endless);
  if (state.InTutorial()) Report(show_revive_guide);
  if (state.IsFirstSong) Report(show_firstsong_revive);
  AnalyticDataHelper::Track("revive_offer", {{"window", screens().ActiveWindowName()}});
}

void PauseAsked() {
  ReportSong(btn_revive_adrevive);
  if (gameState().IsFirstSong) Report(btn_firstsong_adrevive);
}

void PauseAskedToGoOn() {
  if (ChosenMode() == SongMode::Cups) ReportSong(btn_revive_adrevive_endless);
  if (IsExtra()) Report(btn_revive_extra);
  // Kept apart because a pause for the next song is reported by PauseAsked alone, without the
  // events about going on.
  PauseAsked();
}

void WentOnByPause() {
  // Raised only after a granted pause, so the offer and the request before it are judged by the
  // same count. Revives by coin do not add to it.
  gameState().TodayReviveTimes += 1;
  if (gameState().InTutorial()) Report(gt_revivesuccess_guide);
  for (const AnalyticsEventId event : {REVIVE, AD, ADV_btn}) Report(event, {{"kind", "card"}});
  if (ChosenMode() == SongMode::Cups) ReportSong(btn_revive_adrevive_success_endless);
  ReportSong(btn_revive_adrevive_success);
  if (gameState().IsFirstSong) Report(btn_firstsong_adrevive_success);
}

void CoinAsked() {
  ReportSong(btn_revive_revivecoin);
  if (gameState().IsFirstSong) Report(btn_firstsong_revivecoin);
}

void WentOnByCoin() {
  Report(REVIVE, {{"kind", "coin"}});
  ReportProgress(btn_revive_revivecoin_success);
  if (gameState().IsFirstSong) Report(btn_firstsong_revivecoin_success);
}

void Retried() {
  // Raised before it is reported, so a first retry counted from 0 goes out as 1.
  gameState().ReviveRetryNum += 1;
  AnalyticDataHelper::Track("retry", {{"times", gameState().ReviveRetryNum.Get()}});
}

void Declined() { Report(btn_revive_back); }

}  // namespace skip::ReviveReports
