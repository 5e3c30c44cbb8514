#include "SongFixture.h"

namespace skip {
namespace {

std::vector<ChartNote> Beats(int count) {
  std::vector<ChartNote> notes;
  // Half a second is 30 frames of Play. The stones lie in turn 2.6 units left and right of the
  // middle and none lies in it, so a pebble that is not steered gets no Perfect.
  for (int i = 0; i < count; ++i) notes.push_back(SongTest::Note(1 + 0.5f * i, i % 2 ? 384 : 128));
  return notes;
}

// The music plays at the clock's time less the player's delay, wherever it begins.
void ExpectInStep(double delay) {
  // With a delay of 0.2 s the music is at 0 when the clock shows 0.2; with -0.2 s it is at 0.2
  // when the clock shows 0. A start from a negative second would mean that the music was begun too
  // early.
  for (const MusicStart& start : MusicEar::starts) {
    EXPECT_NEAR(start.second, start.clock - delay, 0.001);
    EXPECT_GE(start.second, 0);
  }
}

class RunTest : public SongTest {
 protected:
  // The types come from the message alone, since type_identity_t keeps the values out of the
  // deduction. A plain 0 is thus converted to whatever the message carries.
  template <class... Values>
  void Send(const Message<Values...>& message, const std::type_identity_t<Values>&... values) {
    engine().messages->Send(message, values...);
  }
  // Falls beside the next stone and waits for what follows.
  void Miss() {
    steers = DriveProbe::Steering::Miss;
    // Long enough for the next stone, at most half a second away in these charts, and for the slow
    // fall after which the revive screen opens.
    Play(2.5);
    steers = DriveProbe::Steering::Land;
  }
};

TEST_F(RunTest, TheMusicKeepsThePlayersDelayThroughPausesAndRevives) {
  for (const int delay : {0, 200, -200}) {
    SCOPED_TRACE(delay);
    gameState().MusicDelayTime = delay;
    MusicEar::starts.clear();
    // The turn before has left it open, and the ASSERT below would then hold without a new fall.
    ScreenStandIn<ReviveWnd>::Get().open = false;
    GameScene& song = Load(Beats(30));
    Start();
    Play(0.1);
    song.PauseGame();  // within the first moments, when a late music has not begun
    Frames(30);
    Send(MessageNames::LevelResume);
    Play(3 + 2.2);
    song.PauseGame();
    EXPECT_FALSE(MusicEar::playing);
    const double stood = song.mPassedTime;
    const float x = BallCtrl::Instance().object().Position().x;
    // Frames and not Play from here to the check of x, as the probe's steering would move the
    // pebble itself.
    engine().input->Push({InputEvent::Kind::Move, 0, Vec2(0), {}});  // the hand rests elsewhere
    Frames(100);
    EXPECT_EQ(song.mPassedTime, stood);
    Send(MessageNames::LevelResume);
    Frames(10);
    song.CloseCountDown();
    Frames(2);
    EXPECT_EQ(BallCtrl::Instance().object().Position().x, x)
        << "neither where the hand went, nor on along the old drag";
    Play(1.5);
    Miss();
    ASSERT_TRUE(ScreenStandIn<ReviveWnd>::Get().open);
    judged.clear();
    Send(MessageNames::LevelRevive);
    Play(3 + 0.1);
    const double revived = song.mPassedTime;
    Play(4);
    EXPECT_TRUE(MusicEar::playing);
    // 4.1 s of play at two stones a second bring about eight landings. The count also keeps the
    // next check from passing on an empty list.
    EXPECT_GE(judged.size(), 7u);
    EXPECT_EQ(std::count(judged.begin(), judged.end(), Landing::Perfect),
              static_cast<long>(judged.size()));
    EXPECT_GT(song.mPassedTime, revived + 3.9);
    // At a delay of 200 ms the first pause, at 0.1 s, comes before the music, so that run has one
    // start less than the others: one after each resume and one after the revive.
    EXPECT_GE(MusicEar::starts.size(), 3u);
    ExpectInStep(delay / 1000.0);
    song.object().Destroy();
  }
}

TEST_F(RunTest, AFallIsSeenSlowlyThenARevivePutsThePebbleOnTheMissedStone) {
  GameScene& song = Load(Beats(20));
  Start();
  Play(2.2);
  steers = DriveProbe::Steering::Miss;
  while (!BallCtrl::Instance().isDie()) PlayFrame();
  // Three stones were landed on, at 1, 1.5 and 2 s, so this is 3, the index of the stone at 2.5 s.
  // It has to be read before the revive, after which jumpIndex is already one further.
  const int missed = song.mRoadGame->jumpIndex;
  Frames(30);
  EXPECT_EQ(engine().clock.TimeScale(), 0.5f);
  EXPECT_FALSE(ScreenStandIn<ReviveWnd>::Get().open);
  Frames(50);
  EXPECT_EQ(engine().clock.TimeScale(), 1);
  EXPECT_TRUE(ScreenStandIn<ReviveWnd>::Get().open);
  EXPECT_EQ(PlayStats::Instance().lifeNum, 0);

  Send(MessageNames::LevelRevive);
  const auto& road = song.mRoadGame->listObstasclePos;
  EXPECT_EQ(BallCtrl::Instance().object().Position().x, 0);
  EXPECT_EQ(BallCtrl::Instance().object().Position().z, road[missed].position.z);
  // The chart has no stone in the middle, so x = 0 shows that these six were moved there for the
  // revive; the seventh is back at its own place.
  for (int i = missed; i <= missed + 5; ++i)
    EXPECT_EQ(road[i].mObject->object().Position().x, 0) << "a straight way at first";
  EXPECT_NE(road[missed + 6].mObject->object().Position().x, 0);

  // On in time: each landing still lies on its note.
  steers = DriveProbe::Steering::Land;
  judged.clear();
  std::size_t heard = 0;
  // 400 frames are 6.7 s, of which the count-down takes 3; the rest has room for seven landings.
  // Each is compared with the road's own beginTime, and 0.01 s is less than a frame, so none may
  // slip by one.
  for (int i = 0; i < 400; ++i) {
    PlayFrame();
    if (judged.size() == heard) continue;
    EXPECT_NEAR(song.mPassedTime, road[missed + 1 + heard++].beginTime, 0.01);
  }
  EXPECT_GE(heard, 6u);
}

TEST_F(RunTest, ARevivedPebbleRestsOnItsStoneAndCannotMissAtFirst) {
  GameScene& song = Load(Beats(30));
  Start();
  Play(2.2);
  Miss();
  Send(MessageNames::LevelRevive);
  const auto& road = song.mRoadGame->listObstasclePos;
  const BlockTrigger& stone = *road[song.mRoadGame->jumpIndex - 1].mObject;
  const float height = stone.object().Position().y;
  // Still inside the three seconds of the count-down.
  Play(2.9);
  EXPECT_EQ(stone.object().Position().y, height) << "it stays until the song goes on";

  judged.clear();
  steers = DriveProbe::Steering::Miss;
  // The count-down's last 0.1 s and 2.9 s of play. Steered beside every stone, the pebble still
  // gets Good for at least five of them; within one more second the protection is over and it
  // falls.
  Play(0.1 + 2.9);
  // Compares with as many Good as there are landings, which would hold for none at all; the next
  // line rules that out.
  EXPECT_EQ(judged, std::vector(judged.size(), Landing::Good));
  EXPECT_GE(judged.size(), 5u);
  Play(1);
  EXPECT_EQ(judged.back(), Landing::Death);
  BlockTrigger& next = *road[song.mRoadGame->jumpIndex + 1].mObject;
  // 11 units aside is farther than even a wide stone reaches, so only the safe flag can make this
  // Good.
  const float aside = next.object().Position().x + 11;
  EXPECT_EQ(next.Land({aside, 0, 0}, /*safe=*/true), Landing::Good) << "from wherever it comes";
}

TEST_F(RunTest, APauseDuringTheCountDownHoldsEverythingBack) {
  GameScene& song = Load(Beats(30));
  Start();
  Play(2.2);
  Miss();
  Send(MessageNames::LevelRevive);
  Frames(60);
  song.PauseGame();
  // Five seconds, while the count-down had two left when it was paused. Had it run on, the song
  // would be playing by now.
  Frames(300);
  EXPECT_FALSE(song.IsPlaying());
  EXPECT_FALSE(MusicEar::playing);
  Send(MessageNames::LevelResume);
  judged.clear();
  Play(3 + 2);
  EXPECT_GE(judged.size(), 3u) << "the pebble hops on";
}

TEST_F(RunTest, WhoeverAsksWhereARunStandsHearsTheSame) {
  GameScene& song = Load(Beats(6));
  // Playing and ended are no opposites: behind the last stone both are true until the result
  // comes, and in a count-down both are false. Begun stays true through pause, fall and
  // count-down.
  const auto expect = [&](const char* moment, bool plays, bool ended, bool fallen, bool begun) {
    SCOPED_TRACE(moment);
    EXPECT_EQ(song.IsPlaying(), plays);
    EXPECT_EQ(engine().inPlay, plays);
    EXPECT_EQ(song.isEnd(), ended);
    EXPECT_EQ(BallCtrl::Instance().isDie(), fallen);
    EXPECT_EQ(gameState().gameStart, begun);
  };
  expect("before the start", false, false, false, false);
  Start();
  Play(0.3);
  expect("playing", true, false, false, true);
  song.PauseGame();
  expect("paused", false, false, false, true);
  song.CloseCountDown();
  // Ends the run at once, without a stone to miss.
  song.Die();
  expect("fallen", false, true, true, true);
  Play(2);
  Send(MessageNames::LevelRevive);
  expect("counting down", false, false, false, true);
  while (!song.isEnd()) PlayFrame();
  expect("behind the last stone", true, true, false, true);
  song.PauseGame();
  expect("and left there", false, true, false, false);
}

TEST_F(RunTest, TheEndIsAnnouncedOnceAndAnOldEndLeavesANewRunAlone) {
  GameScene& song = Load(Beats(4));
  auto& result = ScreenStandIn<SettlementWndNew>::Get();
  // The fixture resets open but not this counter, which other tests may have raised.
  result.opened = 0;
  Start();
  Play(3);  // over the last stone; the result is about to come
  EXPECT_TRUE(song.isEnd());
  Send(MessageNames::LevelRePlay, 0);
  EXPECT_TRUE(ScreenStandIn<PrepareWnd>::Get().open);
  song.ChooseDifficulty();
  // Two seconds, in which the result of the abandoned run would have come up if the replay had not
  // called it off.
  Frames(120);
  EXPECT_EQ(result.opened, 0);
  Start();
  Play(8);
  EXPECT_EQ(result.opened, 1);
  // Four and not eight: the landings of the first run are gone with the replay.
  EXPECT_EQ(PlayStats::Instance().PrefectCount, 4);
  EXPECT_EQ(gameState().playSong->HightPoint(), 4) << "as far as anybody came";
  EXPECT_EQ(PlayStats::Instance().GameProgress, 1);
  EXPECT_EQ(PlayStats::Instance().Accuracy, 1);
}

TEST_F(RunTest, QuittingOffersNoReviveAndLeavingInAFallSetsTheTimeRight) {
  GameScene& song = Load(Beats(10));
  ScreenStandIn<PrepareWnd>::Get().open = false;
  Start();
  Play(1.2);
  song.PauseGame();
  Send(MessageNames::LevelGameOverDirectly);
  Frames(20);
  EXPECT_EQ(engine().clock.TimeScale(), 0.5f);
  Frames(60);
  EXPECT_FALSE(ScreenStandIn<ReviveWnd>::Get().open);
  EXPECT_TRUE(ScreenStandIn<SettlementWndNew>::Get().open);
  // A fall while the result is open must not bring up the revive screen either, although 80 frames
  // are enough for it after a fall in play.
  Send(MessageNames::LevelGameMiss);
  Frames(80);
  EXPECT_FALSE(ScreenStandIn<ReviveWnd>::Get().open) << "over a result";
  Send(MessageNames::LevelGameMiss);
  Frames(20);
  // Destroyed in the middle of the slow fall. The time scale belongs to the engine and outlives
  // the song, so the song has to set it back when it goes.
  song.object().Destroy();
  EXPECT_EQ(engine().clock.TimeScale(), 1);
}

TEST_F(RunTest, ASecondLapFollowsInTimeAndBringsItsMusic) {
  GameScene& song = Load(Beats(8));
  gameState().playSong->BPM = 120;
  Start();
  Play(2);
  song.AddLap(Beats(8), 1, 3);
  const auto& road = song.mRoadGame->listObstasclePos;
  std::size_t heard = judged.size();
  for (int i = 0; i < 15 * 60; ++i) {
    PlayFrame();
    if (judged.size() == heard) continue;
    EXPECT_NEAR(song.mPassedTime, road[heard++].beginTime, 0.01);
    if (heard == 10) {  // a pause in the second lap
      song.PauseGame();
      Send(MessageNames::LevelResume);
      // 180 frames of count-down and ten of play without steering, too few to reach the next
      // stone, which is 30 frames from the last.
      Frames(190);
    }
  }
  EXPECT_EQ(judged, std::vector(16, Landing::Perfect));
  ASSERT_EQ(MusicEar::starts.size(), 3u);
  // The first lap's last stone is at 4.5 s and the second lap's music begins 3 s later, from its
  // own second 0. After the pause its place is therefore the clock less 7.5.
  EXPECT_NEAR(MusicEar::starts[1].clock, 7.5, 0.02);
  EXPECT_NEAR(MusicEar::starts[1].second, 0, 0.02);
  EXPECT_NEAR(MusicEar::starts[2].second, MusicEar::starts[2].clock - 7.5, 0.001);
  EXPECT_TRUE(ScreenStandIn<SettlementWndNew>::Get().open);
}

TEST_F(RunTest, AGuestMaySetThePaceAndGoOnFromTheEnd) {
  GameScene& song = Load(Beats(12));
  int asked = 0;
  engine().messages->Answer(MessageNames::LevelEnding, song, [&](bool fallen) {
    ++asked;
    return !fallen;
  });
  // Adds to the same counter as the first answer. That asked is 1 at the end shows that this one
  // is not consulted once the first has said yes.
  engine().messages->Answer(MessageNames::LevelEnding, song, [&](bool) { return ++asked > 0; });
  Start();
  Play(2);
  song.SetPace(1.5f);
  const auto& road = song.mRoadGame->listObstasclePos;
  std::size_t heard = judged.size();
  for (int i = 0; i < 5 * 60; ++i) {
    PlayFrame();
    if (judged.size() == heard) continue;
    EXPECT_NEAR(song.mPassedTime, road[heard++].beginTime, 0.01);
  }
  EXPECT_EQ(judged, std::vector(12, Landing::Perfect));
  EXPECT_EQ(asked, 1);
  EXPECT_FALSE(ScreenStandIn<SettlementWndNew>::Get().open);
  EXPECT_EQ(engine().clock.TimeScale(), 1);

  Send(MessageNames::LevelRePlay, 0);
  song.ChooseDifficulty();
  Start();
  Play(2);
  song.PauseGame();
  Send(MessageNames::LevelGameOverDirectly);
  // One more and not two: the first answer was yes again, so it was told that the pebble had not
  // fallen.
  EXPECT_EQ(asked, 2);
  Frames(20);
  EXPECT_TRUE(BallCtrl::Instance().object().IsActive()) << "nobody has fallen";
}

TEST_F(RunTest, NobodyPlaysWithoutAPebble) {
  // The fixture's table holds just pebble 4001, so 4999 cannot be found and 4001 takes its place.
  gameState().mAccount->SelectedWeaponId = 4999;
  Load(Beats(4));
  EXPECT_EQ(BallCtrl::Instance().CurrenSkinId, 4001);
  EXPECT_TRUE(BallCtrl::Instance().object().Find("skin"));
}

TEST_F(RunTest, EachModeHasItsOwnRoad) {
  std::vector<ChartNote> notes = Beats(8);
  for (int star : {1, 3, 7}) notes[star].NodeType = NodeType::Star;
  notes[0].Gunbolt = "1-1";
  GameScene& song = Load(notes);
  const auto& road = song.mRoadGame->listObstasclePos;
  const auto choose = [&](SongMode mode) {
    gameState().playSong->IsHard() = mode;
    song.ChooseDifficulty();
  };
  // A reference, like road, so both show the new values after each choose. At first the earliest
  // star is at 1.5 s and the last note at 4.5 s.
  const auto& starts = PlayStats::Instance().fixedData.starValue;
  EXPECT_FLOAT_EQ(starts[0], 1.5f / 4.5f);
  choose(SongMode::Hard);
  // The hard road is mirrored by taking the line from 500. The decoy that "1-1" puts on the right
  // changes sides with it.
  EXPECT_EQ(road[0].line, 500 - 128);
  EXPECT_EQ(road[0].sides.side, SideStones::Left) << "its false stones, too";
  choose(SongMode::Hard);
  EXPECT_EQ(road[0].line, 128) << "turned round at every play";
  choose(SongMode::Normal);
  EXPECT_EQ(road[0].line, 128);
  choose(SongMode::Cups);
  ASSERT_EQ(road.size(), 7u + 7) << "the first star is not there, in none of both laps";
  EXPECT_EQ(road[1].noteId, 3);
  // With the star at 1.5 s gone, the first one left is at 2.5 s.
  EXPECT_FLOAT_EQ(starts[0], 2.5f / 7);
  Start();
  Play(6);
  EXPECT_EQ(PlayStats::Instance().StarCount, 2);
  EXPECT_FLOAT_EQ(song.GetProgress(), starts[1]);
  Play(9);
  EXPECT_EQ(PlayStats::Instance().StarCount, 3);
  EXPECT_EQ(PlayStats::Instance().PrefectCount, 14);
  EXPECT_EQ(song.GetProgress(), 1);
}

TEST_F(RunTest, ACrownLiesOnTheFurthestStoneOfItsOwnRoad) {
  GameScene& song = Load(Beats(8));
  const SongData& record = *gameState().playSong;
  // Chooses the road and gives the noteId of the crowned stone, or 0 if there is none.
  // HightPoint() and the next Start then belong to that mode, so the order of the calls below
  // matters.
  const auto crowned = [&](SongMode mode) {
    record.IsHard() = mode;
    song.ChooseDifficulty();
    for (const NotePoint& note : song.mRoadGame->listObstasclePos)
      if (note.mObject && note.mObject->highPoint) return note.noteId;
    return 0;
  };
  record.HightPoint() = 3;
  EXPECT_EQ(crowned(SongMode::Normal), 3);
  EXPECT_EQ(crowned(SongMode::Hard), 0);
  Start();
  Play(1.6);
  EXPECT_EQ(crowned(SongMode::Hard), 2);
  EXPECT_EQ(crowned(SongMode::Normal), 3);

  // The road has just eight stones, so no stone can carry this 9. After one landing the record
  // must be 1, not the larger old value.
  record.HightPoint() = 9;  // kept by an older version, from its hard road
  crowned(SongMode::Normal);
  Start();
  Play(1.1);
  EXPECT_EQ(crowned(SongMode::Normal), 1);
}

}  // namespace
}  // namespace skip
