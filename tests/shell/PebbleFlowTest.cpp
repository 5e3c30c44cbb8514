/*
 * Follows the pebbles through surprise draws, the order of unlocking, trials and evening passes.
 * The fixture replaces two tables of the test data with five pebbles of known weights and bonuses,
 * so the expected numbers can be worked out from the rows. Tests wear a pebble by assigning
 * SelectedWeaponId, move the clock and let TryWeaponOver decide what is worn next.
 */
#include <gmock/gmock.h>

#include <map>

#include "data/TestTables.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/state/TestGroups.h"
#include "hub/PebbleFlow.h"
#include "shell/GameTuning.h"
#include "shell/RoomsAbove.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

using testing::ElementsAre;

class PebbleFlowTest : public testing::Test {
 protected:
  static Packaged Tables() {
    Packaged tables = TestTables();
    tables["tables/WeaponData.txt"] =
        "for people\nId\tUnlockType\tUnlockNum\tBuffList\tGunType\tWeight\tTryDuration\tIsNew\t"
        "IsNeedShowTryTips\n"
        "4001\t0\t0\t\t0\t10\t0\t0\t0\n"
        "4002\t1\t300\t5\t0\t5\t0\t3\t0\n"
        "4003\t6\t3\t20\t1\t9\t10\t0\t1\n"
        "4004\t1\t300\t\t0\t0\t0\t0\t0\n"
        "4005\t1\t300\t5\t0\t3\t0\t2\t0\n";
    tables["tables/ShopGroupData.txt"] =
        "for people\nid\tproductID\n1\t4001\n2\t4002\n3\t4003\n4\t4004\n5\t4005\n";
    return tables;
  }
  PebbleFlowTest() { gameState().InitAllData(); }
  static WeaponRef Pebble(int id) { return WeaponTable::Instance().GetItem(id); }
  static int Worn() { return gameState().mAccount->SelectedWeaponId; }
  RoomsAbove above;
  TestGame game{Tables()};
};

TEST_F(PebbleFlowTest, ASurpriseComesByItsWeight) {
  // Running sums of the weights 5, 0 and 3 of 4002, 4004 and 4005.
  EXPECT_THAT(GameFlow::GetNotUnlockArea(1), ElementsAre(5, 5, 8));
  EXPECT_THAT(GameFlow::GetNotUnlockArea(2), ElementsAre(9));
  std::map<int, int> found;
  for (int i = 0; i < 900; ++i) ++found[GameFlow::GetRandomUnlockIdQv(1)];
  // The figures fit whole draws from 0 to 8 that take the first sum not below them: 0 to 5 give
  // place 0, six ninths of 900, and 6 to 8 give place 2. Place 1 adds no weight, so it is never
  // drawn.
  EXPECT_NEAR(found[0], 600, 60);
  EXPECT_EQ(found[1], 0);
  EXPECT_NEAR(found[2], 300, 60);
  EXPECT_EQ(GameFlow::GetRandomUnlockIdQv(3), -1);
  // The -1 of an empty draw may be passed on as a place and gives no pebble.
  EXPECT_FALSE(GameFlow::GetWeaponIdByIndex(-1, 1));
}

TEST_F(PebbleFlowTest, WhatComesNext) {
  EXPECT_EQ(GameFlow::GetNextUnlockWeaponId(4001), 4002);
  EXPECT_EQ(GameFlow::GetNextUnlockWeaponId(4003), 4005);  // past the one without a bonus
  EXPECT_EQ(GameFlow::GetNextUnlockWeaponId(4005), -1);
  EXPECT_EQ(GameFlow::GetUnlockWeaponId(), 4005);  // the newest
  for (const int id : {4002, 4003, 4004, 4005}) Pebble(id)->SetIsUnlock(1);
  EXPECT_EQ(GameFlow::GetUnlockWeaponId(), -1);
}

TEST_F(PebbleFlowTest, AfterATrialTheOldPebbleComesBackAndItsBonusGoes) {
  Pebble(4002)->SetIsUnlock(1);
  gameState().mAccount->SelectedWeaponId = 4002;
  EXPECT_FLOAT_EQ(gameTuning().AddScoreGetRate, 1);
  Pebble(4003)->LastTryDateTime() = Now();
  gameState().mAccount->SelectedWeaponId = 4003;
  // Wearing it a second time must not make 4003 itself the pebble to go back to.
  gameState().mAccount->SelectedWeaponId = 4003;
  // The trial of 4003 lasts 10 minutes by its TryDuration, so after 9 it is still worn.
  game.SetTime(MakeDate(2024, 3, 15, 12) + std::chrono::minutes(9));
  GameFlow::TryWeaponOver();
  EXPECT_EQ(Worn(), 4003);
  game.SetTime(MakeDate(2024, 3, 15, 12) + std::chrono::minutes(10));
  EXPECT_FLOAT_EQ(gameTuning().AddScoreGetRate, 1.2f) << "a song may still be played with it";
  GameFlow::TryWeaponOver();
  EXPECT_EQ(Worn(), 4002);
  EXPECT_FLOAT_EQ(gameTuning().AddScoreGetRate, 1);

  gameState().mAccount->SelectedWeaponId = 4003;
  // No pebble has this id, so 4001 is worn instead.
  gameState().mAccount->WornBeforeTrial = 4777;
  GameFlow::TryWeaponOver();
  EXPECT_EQ(Worn(), 4001);

  gameState().OtherChannel = std::string(TestGroups::PebblesInTurn);
  gameState().mAccount->SelectedWeaponId = 4003;
  GameFlow::TryWeaponOver();
  EXPECT_EQ(Worn(), 4003) << "each song lends one";
}

TEST_F(PebbleFlowTest, AfterAnEveningPassTheOldPebbleComesBack) {
  Pebble(4002)->SetIsUnlock(1);
  gameState().mAccount->SelectedWeaponId = 4002;
  gameState().IsVIP = 1;
  // Two lent pebbles in a row: the one to return to stays 4002, the player's own, and doesn't
  // become 4003.
  for (const int lent : {4003, 4005}) gameState().mAccount->SelectedWeaponId = lent;
  gameState().IsVIP = 0;
  GameFlow::TryWeaponOver();
  EXPECT_EQ(Worn(), 4002);
}

TEST_F(PebbleFlowTest, TheTrialIsOfferedOnceADayUntilItIsTaken) {
  EXPECT_TRUE(GameFlow::NeedShowTryWeaponTipsWnd());
  GameFlow::pebbleDays().LastPopTryWeaponTime = Now();
  EXPECT_FALSE(GameFlow::NeedShowTryWeaponTipsWnd());
  game.SetTime(MakeDate(2024, 3, 16));
  EXPECT_TRUE(GameFlow::NeedShowTryWeaponTipsWnd());
  GameFlow::pebbleDays().TrialsRefused = 2;  // enough for a week
  EXPECT_FALSE(GameFlow::NeedShowTryWeaponTipsWnd());
  // Seven days after the last offer, on the 15th, the wait is over.
  game.SetTime(MakeDate(2024, 3, 22));
  EXPECT_TRUE(GameFlow::NeedShowTryWeaponTipsWnd());
  // As many trials as the UnlockNum in the row of 4003, after which it is no longer offered.
  Pebble(4003)->TryTimes() = 3;
  EXPECT_FALSE(GameFlow::NeedShowTryWeaponTipsWnd());
}

}  // namespace
}  // namespace skip
