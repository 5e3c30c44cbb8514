/*
 * Works out what an ended run was worth, saves it and reports it. Settle clears the one outcome
 * that the engine owns, raises the play counters, then lets ComputeOutcome take grade, gems and
 * stars from PlayStats and write them to the song and the account. The order matters: the reports
 * read totals that the saving steps have just changed, and RunSettled is sent when all is stored.
 * Last returns that same outcome until the next run replaces it.
 */
#include "ui/result/SongOutcome.h"

#include <algorithm>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongWay.h"
#include "engine/core/Engine.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "services/analytics/AnalyticDataHelper.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"

namespace skip {

using enum AnalyticsEventId;

namespace {

// A run that ends before the place of the first star brings its part of the gems.
constexpr float kFirstStar = 0.3f;

// The lowest grade is 1, so even a very short run has a hundred to take its share of.
int GradeOf(float played) { return played >= 0.91f ? 3 : played >= 0.8f ? 2 : 1; }

// A hundred for each grade. They pay for the song, so a cup run that falls in its second round
// has earned as much as whoever has played it once.
int GemsFor(float played) {
  // Half way to the first star, at 0.15, the share is 0.5 and grade 1 brings 50. From 0.3 on the
  // share stays 1, so 0.85 brings the full 200 of grade 2.
  const float share = std::min(played / kFirstStar, 1.0f);
  return static_cast<int>(static_cast<float>(GradeOf(played) * 100) * share);
}

// Milestones are reported once: each raises the mark that the next has to pass.
void CountStars(int stars) {
  // Stars of repeated runs count here too. Going from 4 to 7 reports the milestone of 5 and sets
  // the mark to 5, so reaching 8 reports nothing.
  PlayerAccount& account = *gameState().mAccount;
  account.newTotalStar += stars;
  constexpr std::pair<int, AnalyticsEventId> kMilestones[] = {
      {5, star_5},   {10, star_10}, {15, star_15}, {20, star_20},
      {30, star_30}, {40, star_40}, {50, star_50}};
  for (const auto& [total, event] : kMilestones)
    if (account.newTotalStar >= total && account.UpstarLevel < total) {
      AnalyticHelper::QVFireEvent(event, {}, true, true);
      account.UpstarLevel = total;
    }
}

// Runs before the outcome is computed, so Report sees ShowSettlement at 1 for the very first
// result.
void CountResult() {
  GameState& state = gameState();
  PlayerAccount& account = *state.mAccount;
  state.ShowSettlementWndCount += 1;
  state.SettlementTimes += 1;
  state.ShowAdvEnterGame = false;
  ++state.PlayCount, ++state.TotalPlayCount, ++state.PlayCountForAd;
  account.ShowSettlement += 1;
  account.GoBoundsNum += 1;
  AnalyticHelper::QVMilestone(account.ShowSettlement, {{3, show_settlement_3},
                                                       {6, show_settlement_6},
                                                       {11, show_settlement_11},
                                                       {15, show_settlement_15},
                                                       {20, show_settlement_20}});
}

}  // namespace

const SongOutcome& SongOutcome::Last() { return engine().Own<SongOutcome>(); }

const SongOutcome& SongOutcome::Settle(const SongRef& song) {
  SongOutcome& outcome = engine().Own<SongOutcome>();
  // Starting from a fresh outcome keeps a new level or new stars of the last run from showing up
  // again.
  outcome = {.song = song};
  CountResult();
  outcome.ComputeOutcome();
  engine().messages->Send(MessageNames::RunSettled, outcome.stars);
  return outcome;
}

void SongOutcome::ComputeOutcome() {
  const PlayStats& run = PlayStats::Instance();
  // The mode is kept apart from the song, because KeepStars may set the song back to normal while
  // grade, reports and page still need the mode that was played.
  mode = song->IsHard();
  score = run.Score;
  stars = std::min(run.StarCount, 3);
  ComputeGrade();

  // A run without a single landing earns nothing for its distance, but gems picked up still count.
  const bool landed = run.PrefectCount + run.GoodCount > 0;
  const int earned = landed ? GemsFor(run.GameProgress) : 0;
  const float reward = gameTuning().AddGoldGetRate * gameState().hasGetDiamonds *
                       static_cast<float>(run.DiamondGainCount + earned);
  gems = static_cast<int>(reward);
  // A fraction above 0.01 is rounded up, so 151.5 pays 152. A smaller one is taken for float
  // error, so 150.004 pays 150.
  if (reward - static_cast<float>(gems) > 0.01f) gems = CeilToInt(reward);

  gameState().dirtySongs.push_back(song->SongId);
  if (stars == 3) gameState().DayAchieveThreeStarCount += 1;
  CountStars(stars);
  KeepScore();
  KeepStars();
  KeepGems();
  Report();
}

void SongOutcome::ComputeGrade() {
  const PlayStats& run = PlayStats::Instance();
  // The cups lie on a road that leads through the song twice.
  grade = GradeOf(mode == SongMode::Cups ? run.RoadProgress() : run.GameProgress);
  // The best grade is kept for each way separately, and a lower one does not replace it.
  if (Saved<int> best = song->SongGrade(run.way); best < grade) best = grade;
}

void SongOutcome::KeepScore() {
  const std::string& way = PlayStats::Instance().way;
  SongWay::Last(*song) = way;
  Saved<int> kept = song->BestScore(way);
  // Equalling the old best is not a new best. Afterwards best holds the higher of the two, and
  // only the way with an empty name goes to the leaderboard.
  isNewBest = kept < score;
  if (isNewBest) kept = score;
  best = kept;
  if (isNewBest && way.empty()) GameFlow::ReportScore(song->LeaderBoardId, score);
}

void SongOutcome::KeepStars() {
  PlayerAccount& account = *gameState().mAccount;
  // The level is noted before any stars are added, so that the comparison further down can tell
  // whether they raised it.
  const int level = account.Level;
  // Writes the stored best only when it is beaten, but sets mostStars either way. The result tells
  // whether it was beaten.
  const auto raise = [this](Saved<int>&& best) {
    const bool better = stars > best;
    if (better) best = stars;
    mostStars = best;
    return better;
  };
  if (mode == SongMode::Normal) {
    // This must be taken before raise changes the stored stars. A song with 2 stars gives 1 for a
    // run with 3, and -1 for a run with 1, which is not added to NewStar.
    newStars = stars - song->StarsWon();
    // What is won on a free day is stored apart from the song's own stars.
    raise(song->Access() == SongAccess::FreeToday ? song->FreeStars() : song->StarNum());
    account.TotalStar += stars;
    if (newStars > 0) account.NewStar += newStars;
  } else if (mode == SongMode::Cups) {
    raise(song->CupNum());
    account.TotalStar += stars;
  } else {
    // A song that is not owned falls back to normal mode when the run brought no more crowns than
    // before.
    if (!raise(song->CrownNum()) && song->Access() != SongAccess::Owned)
      song->IsHard() = SongMode::Normal;
    account.TotalCrown += stars;
  }
  if (account.Level > level) newLevel = account.Level;
  // By the level that these stars may just have brought.
  const auto& rates = account.expData;
  // Without a table of rates the stars bring no experience. Cups count at the rate of crowns.
  const float each = !rates ? 0 : mode == SongMode::Normal ? rates->StarToExp : rates->CrownToExp;
  account.AddExp = each * static_cast<float>(stars);
}

void SongOutcome::KeepGems() const {
  PlayerAccount& account = *gameState().mAccount;
  account.EarnGems(gems);
  // The song's record of gems rises up to its Reward and no further: with a Reward of 300, a run
  // of 350 stores 300.
  if (gems >= song->GemNum()) song->GemNum() = std::min(gems, song->Reward);
}

void SongOutcome::Report() const {
  const PlayerAccount& account = *gameState().mAccount;
  const ReportValues run{{"new", gameState().IsNewUser == 0},
                         {"scene", song->Scene},
                         {"progress", PercentPlayed()},
                         {"stars", stars},
                         {"total", account.TotalStar.Get()}};
  AnalyticHelper::QVSongEvent(show_SettlementWnd, song->SongId, run, true);
  if (song->SongId < 0)
    AnalyticHelper::QVSongEvent(show_settlement_Custom_song, song->SongId, run, true);
  AnalyticHelper::QVSongEvent(show_settlementwnd_new, song->SongId, run);
  if (account.ShowSettlement == 1)
    AnalyticHelper::QVSongEvent(show_settlementwnd_first_new, song->SongId, run);
  if (mode == SongMode::Hard) {
    ReportValues hard = run;
    hard.emplace_back("crowns", SongTable::Instance().CrownsWon());
    AnalyticHelper::QVSongEvent(show_settlement_hard, song->SongId, std::move(hard));
  }
  if (mode == SongMode::Cups)
    AnalyticHelper::QVSongEvent(show_settlement_endless, song->SongId,
                                {{"mode", static_cast<int>(mode)}});
  ReportValues result = AnalyticDataHelper::About(*song);
  result.emplace_back("stars", stars);
  result.emplace_back("played", gameState().TotalPlayCount);
  AnalyticDataHelper::Track("result", std::move(result));
  if (stars == 3) AnalyticHelper::QVSongEvent(finish, song->SongId);
  // Two stars count as a finished level for the reports, fewer as a failed one.
  stars >= 2 ? AnalyticHelper::FinishLevel(song->SongId) : AnalyticHelper::FailLevel(song->SongId);
  // Still set at this point, since the flag is cleared when the player leaves the result page.
  if (gameState().IsFirstSong) {
    AnalyticHelper::QVFireEvent(show_firstsong_result);
    AnalyticHelper::QVFireEvent(miss_firstsong, {{"count", gameState().FiristSongMissNum}});
  }
  AnalyticDataHelper::SetTotalStarNew(account.NewStar);
}

int SongOutcome::PercentPlayed() {
  // Read live from PlayStats and cut to whole percent, so it describes the last run only until
  // those numbers change.
  return static_cast<int>(PlayStats::Instance().GetGameProgress() * 100);
}

int SongOutcome::TripleReward() {
  const int found = PlayStats::Instance().DiamondGainCount;
  // Rounding up comes before the tripling: 3 gems at a rate of 1.5 give 4.5, then 5, then 15. With
  // no gems found it is 0, and the page hides the button.
  return 3 * CeilToInt(gameTuning().AddGoldGetRate * gameState().hasGetDiamonds *
                       static_cast<float>(found));
}

void SongOutcome::PayTripleReward() { gameState().mAccount->EarnGems(TripleReward()); }

}  // namespace skip
