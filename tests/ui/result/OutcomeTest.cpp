/*
 * Checks how a finished run is settled and which songs are offered after it. A test picks a song,
 * writes the numbers of a run straight into PlayStats and settles it, so no road is played, and
 * then compares the returned outcome with what song and account have kept. Bests, stars and gems
 * stay from one run to the next within a test, so the order of the calls matters. NextSongs is
 * steered the same way, by what counts as open, played or free today.
 */
#include "data/tables/SongTable.h"
#include "gameplay/song/PlayStats.h"
#include "services/analytics/AnalyticsService.h"
#include "services/remote/CloudServices.h"
#include "shell/GameTuning.h"
#include "ui/UiFixture.h"
#include "ui/result/NextSongs.h"
#include "ui/result/SongOutcome.h"

namespace skip {
namespace {

// Lives as long as the program and gathers names from other tests too, so a test that counts
// events has to clear it first.
std::vector<std::string> reports;
struct ReportEar : AnalyticsService {
  void LogEvent(const std::string& name, const ReportValues&) override { reports.push_back(name); }
};
const Behind<AnalyticsService, ReportEar> ear;

class OutcomeTest : public UiTest {
 protected:
  // Song 1001 is opened here because a closed song settles differently: its stars can wait and it
  // can drop out of the hard mode.
  OutcomeTest() {
    CloudServices::Instance();
    Frames(2);
    Choose(1001);
    song->SetIsUnLock(1);
    gameState().NeedTutorial = 0;
  }
  void Choose(int id) {
    song = SongTable::Instance().GetItem(id);
    gameState().SetPlaySong(song);
  }
  // PlayStats is shared, so each number a test may vary is written anew. One landing is entered
  // because a run without any earns no gems, and way goes back to its default so that the last run
  // leaves nothing in it.
  static SongOutcome Finish(int stars, float progress = 1, int found = 0, int score = 0) {
    PlayStats& run = PlayStats::Instance();
    run.StarCount = stars;
    run.GameProgress = progress;
    run.DiamondGainCount = found;
    run.Score = score;
    run.PrefectCount = 1;
    run.way = PlayStats::WayToPlay();
    return SongOutcome::Settle(gameState().playSong);
  }
  SongRef song;
  PlayerAccount& account = *gameState().mAccount;
};

TEST_F(OutcomeTest, TheGradeGoesByHowFarTheRunCameAndTheBestOneStays) {
  const float kNoNumber = std::numeric_limits<float>::quiet_NaN();
  // The rows build on each other. Grade 2 begins at 0.8 and grade 3 only above 0.9, so 0.9 itself
  // still gives 2, while the best stays at the 3 won before. A progress that is no number falls to
  // the lowest grade.
  for (const auto& [progress, grade, best] :
       std::initializer_list<std::tuple<float, int, int>>{{0, 1, 1},
                                                          {0.79f, 1, 1},
                                                          {0.8f, 2, 2},
                                                          {0.91f, 3, 3},
                                                          {0.9f, 2, 3},
                                                          {kNoNumber, 1, 3}}) {
    SCOPED_TRACE(progress);
    EXPECT_EQ(Finish(0, progress).grade, grade);
    EXPECT_EQ(song->SongGrade(), best);
  }
}

TEST_F(OutcomeTest, GemsAreThoseFoundAndAHundredForEachGradeTimesTheBonus) {
  // With 7 found, grade 1 and a rate of 1.5 the run pays (7 + 100) * 1.5 = 160.5, rounded up to
  // 161. Tripling leaves out the hundreds: 7 * 1.5 = 10.5 becomes 11, and three times that is 33.
  const struct {
    float rate;
    int found, grade, gems, tripled;
  } kRuns[] = {{1, 37, 3, 337, 111},  {1.25f, 2, 1, 128, 9},
               {1.01f, 1, 1, 103, 6},  // a gem begun counts,
               {1.01f, 1, 2, 203, 6},  // but not for a hundredth
               {1.5f, 7, 1, 161, 33}, {1, 0, 1, 100, 0}};
  for (const auto& run : kRuns) {
    SCOPED_TRACE(run.gems);
    gameTuning().AddGoldGetRate = run.rate;
    const int before = account.Gem;
    const float progress = run.grade == 3 ? 1 : run.grade == 2 ? 0.85f : 0.3f;
    EXPECT_EQ(Finish(0, progress, run.found).gems, run.gems);
    EXPECT_EQ(account.Gem, before + run.gems);
    // The reward comes on top of the gems that Settle has already paid, so a run that found none
    // gets nothing more.
    SongOutcome::PayTripleReward();
    EXPECT_EQ(account.Gem, before + run.gems + run.tripled);
  }
}

TEST_F(OutcomeTest, ASongKeepsItsBestInEachMode) {
  // Five stars are cut to the three a song can hold.
  EXPECT_EQ(Finish(5, 1, 0, 900).stars, 3);
  EXPECT_TRUE(Finish(1, 1, 0, 950).isNewBest);
  const SongOutcome worse = Finish(2, 1, 0, 950);  // as many points again are no new best
  // The difference to the best so far, 2 - 3, and not cut off at zero.
  EXPECT_EQ(worse.newStars, -1);
  EXPECT_EQ(worse.mostStars, 3);
  EXPECT_FALSE(worse.isNewBest);
  EXPECT_EQ(song->StarNum(), 3);
  EXPECT_EQ(song->ScoreNum(), 950);

  // From here the same song is settled in other modes. 700 is a best in the hard mode although 950
  // and 2000 were reached elsewhere, and the stars of these runs become cups and crowns.
  song->IsHard() = SongMode::Cups;
  EXPECT_EQ(Finish(2, 1, 0, 2000).best, 2000);
  song->IsHard() = SongMode::Hard;
  EXPECT_EQ(Finish(1, 1, 0, 700).best, 700);
  EXPECT_EQ(song->ScoreNum(), 950) << "the usual road goes once through the song";
  EXPECT_EQ(song->StarNum(), 3);
  EXPECT_EQ(song->CupNum(), 2);
  EXPECT_EQ(song->CrownNum(), 1);
}

TEST_F(OutcomeTest, AClosedSongLeavesTheHardModeUnlessItBringsMoreCrowns) {
  Choose(1004);
  song->IsHard() = SongMode::Hard;
  Finish(1);
  EXPECT_EQ(song->IsHard(), SongMode::Hard);
  // The first run brought a crown and kept the mode; this one brings no more than that.
  Finish(1);
  EXPECT_EQ(song->IsHard(), SongMode::Normal);
}

TEST_F(OutcomeTest, StarsOfAFreeDayCountOnceAndWaitUntilTheSongIsThePlayersOwn) {
  Choose(1004);
  gameState().DailyFreeSongID = 1004;
  gameState().DailyFreeSongTime = Now();
  Finish(2);
  Finish(2);
  EXPECT_EQ(song->StarNum(), 0);
  // Two stars and not four: the second run wins nothing new, even while the song itself still
  // shows none.
  EXPECT_EQ(account.NewStar, 2);
  song->SetIsUnLock(1);
  EXPECT_EQ(song->StarNum(), 2);
  EXPECT_GT(song->GemNum(), 0) << "its card tells of the same runs";
  Finish(3);  // on the same day
  EXPECT_EQ(song->StarNum(), 3);
  EXPECT_EQ(account.NewStar, 3);
}

TEST_F(OutcomeTest, EachMilestoneOfStarsIsReportedOnce) {
  reports.clear();
  account.newTotalStar = 4;
  // Stars won again count here as well: the total goes from 4 to 7, 10 and 13, past two milestones
  // and short of the third.
  for (int i = 0; i < 3; ++i) Finish(3);
  using testing::Contains;
  for (const char* event : {"star_5", "star_10"}) EXPECT_THAT(reports, Contains(event).Times(1));
  EXPECT_THAT(reports, testing::Not(Contains("star_15")));
}

TEST_F(OutcomeTest, WithoutALandingThereAreNoGems) {
  // Finish would enter a landing, so the run is set up by hand.
  PlayStats::Instance().ResetData();
  PlayStats::Instance().GameProgress = 1;  // a clock that ran while nobody played
  EXPECT_EQ(SongOutcome::Settle(gameState().playSong).gems, 0);
}

// --- what comes next

class NextSongsTest : public OutcomeTest {
 protected:
  static std::vector<int> Ids(const SongList& songs) {
    std::vector<int> ids;
    for (const SongRef& song : songs) ids.push_back(song->SongId);
    return ids;
  }
  SongRef Next() const { return NextSongs::GetNextSongData(*song); }
};

TEST_F(NextSongsTest, NewOpenSongsComeFirstThenClosedOnesThenAllInTurn) {
  std::vector<int> all = Ids(SongTable::Instance().GetAllItem());
  std::erase(all, song->SongId);  // the one that has just ended
  std::vector<int> offered;
  while (Next()->IsOpen()) {
    offered.push_back(Next()->SongId);
    // Ends the loop if a song that was marked as played is offered again.
    ASSERT_LE(offered.size(), all.size());
    gameState().SetUnlockAndPlayedSongID(offered.back());
  }
  EXPECT_GT(offered.size(), 1u);
  EXPECT_EQ(Next(), Next());  // a closed one is offered until it has been played

  for (const SongRef& each : SongTable::Instance().GetAllItem())
    gameState().SetUnlockAndPlayedSongID(each->SongId);
  std::vector<int> turn;
  // One call more than there are other songs, so the last must be the first again. The song stays
  // the same, so asking alone moves the turn on.
  for (std::size_t i = 0; i <= all.size(); ++i) turn.push_back(Next()->SongId);
  EXPECT_TRUE(std::equal(all.begin(), all.end(), turn.begin()));
  EXPECT_EQ(turn.back(), all.front());

  turn.clear();  // whoever always takes it hears all of them
  for (std::size_t i = 0; i <= all.size(); ++i) turn.push_back((song = Next())->SongId);
  EXPECT_THAT(turn, testing::UnorderedElementsAreArray(Ids(SongTable::Instance().GetAllItem())));
}

TEST_F(NextSongsTest, TheListBelowTheResultMovesOnAndBeginsAnewAtItsEnd) {
  const std::vector<int> first = Ids(NextSongs::GetRecommendedSongList3());
  const std::vector<int> second = Ids(NextSongs::GetRecommendedSongList3());
  EXPECT_NE(first, second);
  EXPECT_EQ(Ids(NextSongs::GetRecommendedSongList3()), first);
  EXPECT_EQ(gameState().ShowRecommendListCount, 1);
}

TEST_F(NextSongsTest, SongsThatAreFreeTodayStandNearTheTopUntilTheyArePlayed) {
  game->Frame(0.01, WallTime(std::chrono::years(56)));  // not the day of the first start
  // Set after the clock has moved, since the free songs hold only for the day of this time.
  gameState().DailyFreeSongID = 1004;
  gameState().DailyFreeSongID2 = 1005;
  gameState().DailyFreeSongTime = Now();
  EXPECT_EQ(Next()->SongId, 1004);
  std::vector<int> songs = Ids(NextSongs::GetRecommendedSongList3());
  ASSERT_GE(songs.size(), 4u);
  EXPECT_EQ(songs[1], 1004);
  EXPECT_THAT(songs, testing::Contains(1005));
  Choose(1004);
  EXPECT_EQ(Next()->SongId, 1005);
  EXPECT_THAT(Ids(NextSongs::GetRecommendedSongList3()), testing::Not(testing::Contains(1004)));

  game->Frame(0.01, WallTime(std::chrono::years(57)));  // free again on another day
  gameState().DailyFreeSongTime = Now();
  EXPECT_THAT(Ids(NextSongs::GetRecommendedSongList3()), testing::Contains(1004));
}

}  // namespace
}  // namespace skip
