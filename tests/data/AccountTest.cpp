/*
 * Checks what a player owns and what is kept of it from one start of the game to the next. The
 * fixture runs a test game with small tables, whose clock, time zone and storage the tests can
 * change. The usual course is to change the account, restart or kill the game, load the data again
 * and look at what came back. Advert counts, records and the day's revenue are checked in the same
 * way.
 */
#include <gmock/gmock.h>

#include "data/TestTables.h"
#include "data/account/PlayerAccount.h"
#include "data/account/ShopAdRecords.h"
#include "data/state/GameState.h"
#include "data/state/RecordStore.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SmallTables.h"
#include "data/tables/WeaponTable.h"
#include "engine/core/Messages.h"
#include "shell/FixedKeys.h"
#include "shell/MessageNames.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

using testing::ElementsAre;

class AccountTest : public testing::Test {
 protected:
  AccountTest() { gameState().InitAllData(); }
  // Asked for anew at each use, so that after a restart the tests see the account just loaded.
  PlayerAccount& Account() { return *gameState().mAccount; }
  void Restart() {
    // The game has to be up again before the data is loaded, as loading reads what was kept.
    game.Restart();
    gameState().InitAllData();
  }
  TestGame game{TestTables()};
};

TEST_F(AccountTest, BeginsAsThePackageSays) {
  EXPECT_EQ(Account().Gem, 150);
  EXPECT_EQ(Account().Name, "Guest");
  EXPECT_EQ(Account().TotalCrown, 0);
  EXPECT_EQ(Account().NeedUpExp, 100);
  // One skin id for each of two slots; SetSelectedSkinId takes the id first and then the slot.
  EXPECT_THAT(Account().GetSelectedSkinId(), ElementsAre(8956, 0));
  EXPECT_EQ(ShopSkinTable::Instance().GetItem(8956)->IsOwn(), 1);
  Account().Gem -= 50;
  Account().SetSelectedSkinId(7, 1);
  // No frame has ended since the changes, so an orderly restart has to save them itself.
  Restart();
  EXPECT_EQ(Account().Gem, 100);
  EXPECT_THAT(Account().GetSelectedSkinId(), ElementsAre(8956, 7));
}

TEST_F(AccountTest, AKilledGameKeepsWholePurchasesOnly) {
  // A purchase is two changes, to the gems and to the pebble, and one must not be kept without the
  // other.
  const auto buy = [&](int pebble, int price) {
    Account().Gem -= price;
    WeaponTable::Instance().GetItem(pebble)->SetIsUnlock(1);
  };
  buy(4002, 100);
  // The end of a frame saves; the second purchase gets none and is lost as a whole: 150 - 100 = 50
  // gems, with 4003 still locked.
  game.Frame();
  buy(4003, 50);  // the frame never ends
  game.Kill();
  gameState().InitAllData();
  EXPECT_EQ(Account().Gem, 50);
  EXPECT_EQ(WeaponTable::Instance().GetItem(4002)->IsUnlock(), 1);
  EXPECT_EQ(WeaponTable::Instance().GetItem(4003)->IsUnlock(), 0);
}

TEST_F(AccountTest, PlaysOnWhereNothingCanBeSaved) {
  game.BlockFolder();
  gameState().InitAllData();
  Account().Gem += 10;
  game.Frame();
  // The 150 of the package and 10 more: the account works on in memory.
  EXPECT_EQ(Account().Gem, 160);
}

TEST_F(AccountTest, StarsAndCrownsLiftToTheNextLevel) {
  int redrawn = 0;
  struct Bar : Mortal {
  } bar;
  engine().messages->Listen(MessageNames::UpdateResource, bar, [&] { ++redrawn; });
  // A star is worth 10.
  Account().TotalStar = 5;
  EXPECT_EQ(Account().Exp, 50);
  EXPECT_EQ(Account().Level, 1);
  Account().TotalCrown = 1;
  // Experience follows from the totals: 9 stars give 90 and the crown 20. Of these 110 the level
  // takes 100, 10 remain, and the totals start again at 0.
  Account().TotalStar = 9;
  EXPECT_EQ(Account().Level, 2);
  EXPECT_EQ(Account().Exp, 10) << "more than it took";
  EXPECT_EQ(Account().TotalStar, 0);
  EXPECT_EQ(Account().TotalCrown, 0);
  EXPECT_EQ(Account().NeedUpExp, 200);
  // Sent once for the new level, not for each change of stars or crowns.
  EXPECT_EQ(redrawn, 1);
  Account().TotalStar += 3;
  EXPECT_EQ(Account().Exp, 40);
  Restart();
  Account().TotalStar += 900;  // past two levels, to the top
  EXPECT_EQ(Account().Level, 4);
  // 903 stars and the 10 left over make 9040. Levels 2 and 3 take 200 and 300; level 4 is the top,
  // so the rest stays.
  EXPECT_EQ(Account().Exp, 9040 - 200 - 300);
}

TEST_F(AccountTest, DailyCountsBeginAnewOnANewDayAndOnlyThen) {
  // Days as the player's own clock shows them: leap day, new year, a clock set
  // back, a flight to the west.
  const struct {
    DateTime before, after;
    bool fresh;
  } cases[] = {
      {MakeDate(2024, 3, 15, 0, 1), MakeDate(2024, 3, 15, 23, 59), false},
      {MakeDate(2024, 3, 15, 23, 59), MakeDate(2024, 3, 16, 0, 1), true},
      {MakeDate(2024, 2, 28, 12), MakeDate(2024, 2, 29, 12), true},
      {MakeDate(2024, 2, 29, 12), MakeDate(2025, 2, 28, 12), true},
      {MakeDate(2024, 12, 31, 12), MakeDate(2025, 1, 1, 12), true},
      {MakeDate(2024, 3, 15, 12), MakeDate(2024, 3, 14, 12), false},
      {MakeDate(2031, 1, 1, 12), MakeDate(2024, 3, 15, 12), true},  // the clock was wrong
  };
  for (const auto& [before, after, fresh] : cases) {
    // Each case begins with a new player, and the time is set before the start because the day is
    // looked at while loading.
    SecurePrefs::DeleteAll();
    game.SetTime(before);
    Restart();
    Account().GoBoundsNum = 4;
    game.SetTime(after);
    // The clock going back by a day keeps the count, but going back by years starts it anew.
    // Otherwise a player whose clock had been far ahead would wait until that date.
    Restart();
    EXPECT_EQ(Account().GoBoundsNum, fresh ? 0 : 4) << DateTimeText(after);
  }
}

TEST_F(AccountTest, AChangedTimeZoneMovesTheDay) {
  game.SetTime(MakeDate(2024, 3, 15, 23));
  Restart();
  Account().GoBoundsNum = 4;
  game.offset = std::chrono::hours(2);  // it is 1 o'clock there
  // The moment is the same; the two hours alone carry the local day from the 15th to the 16th.
  Restart();
  EXPECT_EQ(Account().GoBoundsNum, 0);
}

TEST_F(AccountTest, EverySoManyAdvertsPayOnce) {
  ShopAdRecords& adverts = *gameState().mshopInChina;
  std::vector<bool> paid;
  // This one needs two adverts, so every second call pays and the count begins again.
  for (int i = 0; i < 4; ++i) paid.push_back(adverts.AddAdTimes("evening_pass_2"));
  EXPECT_THAT(paid, ElementsAre(false, true, false, true));
  EXPECT_FALSE(adverts.AddAdTimes("unknown"));
  EXPECT_FALSE(adverts.AddAdTimes("lake_favour_3"));
  Restart();
  EXPECT_EQ(gameState().mshopInChina->GetAdTimes("lake_favour_3"), "1/4");
  // A number where a name belongs: the saved list is dropped and all seven offers start from 0.
  SecurePrefs::SetString("ShopAdRecords", "[{\"productId\": 5}]");
  Restart();
  EXPECT_EQ(gameState().mshopInChina->shopAdDatas.size(), 7u);
  EXPECT_EQ(gameState().mshopInChina->GetAdTimes("lake_favour_3"), "0/4");
  // It cost more when the player began, and so did one that is no longer sold.
  SecurePrefs::SetString("ShopAdRecords", R"([
      {"productId": "gems", "shoptype": 5, "playerAdTimes": 4, "NeedAdTimes": 6},
      {"productId": "gone", "shoptype": 5, "playerAdTimes": 4, "NeedAdTimes": 6}])");
  Restart();
  // The saved 4 of 6 becomes 2 of the 3 needed now, so the next advert pays.
  EXPECT_EQ(gameState().mshopInChina->GetAdTimes("gems"), "2/3");
  EXPECT_TRUE(gameState().mshopInChina->AddAdTimes("gems"));
}

TEST_F(AccountTest, RecordsAreReadOnceAndKeptByTargetAndDay) {
  RecordStore& records = RecordStore::Instance();
  // Reading takes the target before the default, while writing takes the value before the target.
  EXPECT_EQ(records.GetRecordDataInt("best", 0, 5), 5);
  // A target below 0 counts as 0. The default of the first reading is remembered, so 8 is not
  // used.
  EXPECT_EQ(records.GetRecordDataInt("best", -5, 8), 5);  // the same key, already known
  records.SetRecordDataInt("best", 9, 1001);
  records.SetRecordDataForDayInt("played", 3);
  game.SetTime(MakeDate(2024, 3, 16));
  // The day is part of the key, so the 16th knows nothing of the 15th, whose value is still there
  // on going back.
  EXPECT_EQ(records.GetRecordDataForDayInt("played", 0), 0);
  game.SetTime(MakeDate(2024, 3, 15));
  EXPECT_EQ(records.GetRecordDataForDayInt("played", 0), 3);
  Restart();
  EXPECT_EQ(RecordStore::Instance().GetRecordDataInt("best", 1001, 0), 9);
  // The 5 from above was a default held in memory and was not saved.
  EXPECT_EQ(RecordStore::Instance().GetRecordDataInt("best", 0, 0), 0);
}

TEST_F(AccountTest, ADaysRevenueReportsOneMilestoneAtATime) {
  RecordStore& records = RecordStore::Instance();
  records.SetRecordDataStr(SavedKeys::UserType, "low", 0);
  EXPECT_EQ(records.PlayerRevenue(), 0);
  // The index of the next milestone, counting down; 9 would show that none was set.
  const auto milestone = [&] { return records.GetRecordDataInt(SavedKeys::TJ_Index, 0, 9); };
  records.SetPlayerRevenue(0.01);
  EXPECT_EQ(milestone(), 4);
  records.SetPlayerRevenue(0.016);  // past two of them
  EXPECT_EQ(milestone(), 3);
  // The same revenue again: the second milestone passed before is reported now. The amount is the
  // day's total and not an addition, so it stays 0.016.
  records.SetPlayerRevenue(0.016);
  EXPECT_EQ(milestone(), 2);
  EXPECT_EQ(records.PlayerRevenue(), 0.016);
  // A decimal comma is read like a point.
  records.SetRecordDataStr(SavedKeys::Total_Ads_Revenue, "1,25", 0);
  EXPECT_EQ(records.GetRevenue(SavedKeys::Total_Ads_Revenue), 1.25);
}

}  // namespace
}  // namespace skip
