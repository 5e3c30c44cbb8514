/*
 * Checks what owned pebbles add to the tuning rates and what happens when one of them leaves the
 * table. The fixture supplies its own WeaponData and BuffData, and InitAllData runs after each
 * start, before the results are looked at. A newer table is played by rewriting the file and
 * restarting.
 */
#include <gtest/gtest.h>

#include "data/TestTables.h"
#include "data/account/Pebbles.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/BuffTable.h"
#include "engine/files/Files.h"
#include "shell/GameTuning.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

constexpr const char* kPebbles =
    "for people\nId\tUnlockType\tUnlockNum\tBuffList\tGunType\n"
    "4001\t0\t0\t\t0\n4002\t1\t300\t5\t0\n4003\t1\t300\t20\t1\n4004\t1\t300\t5\t0\n";

class PebblesTest : public testing::Test {
 protected:
  static Packaged Tables() {
    Packaged tables = TestTables();
    tables["tables/WeaponData.txt"] = kPebbles;
    tables["tables/BuffData.txt"] = "for people\nId\tMaxLevel\tLevelValue\n5\t2\t5,8\n20\t1\t20\n";
    return tables;
  }
  PebblesTest() { gameState().InitAllData(); }
  void Restart() {
    game.Restart();
    gameState().InitAllData();
  }
  static WeaponRef Pebble(int id) { return WeaponTable::Instance().GetItem(id); }
  TestGame game{Tables()};
};

TEST_F(PebblesTest, EachOwnedOneBringsItsShareAsLongAsItIsOwned) {
  EXPECT_FLOAT_EQ(gameTuning().AddGoldGetRate, 1);
  for (const int id : {4002, 4003, 4004}) Pebble(id)->SetIsUnlock(1);
  // Pebbles with the same buff add up: 4002 and 4004 bring 5 percent each, so 1.1; at level 2 it
  // is 8 each, so 1.16.
  EXPECT_FLOAT_EQ(gameTuning().AddGoldGetRate, 1.1f);
  EXPECT_FLOAT_EQ(gameTuning().AddScoreGetRate, 1.2f);
  BuffTable::Instance().GetItem(5)->BuffUpLevel();
  Restart();
  EXPECT_FLOAT_EQ(gameTuning().AddGoldGetRate, 1.16f);
  EXPECT_FLOAT_EQ(gameTuning().AddScoreGetRate, 1.2f);
}

TEST_F(PebblesTest, OneThatANewerTableLacksIsPaidBackOnce) {
  for (const auto& [id, gems] : {std::pair{4002, 300}, {4003, 500}}) {
    // The receipt for 4003 says 500 where the table asks 300, which shows that the refund goes by
    // the receipt.
    Pebbles::KeepReceipt(id, gems);
    Pebble(id)->SetIsUnlock(1);
  }
  gameState().mAccount->SelectedWeaponId = 4003;
  const int gems = gameState().mAccount->Gem;
  std::string newer = kPebbles;
  newer.erase(newer.find("4003"), newer.find("4004") - newer.find("4003"));
  Files::WritePath(game.folder / "package/tables/WeaponData.txt", newer);
  Restart();
  EXPECT_EQ(gameState().mAccount->Gem, gems + 500);
  EXPECT_EQ(gameState().mAccount->SelectedWeaponId, 4001);
  Restart();
  // The second start finds nothing left to pay back, so the gems stay as they are.
  EXPECT_EQ(gameState().mAccount->Gem, gems + 500);
  Files::WritePath(game.folder / "package/tables/WeaponData.txt", kPebbles);
  Restart();
  EXPECT_EQ(Pebble(4003)->IsUnlock(), 0) << "it is back, and for sale";
  EXPECT_EQ(Pebble(4002)->IsUnlock(), 1);
}

}  // namespace
}  // namespace skip
