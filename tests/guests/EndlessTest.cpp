/*
 * Checks the endless way of playing, which a song takes up when it has three stars. The tests set
 * the stars before they load a scene, let a probe steer the pebble, and read the running
 * EndlessRounds, the music's speed and the play statistics. They also cover the hard road, which
 * is mirrored from round to round, and the name under which a replay is reported.
 */
#include "gameplay/SongFixture.h"
#include "guests/endless/EndlessRounds.h"
#include "services/analytics/AnalyticDataHelper.h"

namespace skip {
namespace {

class EndlessTest : public SongTest {
 protected:
  EndlessTest() { engine().templates->guests = {"endless"}; }
  // Twenty notes from 1 to 10.5 seconds, half a second apart.
  static std::vector<ChartNote> Beats() {
    std::vector<ChartNote> notes;
    for (int i = 0; i < 20; ++i) notes.push_back(Note(1 + 0.5f * static_cast<float>(i)));
    return notes;
  }
};

TEST_F(EndlessTest, ASongWithThreeStarsGoesOnFasterUntilThePebbleFalls) {
  gameState().playSong->StarNum() = 3;
  GameScene& song = Load(Beats());
  Start();
  int frames = 0;
  // Fifty landings on twenty notes end in the third round, since two rounds give 40. The limit on
  // frames ends the loop if the landings fail to come.
  for (; judged.size() < 50 && frames < 3600; ++frames) PlayFrame();
  const EndlessRounds* rounds = EndlessRounds::Running();
  ASSERT_TRUE(rounds);
  EXPECT_EQ(rounds->RoundNumber(), 3);
  EXPECT_NE(PlayStats::Instance().way, "") << "its best score is no measure for a song that ends";
  EXPECT_GE(rounds->Speed(), 2);
  EXPECT_LT(frames, 60 * 25) << "thirty seconds of song take less";
  EXPECT_EQ(std::count(judged.begin(), judged.end(), Landing::Perfect), 50);
  EXPECT_GE(MusicEar::speed, 2);
  steers = DriveProbe::Steering::Miss;
  Play(2);
  EXPECT_TRUE(song.isEnd());
  EXPECT_EQ(MusicEar::speed, 1) << "or that of the menus would be as fast";
  EXPECT_EQ(PlayStats::Instance().GetGameProgress(), 1);
  song.object().Destroy();

  gameState().playSong->StarNum() = 2;
  steers = DriveProbe::Steering::Land;
  GameScene& plain = Load(Beats());
  Start();
  // The last note lies at 10.5 seconds, so a song that isn't endless is over by 13.
  Play(13);
  EXPECT_FALSE(EndlessRounds::Running());
  EXPECT_TRUE(plain.isEnd());
}

TEST_F(EndlessTest, AHardRoadIsTheOtherWayRoundInEachRound) {
  gameState().playSong->StarNum() = 3;
  gameState().playSong->IsHard() = SongMode::Hard;
  std::vector<int> lines;
  const GameScene& song = Load({Note(1, 100), Note(5, 100)});
  Start();
  Play(12);
  for (const NotePoint& note : song.mRoadGame->listObstasclePos) lines.push_back(note.line);
  lines.resize(6);
  EXPECT_EQ(lines, (std::vector{400, 400, 100, 100, 400, 400}));
}

TEST_F(EndlessTest, ASongPlayedAgainIsReportedAsEndlessWhileItMayBe) {
  GameScene& song = Load(Beats());
  int told = 0;
  AnalyticDataHelper::Instance().tracking.Add(song,
                                              [&](const std::string& report, const ReportValues&) {
                                                told += report == "result_replay_endless" ? 1 : 0;
                                              });
  // Two stars come first, so that the count must still be 0 before three stars raise it to 1.
  for (const int stars : {2, 3}) {
    gameState().playSong->StarNum() = stars;
    AnalyticDataHelper::Track("result_replay");
    EXPECT_EQ(told, stars == 3 ? 1 : 0);
  }
}

}  // namespace
}  // namespace skip
