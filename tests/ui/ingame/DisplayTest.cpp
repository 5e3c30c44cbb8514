/*
 * Checks what the screen of a running song shows: combo, marks, lives, hints, stars and the pause
 * with its countdown, and that music and song clock stay together. A test usually starts a song
 * for some seconds, takes the steering away or sets it, causes one event directly through
 * PlayStats, a message or a touch, and reads the panel after some time has passed. The tests lean
 * on delays inside the game, so the lengths given to Play are part of what they check.
 */
#include "PlayedGame.h"
#include "data/tables/SongTable.h"
#include "engine/core/Messages.h"
#include "engine/core/World.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gameplay/road/BlockTrigger.h"
#include "gameplay/song/PlayStats.h"
#include "gameplay/song/RunTuning.h"
#include "resources/audio/AudioManager.h"
#include "shell/FixedKeys.h"
#include "shell/GameTuning.h"
#include "shell/MessageNames.h"
#include "ui/flights/TrackMover.h"
#include "ui/ingame/ComStar.h"
#include "ui/ingame/InGamePanel.h"
#include "ui/ingame/InGameWnd.h"
#include "ui/ingame/JudgeResultQueue.h"
#include "ui/ingame/LivesDisplay.h"
#include "ui/ingame/PauseWnd.h"

namespace skip {
namespace {

class DisplayTest : public PlayedGame {
 protected:
  // Looked up anew at each call, so a test that starts the song again does not hold on to an old
  // panel.
  static InGamePanel& Panel() {
    return *InGameWnd::Instance().WndObject()->GetBelow<InGamePanel>(true);
  }
  static bool Shown(const Ref<Object>& object) { return object->IsActive(); }
};

TEST_F(DisplayTest, TheComboGrowsWithPerfectLandingsAndMultipliesFromTheFifteenth) {
  StartSong(0.5);
  steers.reset();
  const auto shown = [] {
    return Panel().ComboNum->GetText() + " " + Panel().ScoreMultipleTxt->GetText();
  };
  // No time passes in this test after the start, so the texts have to change within ShowJudgement
  // itself.
  for (int i = 0; i < 14; ++i) PlayStats::Instance().ShowJudgement(Landing::Perfect);
  EXPECT_EQ(shown(), "14 ×1");
  PlayStats::Instance().ShowJudgement(Landing::Perfect);
  EXPECT_EQ(shown(), "15 ×2");
  for (const Landing landing : {Landing::Good, Landing::LifeLost, Landing::Death}) {
    SCOPED_TRACE(static_cast<int>(landing));
    // Builds the combo up again first. Otherwise the second and third case would begin at 0 and
    // could not show that anything was reset.
    PlayStats::Instance().ShowJudgement(Landing::Perfect);
    PlayStats::Instance().ShowJudgement(landing);
    EXPECT_EQ(shown(), "0 ×1");
  }
}

TEST_F(DisplayTest, AtMostThreeMarksStandAndTheNewestLowest) {
  StartSong(0.5);
  steers.reset();
  JudgeResultQueue& queue = *Panel().judgeResultQueue;
  const auto heights = [&queue] {
    std::vector<float> heights;
    for (const Object* mark : queue.object().Children()) heights.push_back(mark->LocalPosition().y);
    return heights;
  };
  for (int i = 0; i < 4; ++i) {
    // The words alternate, as the same word twice in a row would keep its old mark and not add a
    // new one.
    queue.AddNewJudgment(i % 2 ? Judgement::GOOD : Judgement::PREFECT);
    Play(0.05);
  }
  Play(0.55);
  // The fourth mark has pushed out the first. The others, read in the order of the children, have
  // moved exactly onto the places that the queue defines.
  EXPECT_EQ(heights(), queue.positions);
  Play(1);
  EXPECT_THAT(heights(), testing::IsEmpty());  // each has gone by itself
}

TEST_F(DisplayTest, TheSameWordAgainKeepsItsMarkAlive) {
  StartSong(0.5);
  steers.reset();
  JudgeResultQueue& queue = *Panel().judgeResultQueue;
  for (int i = 0; i < 5; ++i) {
    queue.AddNewJudgment(Judgement::PREFECT);
    Play(0.5);
    // Five times half a second is far longer than a single mark lasts, so the one that stands has
    // been renewed each time and not joined by others.
    EXPECT_EQ(queue.object().Children().size(), 1);
  }
  Play(1);
  EXPECT_THAT(queue.object().Children(), testing::IsEmpty());
}

TEST_F(DisplayTest, LostLivesGoOutAndSayHowManyTheyWere) {
  StartSong(0.5);
  GameScene::Instance()->PauseGame();
  LivesDisplay& lives = *Panel().lives;
  const auto lit = [&lives] {
    int count = 0;
    for (const Object* life : lives.object().Children())
      if (const Object* light = life->Find("lit")) count += light->IsActive();
    return count;
  };
  const auto lost = [&lives] {
    std::vector<Text*> texts;
    lives.object().CollectBelow(texts);
    // The last text found is the number of lives lost, and nothing is found when none is showing.
    return texts.empty() ? "" : texts.back()->GetText();
  };
  lives.RefreshHp(3, 3);
  EXPECT_FALSE(lives.object().IsActive());  // this song has none
  gameTuning().isNeedShowHpBar = true;
  // The number is the difference to the step before: from 2 to 0 gives "-2". Lives that are
  // gained, from 0 to 3, bring no number.
  const struct {
    int lives;
    std::string lost;
  } kSteps[] = {{3, ""}, {2, "-1"}, {0, "-2"}, {3, ""}};
  for (const auto& step : kSteps) {
    SCOPED_TRACE(step.lives);
    lives.RefreshHp(step.lives, 3);
    EXPECT_EQ(lit(), step.lives);
    EXPECT_EQ(lost(), step.lost);
    Play(1);  // the number has risen
  }
  lives.RefreshHp(4, 4);
  // Four lives are not four lights: one stands for them, with the count next to it.
  EXPECT_EQ(lit(), 1) << "beside their number";
}

TEST_F(DisplayTest, TheHintToTouchTheLakeFollowsTheFingerAtTheBeginningOnly) {
  StartSong(1);
  EXPECT_FALSE(Shown(Panel().UpPausePanel));
  GameScene::Instance()->Protect(5);
  steers.reset();
  Play(0.1);
  // The hint waits a moment after the finger has gone. It is still away after 0.1 s and there
  // after 0.4 s.
  EXPECT_FALSE(Shown(Panel().UpPausePanel)) << "it may only take another grip";
  Play(0.3);
  EXPECT_TRUE(Shown(Panel().UpPausePanel));
  using Kind = InputEvent::Kind;
  // Presses and releases alternate every 0.1 s. Touches that short do not make the hint go.
  for (int tap = 0; tap < 6; ++tap) {
    engine().input->Push({tap % 2 == 0 ? Kind::Down : Kind::Up, 1, {270, 100}, {}});
    Play(0.1);
    EXPECT_TRUE(Shown(Panel().UpPausePanel)) << "who taps still has to learn it";
  }
  // The second finger comes down before the first leaves. As one of the two still holds the lake,
  // the hint must stay away after the last step too.
  for (const auto& [kind, thumb] : {std::pair(Kind::Down, 1), {Kind::Down, 2}, {Kind::Up, 1}}) {
    engine().input->Push({kind, thumb, {270, 100}, {}});
    Play(0.3);
    EXPECT_FALSE(Shown(Panel().UpPausePanel));
  }
  engine().input->Push({Kind::Up, 2, {270, 100}, {}});
  steers = DriveProbe::Steering::Land;
  Play(7);
  steers.reset();
  // The same 0.4 s without a finger brought the hint at first. Now the beginning is over and it no
  // longer comes.
  Play(0.4);
  EXPECT_FALSE(Shown(Panel().UpPausePanel));
}

TEST_F(DisplayTest, ASongThatWaitsForTheFingerAsksForItOnce) {
  StartSong(1);
  steers.reset();
  TouchResumeWnd::Instance().Open();
  Play(0.1);
  EXPECT_FALSE(Shown(Panel().UpPausePanel));
}

TEST_F(DisplayTest, OnlyTheVeryFirstSongIsPlayedWithoutCounting) {
  const auto inSight = [] {
    int parts = 0;
    for (const Object* part : {&Panel().scoreText->object(), &Panel().processBar->object(),
                               &Panel().ScoreMultipleTxt->object()})
      parts += part->GetRect()->Pixels().min.x < static_cast<float>(engine().Width());
    return parts;
  };
  StartSong(1);
  EXPECT_EQ(inSight(), 0);
  // One settled run is enough for the song not to count as the very first. The message then starts
  // it again.
  gameState().SettlementOccurCount = 1;
  engine().messages->Send(MessageNames::LevelRePlay, 0);
  if (Until("mStartArea")) Tap("mStartArea");
  Play(1);
  EXPECT_EQ(inSight(), 3);
}

TEST_F(DisplayTest, AWonStarStaysLitThroughASecondChance) {
  StartSong(1);
  const auto brightness = [] { return Panel().stars[0]->star->GetColor().a; };
  PlayStats::Instance().StarCount = 1;
  engine().messages->Send(MessageNames::LevelStarActive);
  Play(2);
  EXPECT_EQ(brightness(), 1);
  // The run ends and is taken up again. The star must come back at full brightness, and the bar
  // that holds it as well.
  Fall();
  Tap("continue");
  Until("pauseBtn");
  EXPECT_EQ(brightness(), 1);
  EXPECT_EQ(Panel().processBar->object().Get<AlphaGroup>()->alpha, 1);
}

TEST_F(DisplayTest, AStarFliesToItsBarIfThatIsThere) {
  Until("lake");
  gameState().SettlementOccurCount = 1;  // in the very first song there is none
  StartSong(1);
  for (const bool there : {true, false}) {
    Panel().processBar->object().SetActive(there);
    PlayStats::Instance().ModifyStarCount(1);
    Play(0.1);
    // A flight exists only if there is a bar to fly to. Without one the star is counted all the
    // same, but nothing sets off.
    EXPECT_EQ(engine().world->FindComponents<TrackMover>().size(), there ? 1u : 0u);
    // Lets the flight end, so that its mover is not counted in the next round.
    Play(2);
  }
}

TEST_F(DisplayTest, NobodyPausesAPebbleThatFalls) {
  StartSong(2);
  GameScene::Instance()->Die();
  Tap("pauseBtn");
  // The button can still be touched, but the fall goes on and leads to the offer to continue.
  EXPECT_FALSE(GameFlow::Exist<PauseWnd>());
  Until("continue");
}

TEST_F(DisplayTest, MusicThatHasLostItsPlaceFindsBackIntoStep) {
  StartSong(3);
  AudioManager& audio = AudioManager::Instance();
  // The music starts again at 1 s while the song is at about 3 s. A gap of some 2 s is closed by
  // moving the music, and that within 0.3 s.
  audio.PlayMusic(gameState().playSong->File, false, 1);  // as after a silent sound card
  Play(0.3);
  EXPECT_NEAR(audio.GetMusicTime(), GameScene::Instance()->mPassedTime, 0.05);
}

TEST_F(DisplayTest, TheClockMakesUpForALittleAndTheMusicPlaysOn) {
  StartSong(3);
  AudioManager& audio = AudioManager::Instance();
  const GameScene& song = *GameScene::Instance();
  for (const float lead : {0.1f, -0.1f}) {
    // A tenth of a second, ahead or behind, is treated the other way round: the music runs on
    // untouched to `begun` + 2 and the clock comes to it. At the end the time scale has to be back
    // at 1.
    const auto begun = static_cast<float>(song.mPassedTime) + lead;
    audio.PlayMusic(gameState().playSong->File, false, begun);
    Play(2);
    EXPECT_NEAR(audio.GetMusicTime(), begun + 2, 0.02);
    EXPECT_NEAR(audio.GetMusicTime(), song.mPassedTime, 0.03);
    EXPECT_EQ(engine().clock.TimeScale(), 1);
  }
}

TEST_F(DisplayTest, ClosingTheGameKeepsTheRunButNotTheLessonAsLearned) {
  StartSong(5);
  // Quitting in the middle of a run still pays out its gems and score, but the tutorial has not
  // been finished by it.
  host.engine().Quit();
  EXPECT_GT(gameState().mAccount->Gem, 0);
  EXPECT_GT(gameState().playSong->ScoreNum(), 0);
  EXPECT_TRUE(gameState().InTutorial());
}

TEST_F(DisplayTest, PlayedAgainTheFirstSongLiesOnItsUsualRoad) {
  StartSong(1);
  const SongRef song = gameState().playSong;
  // The song remembers another mode than the lesson needs. While the tutorial is due, the normal
  // road is chosen regardless.
  song->IsHard() = SongMode::Cups;
  gameState().NeedTutorial = 1;
  GameFlow::LoadScene(SceneNames::Home);
  Play(1);
  EXPECT_EQ(gameState().playSong, song);
  EXPECT_EQ(ChosenMode(), SongMode::Normal);
}

TEST_F(DisplayTest, AResultEndsTheLessonAndOpensNoSong) {
  StartSong(1);
  SongData& tried = *gameState().playSong;
  tried.SetIsUnLock(0);  // the first song was left for this one
  // The result ends the tutorial, but must not unlock the song that happened to be played.
  GameScene::Instance()->ShowGameOver();
  EXPECT_EQ(gameState().NeedTutorial, 0);
  EXPECT_EQ(tried.IsUnLock(), 0);
}

TEST_F(DisplayTest, APauseInTheCountDownHoldsTheSongAndTheNextOneCountsAnew) {
  StartSong(2);
  const GameScene& song = *GameScene::Instance();
  Tap("pauseBtn");
  Tap("continue", "back");  // the second comes too late
  // Falls into the countdown, which lasts about 3 s.
  Play(1.5);
  EXPECT_TRUE(Shown(Panel().countDownPanel));
  host.engine().SetPaused(true);
  host.engine().SetPaused(false);
  const double stood = song.mPassedTime;
  // Longer than the rest of the countdown, so a count that went on behind the pause would have set
  // the song going.
  Play(5);
  EXPECT_TRUE(GameFlow::Exist<PauseWnd>());
  EXPECT_FALSE(Shown(Panel().countDownPanel));
  EXPECT_TRUE(RunTuning::Instance().IsPauseBtn);
  EXPECT_EQ(song.mPassedTime, stood);

  Tap("continue");
  // The 1.5 s counted before do not help: after 2.8 s the song still stands, and after 3.3 s it
  // runs.
  Play(2.8);
  EXPECT_EQ(song.mPassedTime, stood);
  Play(0.5);
  EXPECT_GT(song.mPassedTime, stood);
  EXPECT_TRUE(Shown(Panel().pauseBtn));
  EXPECT_FALSE(Shown(Panel().countDownPanel));
  EXPECT_THAT(errors, testing::IsEmpty());
}

}  // namespace
}  // namespace skip
