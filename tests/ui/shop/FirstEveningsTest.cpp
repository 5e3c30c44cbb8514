/*
 * Simulates ten hours of play on the real tables to see how often something new turns up. Each
 * round plays one song, adds its length and the break after it to a clock counted in hours,
 * collects what the level now opens, and then buys until the gems run out. Gifts and purchases
 * alike end in Got, which measures the gap since the previous one. The tests then put limits on
 * the first pebble, the longest gap and the price still ahead.
 */
#include "data/tables/ShopTables.h"
#include "data/tables/SongTable.h"
#include "engine/files/Files.h"
#include "gameplay/song/PlayStats.h"
#include "hub/GameFlow.h"
#include "ui/UiFixture.h"
#include "ui/result/SongOutcome.h"
#include "ui/shop/PebbleDeals.h"

namespace skip {
namespace {

// Somebody plays for ten hours with the tables as they are: each song as often as the
// others, and always buys the cheapest thing that is for sale. No quiet pause helps.
class FirstEveningsTest : public UiTest {
 protected:
  void PlayFor(double hours, float progress) {
    while (now < hours) {
      PlayNext(progress);
      TakeWhatLevelsBring();
      while (BuyCheapest()) {
      }
    }
  }

  // Moves only in PlayNext, so everything taken after one song carries the same time and adds no
  // wait of its own.
  double now = 0;                        // hours
  double longestWait = 0, lastWish = 0;  // for something new
  double firstPebble = 0;
  // After PlayFor this is the price of the cheapest thing that could not be paid for, and 0 if
  // nothing was left for sale.
  int nextPrice = 0;

 private:
  static PlayerAccount& Account() { return *gameState().mAccount; }
  static bool HasLevel(int level) { return Account().GetUnlockStarOrCrownNum() >= level; }

  void PlayNext(float progress) {
    SongRef next;
    for (const SongRef& song : SongTable::Instance().GetAllItem())
      if (song->IsOpen() && (!next || played[song->SongId] < played[next->SongId])) next = song;
    // The strict comparison above leaves a tie to the song that stands first in the table.
    gameState().SetPlaySong(next);
    PlayStats& run = PlayStats::Instance();
    // A song played to its end earns 1, 2 and then 3 stars on its first three rounds; one broken
    // off stays at 2.
    run.StarCount = std::min(++played[next->SongId], progress < 1 ? 2 : 3);
    run.GameProgress = progress;
    run.PrefectCount = 1;
    run.DiamondGainCount = 3;
    SongOutcome::Settle(gameState().playSong);
    constexpr float kBetween = 25;  // seconds from one song to the next
    // A song of 120 seconds at progress 0.85 takes 102 + 25 = 127 seconds, about 0.035 hours.
    now += (Length(*next) * progress + kBetween) / 3600;
  }
  // The last stone's time.
  static float Length(const SongData& song) {
    const std::string chart = engine().package->Text("charts/" + song.Note).value();
    // Starting at size - 2 skips a newline that ends the chart, so the last row is found and not
    // an empty one.
    const std::size_t row = chart.rfind('\n', chart.size() - 2);
    // The number after the row's first tab is in milliseconds: 93500 gives 93.5 seconds.
    return std::stof(chart.substr(chart.find('\t', row) + 1)) / 1000;
  }

  void TakeWhatLevelsBring() {
    for (const SongRef& song : SongTable::Instance().GetAllItem())
      if (song->LockType() == SongLockType::Crowns && song->IsUnLock() == 0 &&
          HasLevel(song->GetUnlockNum(0)))
        song->SetIsUnLock(1), Got();
    for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem())
      if (StateOf(*pebble) == PebbleState::AtLevel && HasLevel(pebble->GetUnlockNum(0)))
        PebbleDeals::Keep(pebble), Got();
  }

  bool BuyCheapest() {
    nextPrice = 0;
    std::function<void()> take;
    const auto offer = [&](int price, std::function<void()> taken) {
      // Prices of 0 are passed over, since 0 in nextPrice means that nothing has been found yet.
      if (price > 0 && (nextPrice == 0 || price < nextPrice))
        nextPrice = price, take = std::move(taken);
    };
    for (const SongRef& song : SongTable::Instance().GetAllItem())
      if (!song->IsOpen() && song->LockType() == SongLockType::DIAMOND)
        offer(song->GetUnlockNum(0), [song] { song->SetIsUnLock(1); });
    for (const auto& ornament : ShopSkinTable::Instance().GetAllItem())
      if (ornament->IsUnlock() != 1)
        offer(ornament->cost, [ornament] { ornament->SetIsUnlock(1); });
    for (const WeaponRef& pebble : WeaponTable::Instance().GetAllItem()) {
      const PebbleState state = StateOf(*pebble);
      if (state == PebbleState::ForGems || state == PebbleState::GemsOrTry)
        offer(pebble->GetUnlockNum(0), [this, pebble] {
          PebbleDeals::Keep(pebble);
          if (firstPebble == 0) firstPebble = now;
        });
    }
    // Paying comes first: if it fails nothing is handed over, and nextPrice keeps the price that
    // was out of reach.
    if (!take || !GameFlow::PayCost(CostType::Gem, nextPrice)) return false;
    take();
    Got();
    return true;
  }
  void Got() {
    longestWait = std::max(longestWait, now - lastWish);
    lastWish = now;
  }

  std::map<int, int> played;
};

TEST_F(FirstEveningsTest, ThereIsAlwaysSomethingNewInReachAndNeverNothingLeft) {
  PlayFor(10, 1);
  EXPECT_LT(firstPebble, 0.5);
  EXPECT_LT(longestWait, 2);
  EXPECT_GT(nextPrice, 0);
  EXPECT_LT(nextPrice, 120000);
}

TEST_F(FirstEveningsTest, WhoFallsBeforeTheEndOfEachSongWaitsLittleLonger) {
  PlayFor(10, 0.85f);
  EXPECT_LT(firstPebble, 1);
  EXPECT_LT(longestWait, 2.5);
  EXPECT_GT(nextPrice, 0);
}

}  // namespace
}  // namespace skip
