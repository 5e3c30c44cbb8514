/*
 * Plays rewarded pauses through on a clock that the tests move by hand. Ask sets the input mask
 * and requests a pause, which ends either in OnAdRewarded on the receiver or in the refusal
 * callback, and the tests count both. Wait supplies the frames in which a card runs its time and
 * the cooling time after a paid one passes.
 */
#include <gmock/gmock.h>

#include "data/TestTables.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/audio/Audio.h"
#include "hub/GameFlow.h"
#include "services/adverts/HouseCards.h"
#include "shell/RoomsAbove.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

using testing::ElementsAre;

struct Asker : Mortal, AdRewardReceiver {
  void OnAdRewarded() override { ++paid; }
  int paid = 0;
};

class AdvertsTest : public testing::Test {
 protected:
  AdvertsTest() {
    gameState().InitAllData();
    gameState().advcoldtime = 30;
  }
  void Ask(Asker& who) {
    screens().SetInputMask(true);  // as every screen does while it waits
    GameFlow::ShowRewardAd(
        RewardAdType::Continue, [this] { ++refused; }, &who);
  }
  void Wait(double seconds) {
    // The sum of the steps is not exact: ten times 0.1 stays just below 1, so Wait(1) gives eleven
    // frames. The tests therefore keep some distance from the moment of payment.
    for (double t = 0; t < seconds; t += 0.1) game.Frame(0.1);
  }

  // Members are built in this order, so the rooms above stand before the game starts and are still
  // there when it ends.
  RoomsAbove above;
  TestGame game{TestTables()};
  Asker asker;
  int refused = 0;
};

TEST_F(AdvertsTest, StayingIsPaidOnce) {
  game.engine->clock.SetTimeScale(0.5f);  // as after a fall; the card does not mind
  Ask(asker);
  Wait(4.5);
  EXPECT_EQ(asker.paid, 0);
  EXPECT_TRUE(game.engine->audio->IsHushed());
  Wait(1);
  EXPECT_EQ(asker.paid, 1);
  EXPECT_FALSE(game.engine->audio->IsHushed());
  HouseCards::Instance().Leave();  // a tap that came too late
  Wait(10);
  EXPECT_EQ(asker.paid, 1);
  EXPECT_EQ(refused, 0);
}

TEST_F(AdvertsTest, LeavingEarlyIsRefusedOnceAndTheScreenIsFreeAgain) {
  Ask(asker);
  Wait(2);
  HouseCards::Instance().Leave();
  Wait(10);
  EXPECT_EQ(asker.paid, 0);
  EXPECT_EQ(refused, 1);
  EXPECT_FALSE(RoomsAbove::mask);

  Ask(asker);  // at once: only a pause that was stayed through makes the next one wait
  HouseCards::Instance().Leave();
  Ask(asker);
  Wait(6);
  EXPECT_EQ(asker.paid, 1);
}

TEST_F(AdvertsTest, OneAtATimeAndNotTooSoonAfterTheLast) {
  Asker second;
  Ask(asker);
  Ask(second);
  EXPECT_EQ(refused, 1);
  Wait(6);
  EXPECT_EQ(asker.paid, 1);
  // The first card is gone by now, so this refusal comes from the cooling time of 30 seconds that
  // its payment began.
  Ask(second);
  EXPECT_EQ(refused, 2);
  Wait(30);
  Ask(second);
  Wait(6);
  EXPECT_EQ(second.paid, 1);
  EXPECT_EQ(gameState().mAccount->AdvShow, 3);
}

TEST_F(AdvertsTest, ThirtyADay) {
  // Without a cooling time the pauses can follow each other directly, and only the daily limit is
  // left to refuse one.
  gameState().advcoldtime = 0;
  for (int i = 0; i < 31; ++i) {
    Ask(asker);
    Wait(5.5);
    // The thirtieth pause is the one with i = 29, and after it nothing is offered. The
    // thirty-first is still asked for, and brings the one refusal and the toast.
    EXPECT_EQ(adverts().AreOffered(), i < 29) << i;
  }
  EXPECT_EQ(asker.paid, 30);
  EXPECT_EQ(refused, 1);
  EXPECT_THAT(RoomsAbove::toasts, ElementsAre("advert_daily_limit"));
  game.SetTime(MakeDate(2024, 3, 16, 0, 1));
  EXPECT_TRUE(adverts().AreOffered());
  Ask(asker);
  Wait(5.5);
  EXPECT_EQ(asker.paid, 31);
}

TEST_F(AdvertsTest, ASongThatWasRestedForStaysSoWhateverIsRestedForInIt) {
  GameFlow::ShowRewardAd(RewardAdType::UnlockSong, {}, &asker);
  // Has to outlast both the card and the 30 seconds after it, or the next request would be
  // refused.
  Wait(36);
  Ask(asker);  // to go on after a fall
  Wait(6);
  EXPECT_EQ(asker.paid, 2);
  EXPECT_TRUE(gameState().ShowAdvEnterGame);
}

TEST_F(AdvertsTest, AScreenThatIsGoneGetsNothing) {
  {
    // Dies at the end of the block while its card is still up. The payment then has to notice this
    // and report an error instead of calling a receiver that is gone.
    Asker closed;
    Ask(closed);
  }
  Wait(6);
  EXPECT_THAT(game.errors, testing::Contains(testing::HasSubstr("nobody to take it")));
}

TEST_F(AdvertsTest, PlayersWhoWantNoCardsSeeNone) {
  game.engine.reset();
  // Written while no engine runs, so the one that Restart brings up finds the file in place.
  Files::WritePath(game.folder / "player/settings.json", R"({"houseCards": false})");
  game.Restart();
  gameState().InitAllData();
  Ask(asker);
  EXPECT_EQ(refused, 1);
  EXPECT_FALSE(HouseCards::Instance().Showing());
}

}  // namespace
}  // namespace skip
