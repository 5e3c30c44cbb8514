/*
 * Lets the pebble miss a stone in a running game and checks what the revive offer does next: its
 * countdown, its price, its ways out and the touches it must ignore. A typical test starts a song,
 * falls, taps or waits, and then compares Place() with the windows it expects. Coins, the counters
 * in gameState() and the collected log errors show whether a way out took effect just once.
 * NeedTutorial decides which kind of fall is tested, so it is set to 0 between the start of the
 * song and the fall wherever the lesson must not step in.
 */
#include "PlayedGame.h"
#include "engine/core/Prototype.h"
#include "engine/core/World.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Text.h"
#include "gameplay/song/PlayStats.h"
#include "services/adverts/HouseCards.h"
#include "shell/doors/Adverts.h"
#include "ui/ingame/InGameWnd.h"
#include "ui/ingame/ReviveFocusOnHelper.h"
#include "ui/ingame/ReviveWnd.h"
#include "ui/ingame/TutorialWnd.h"
#include "ui/text/LanguageManager.h"

namespace skip {
namespace {

class FallTest : public PlayedGame {
 protected:
  // A song in which a revive has its price.
  void FallInAnotherSong() {
    StartSong(2);
    gameState().NeedTutorial = 0;
    Fall();
  }
  // The name hides the component of the same name inside this fixture and its tests, so the
  // component has to be written skip::Text there.
  static std::string Text(const char* control) {
    return ReviveWnd::Instance().WndObject()->Control(control)->Get<skip::Text>()->GetText();
  }
  // Where the player is now.
  static std::string Place() {
    // Each state that holds adds its word, so comparing the whole text also proves that the others
    // do not hold: "offer " means that no song is playing behind the offer. A pause window has no
    // word and leaves the text empty.
    std::string place;
    const GameScene* song = GameScene::Instance();
    if (song && song->IsPlaying()) place += "song ";
    if (GameFlow::Exist<PrepareWnd>() || GameFlow::Exist<GuideWnd>()) place += "start ";
    if (GameFlow::Exist<SettlementWndNew>()) place += "result ";
    if (GameFlow::Exist<ReviveWnd>()) place += "offer ";
    return place;
  }
};

TEST_F(FallTest, TheOfferCountsEachSecondOnceAndThenEndsTheRun) {
  FallInAnotherSong();
  std::vector<std::string> seen;
  while (GameFlow::Exist<ReviveWnd>()) {
    // Only a change is noted, so the many frames that show "5" give one entry. A number that came
    // back later would be noted again and fail the comparison below.
    if (seen.empty() || seen.back() != Text("seconds")) seen.push_back(Text("seconds"));
    // Ends the loop if the countdown keeps changing without closing the offer.
    ASSERT_LT(seen.size(), 10u);
    Frame();
  }
  EXPECT_THAT(seen, testing::ElementsAre("5", "4", "3", "2", "1", "0"));
  EXPECT_EQ(Place(), "result ");
  EXPECT_THAT(errors, testing::IsEmpty());
}

// Who is still reading what a fall means goes on with the lesson, whichever offer it is.
class FirstFallTest : public FallTest, public testing::WithParamInterface<const char*> {};

TEST_P(FirstFallTest, TheTimeOfTheVeryFirstOfferEndsInTheSongThatOfTheNextInItsResult) {
  engine().templates->guests = {GetParam()};
  StartSong(2);
  Fall();
  // ReviveWnd is expected only for the guest with an empty name. Fall() copes with either offer,
  // as it waits for a control named "continue" and not for a window.
  EXPECT_EQ(GameFlow::Exist<ReviveWnd>(), engine().templates->guests[0].empty());
  // Nobody touches the first offer, and the song has to go on by itself. After the second fall the
  // same idleness must lead to the result.
  Play(10);
  EXPECT_EQ(Place(), "song ");
  Fall();
  Play(7);
  EXPECT_EQ(Place(), "result ");
  EXPECT_THAT(errors, testing::IsEmpty());
}
TEST_P(FirstFallTest, AnOfferEndsAlsoWhereItsTemplateLacksWhatShowsItsTime) {
  engine().templates->guests = {GetParam()};
  StartSong(2);
  gameState().NeedTutorial = 0;
  Fall();
  // The object is reached through the helper, so it has to be fetched before the helper is
  // destroyed.
  Object& offer = engine().world->FindComponents<ReviveFocusOnHelper>().at(0)->object();
  offer.Get<ReviveFocusOnHelper>()->Destroy();
  offer.Control("timeLeft")->Destroy();
  Play(2);
  EXPECT_THAT(errors, testing::IsEmpty()) << "it can do without a ring";
  // Now the last control is gone too. Two and six seconds together outlast the count from 5 to 0,
  // so the run must end although nothing can show the time.
  offer.Control("offer")->Destroy();
  Play(6);
  EXPECT_EQ(Place(), "result ");
}
INSTANTIATE_TEST_SUITE_P(Offers, FirstFallTest, testing::Values("", "shortRevive"));

TEST_F(FallTest, TheLessonSaysWhatWasMissingAndAsksForAFingerAsLongAsThereIsNone) {
  const auto asks = [] { return InGameWnd::Instance().Need("UpPausePanel").IsActive(); };
  StartSong(2);
  Fall();
  Tap("continue");
  Play(1);
  EXPECT_EQ(TutorialWnd::Instance().Need<skip::Text>("missText").GetText(),
            Localization::Name("miss_hint"));
  EXPECT_EQ(TutorialWnd::Instance().Need<AlphaGroup>("hints").alpha, 1);
  EXPECT_FALSE(asks()) << "one word at a time";
  Fall();
  Tap("retry");
  // This has to follow Fall(), which sets the steering back to Land. With no steering, Frame()
  // lifts the finger once and then sends nothing more.
  steers.reset();  // a single touch, and then none
  if (Until("mStartArea")) Tap("mStartArea");
  // Without a finger the pebble falls unaided. Fall() would not do here, because it would put the
  // finger back.
  for (int fall = 0; fall < 2; ++fall) {
    if (Until("continue")) Tap("continue");
    for (int second = 0; second < 5; ++second) {
      Play(1);
      EXPECT_TRUE(asks()) << second;
    }
  }
  steers = DriveProbe::Steering::Land;
  Play(1);
  EXPECT_FALSE(asks());
}

TEST_F(FallTest, AfterTheFirstFallTheLessonSaysOneWordAtATimeAndGoesOn) {
  // The names of all visible hints are joined, so two at once would give a text like
  // "steermissHint" and fail.
  const auto said = [] {
    std::string words;
    for (const char* hint : {"steer", "middle", "missHint"})
      if (TutorialWnd::Instance().Need<AlphaGroup>(hint).alpha > 0) words += hint;
    return words;
  };
  StartSong(0.3);
  Fall();
  Tap("continue");
  Play(1);
  EXPECT_EQ(said(), "missHint");
  Play(4);
  // Makes sure that the song is still early enough for the next check to mean something.
  EXPECT_LT(GameScene::Instance()->mPassedTime, 8);
  EXPECT_EQ(said(), "steer") << "the first stone that asks for it is still to come";
}

// The hand that steered comes down again before anything can be read.
TEST_F(FallTest, WhatFollowsASongTakesNoTouchBeforeItIsSeen) {
  // Forty fingers cover a grid of four columns and ten rows, going down on even frames and up on
  // odd ones, nine times in all. Finger 7, for example, touches (450, 100) under the id 8; id 0
  // stays free for steering.
  const auto touchEverywhere = [this] {
    for (int frame = 0; frame < 18; ++frame, Frame())
      for (int finger = 0; finger < 40; ++finger)
        engine().input->Push({frame % 2 == 0 ? InputEvent::Kind::Down : InputEvent::Kind::Up,
                              1 + finger,
                              Vec2(90 + 120 * (finger % 4), 80 * (finger / 4) + 20),
                              {}});
  };
  StartSong(2);
  gameState().NeedTutorial = 0;
  // Fall() would return only once "continue" can be touched. The touches here must begin in the
  // first frame in which the offer exists, so the miss is steered by hand.
  steers = DriveProbe::Steering::Miss;
  while (!GameFlow::Exist<ReviveWnd>()) Frame();
  steers.reset();
  const int coins = gameState().mAccount->ResCoin;
  touchEverywhere();
  EXPECT_EQ(Place(), "offer ");
  EXPECT_EQ(gameState().mAccount->ResCoin, coins);
  EXPECT_FALSE(HouseCards::Instance().Showing());

  // The ban on touches must also end: the button has to be within reach inside one second.
  Until("noThanks", 1);
  Tap("noThanks");
  touchEverywhere();
  Play(1);
  EXPECT_EQ(Place(), "result ");
}

TEST_F(FallTest, ACardLeftEarlyLetsTheOfferGoOnFromWhereItStood) {
  FallInAnotherSong();
  Play(2.5);
  const std::string left = Text("seconds");
  EXPECT_TRUE(engine().renderer->KeepsScene());
  Tap("continue");
  ASSERT_TRUE(HouseCards::Instance().Showing());
  // Three seconds would move the number on if the countdown ran behind the card. It must read the
  // same after the card is left.
  Play(3);
  EXPECT_FALSE(engine().renderer->KeepsScene());  // one sees the lake
  HouseCards::Instance().Leave();
  Play(0.1);
  EXPECT_EQ(Text("seconds"), left);
  Play(4);
  EXPECT_EQ(Place(), "result ");
}

TEST_F(FallTest, BehindAnotherWindowNoRunIsLost) {
  StartSong(2);
  gameState().NeedTutorial = 0;
  steers = DriveProbe::Steering::Miss;
  while (!GameScene::Instance()->HasFallen()) Frame();
  steers = DriveProbe::Steering::Land;
  // The focus goes after the fall but before the offer is up, so the offer has to appear and hold
  // its time unfocused. Twenty seconds are far more than its count of five.
  host.engine().SetFocused(false);
  Play(20);
  EXPECT_EQ(Place(), "offer ") << "its seconds wait";
  host.engine().SetFocused(true);
  Tap("continue");
  host.engine().SetFocused(false);
  Play(20);
  // The revive has been granted, but the song must not run on unseen: it waits in the pause
  // window.
  EXPECT_EQ(Place(), "");
  ASSERT_TRUE(GameFlow::Exist<PauseWnd>());
  Tap("continue");  // some desktops give no focus for it
  Play(4);
  EXPECT_EQ(Place(), "song ");
}

TEST_F(FallTest, ACardOrACoinBringsThePebbleBackToTheStoneItMissed) {
  FallInAnotherSong();
  const int coins = gameState().mAccount->ResCoin;
  const double fellAt = GameScene::Instance()->mPassedTime;
  Tap("continue");
  // The card runs its full length here, which earns the revive without a coin.
  Play(HouseCards::kLength + 0.2);
  EXPECT_EQ(gameState().TodayReviveTimes, 1);
  EXPECT_EQ(gameState().mAccount->ResCoin, coins);
  Play(3.5);
  EXPECT_EQ(Place(), "song ");
  // The song has been playing again by now, so a time this close to the fall shows that it resumed
  // at the missed stone and not at its beginning.
  EXPECT_NEAR(GameScene::Instance()->mPassedTime, fellAt, 1);

  Fall();
  Tap("reviveCoin");
  EXPECT_EQ(gameState().mAccount->ResCoin, coins - 1);
  Play(4);
  EXPECT_EQ(Place(), "song ");
  EXPECT_EQ(PlayStats::Instance().lifeNum, 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

// A service that lets the player wait for its answer.
struct SlowAdverts : Adverts {
  bool AreOffered() const override { return true; }
  void ShowRewardAd(RewardAdType, std::function<void()> no, RefTo<AdRewardReceiver> source,
                    std::string_view) override {
    // Nothing is answered here. The refusal and the receiver are kept in statics, so the test can
    // answer when it likes without holding the instance that the door makes.
    ++requests, refuse = std::move(no), receiver = source;
  }
  static inline int requests = 0;
  static inline std::function<void()> refuse;
  static inline RefTo<AdRewardReceiver> receiver;
};

TEST_F(FallTest, WhileAnAnswerIsAwaitedNothingElseCountsAndALateOneDoesNothing) {
  // Put() returns the former maker, which the last line of the test puts back.
  const auto real = Door<Adverts>::Put(
      []() -> std::unique_ptr<Adverts> { return std::make_unique<SlowAdverts>(); });
  gameState().EnterReviveCount = 1;
  FallInAnotherSong();
  Tap("continue");
  for (const char* other : {"continue", "retry", "reviveCoin", "nextSong", "noThanks"}) Tap(other);
  // Ten seconds would use up the countdown, so it must stand still while the answer is awaited.
  // The second "continue" must not ask again either.
  Play(10);
  EXPECT_EQ(Place(), "offer ");
  EXPECT_EQ(SlowAdverts::requests, 1);

  SlowAdverts::refuse();
  Tap("noThanks");
  Play(0.1);
  // The offer was refused and then declined, so both a second refusal and a reward come too late.
  // Neither may revive the pebble or settle the run twice.
  SlowAdverts::refuse();
  SlowAdverts::receiver.Get()->OnAdRewarded();
  Play(5);
  EXPECT_EQ(Place(), "result ");
  EXPECT_EQ(gameState().SettlementTimes, 1);
  EXPECT_THAT(errors, testing::IsEmpty());
  Door<Adverts>::Put(real);
}

TEST_F(FallTest, TheNextSongIsFoundBehindOneThatHasGone) {
  const SongTable& songs = SongTable::Instance();
  StartSong(2);
  gameState().NeedTutorial = 0;
  songs.GetSongBySortId(2)->TabType = 1;  // the catalogue leaves it out
  Fall();
  Tap("nextSong");
  Play(HouseCards::kLength + 2);
  // The list has closed the gap, so its second entry is now the song after the one taken out.
  EXPECT_EQ(gameState().playSong, songs.GetAllItem().at(1));
  EXPECT_THAT(errors, testing::IsEmpty());
}

// Two fingers on two ways out: the first holds, and nothing is left behind.
TEST_F(FallTest, OfTwoWaysOutTakenAtOnceOneHolds) {
  const std::pair<std::string, std::string> kEnds[] = {{"continue", "song "},
                                                       {"retry", "start "},
                                                       {"reviveCoin", "song "},
                                                       {"nextSong", "start "},
                                                       {"noThanks", "result "}};
  gameState().EnterReviveCount = 1;
  FallInAnotherSong();
  // Each of the five rounds that begin with reviveCoin costs one coin, so the offer can be paid to
  // the end.
  gameState().mAccount->ResCoin = 100;
  for (const auto& [first, end] : kEnds)
    for (const auto& [second, other] : kEnds) {
      SCOPED_TRACE(first + " and " + second);
      const int coins = gameState().mAccount->ResCoin, runs = gameState().SettlementTimes;
      // Both fingers go down in the same frame, the first control's being pushed first, and its
      // end is the one expected. All 25 ordered pairs are tried, also a control with itself.
      Tap(first, second);
      Play(HouseCards::kLength + 4);
      EXPECT_EQ(Place(), end);
      EXPECT_EQ(gameState().mAccount->ResCoin, coins - (first == "reviveCoin" ? 1 : 0));
      EXPECT_EQ(gameState().SettlementTimes, runs + (end == "song " ? 0 : 1));
      // Leads back into a song for the next round. Place() is asked again on the next line, so a
      // round that ended in the result passes through the start window as well.
      if (Place() == "result ") Tap("replay"), Play(1);
      if (Place() == "start ") Tap("mStartArea"), Play(1);
      Fall();
    }
  EXPECT_THAT(errors, testing::IsEmpty());
}

}  // namespace
}  // namespace skip
