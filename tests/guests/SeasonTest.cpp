/*
 * Checks the season's data: daily tasks, snowflakes, gifts and the dates between which all this is
 * open. The fixture builds a game with one task and two gifts and sets its clock to December.
 * Tests move the clock, restart the game or write a remote end date, then ask the season's
 * singleton again. What must last is checked across restarts, because the tasks and the snowflakes
 * are saved.
 */
#include <gtest/gtest.h>

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/WeaponTable.h"
#include "engine/files/Files.h"
#include "guests/season/ChristmasData.h"
#include "guests/season/SeasonTables.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

class SeasonTest : public testing::Test {
 protected:
  SeasonTest() { Begin(MakeDate(2026, 12, 10)); }
  // The clock is set before the restart, so that the new game sees the new date from its first
  // moment; the state is initialised last, in the restarted game.
  void Begin(DateTime now) {
    game.SetTime(now);
    game.Restart();
    gameState().InitAllData();
  }
  static ChristmasData& Season() { return ChristmasData::Instance(); }
  // Ends the season by a remote date that lies before all dates used here.
  static void End() { SecurePrefs::SetString("Remote.Xmas_Over_Time", "2024_1_6_23_59_59"); }

  // Task 5 wants 2 songs and pays 12. Gift 1 gives 20 from 5 snowflakes on and is renewed daily;
  // gift 2 gives 2 from 10 on, once.
  TestGame game{{{"tables/TaskConfigData.txt",
                  "tasks\nId\tInfo\tType\tTargetCount\tRewardType\tRewardNum\n"
                  "5\tsing\t3\t2\t0\t12\n"},
                 {"tables/GiftData.txt",
                  "gifts\nId\tType\tNum\tTargetCount\tIsDailyRefresh\n"
                  "1\t2\t20\t5\t1\n2\t1\t2\t10\t0\n"}}};
};

TEST_F(SeasonTest, TasksCountAndPayOnce) {
  // Sharing doesn't count for this task, and the third song finds it full, so the text stays at
  // 2/2.
  for (const TaskType type :
       {TaskType::Share, TaskType::ThreeStarSong, TaskType::ThreeStarSong, TaskType::ThreeStarSong})
    Season().TryFinishDailyTask(type);
  EXPECT_TRUE(Season().taskList[0].IsFinished);
  EXPECT_EQ(Season().taskList[0].ToString(), "5: 2/2");

  game.Restart();  // in the middle of the day
  ASSERT_EQ(Season().taskList.size(), 1u);
  Season().taskList[0].Receive();
  // The second call pays nothing, or there would be 24 snowflakes.
  Season().taskList[0].Receive();
  EXPECT_EQ(Season().SnowNum(), 12);
  EXPECT_EQ(SecurePrefs::GetInt("SnowNum", 0), 125);  // in disguise
  game.Restart();
  EXPECT_TRUE(Season().taskList[0].RewardReceived);
  End();
  // Once the season is over the number can't be changed, so the 12 remain.
  Season().SetSnowNum(40);
  EXPECT_EQ(Season().SnowNum(), 12);
}

TEST_F(SeasonTest, ANewDayBringsNewTasksAndAnotherBox) {
  Season().TryFinishDailyTask(TaskType::ThreeStarSong);
  Season().TailyTaskChestReceived = 1;
  // A restart late on the same day keeps the count and the opened box; two minutes later, past
  // midnight, both are back at 0.
  Begin(MakeDate(2026, 12, 10, 23, 59));
  EXPECT_EQ(Season().taskList.at(0).NowCount, 1);
  EXPECT_EQ(Season().TailyTaskChestReceived, 1);
  Begin(MakeDate(2026, 12, 11, 0, 1));
  EXPECT_EQ(Season().taskList.at(0).NowCount, 0);
  EXPECT_EQ(Season().TailyTaskChestReceived, 0);
}

TEST_F(SeasonTest, WhatIsDoneAfterMidnightCountsForTheNewDay) {
  Season().TryFinishDailyTask(TaskType::ThreeStarSong);
  game.SetTime(MakeDate(2026, 12, 11, 0, 5));  // the game has gone on all the time
  Season().TryFinishDailyTask(TaskType::ThreeStarSong);
  Season().InitDailyTask();  // as the window of the tasks does when it opens
  // The song before midnight belongs to the old day. A count of 2 would mean that the change of
  // day went unnoticed while the game was open.
  EXPECT_EQ(Season().taskList.at(0).NowCount, 1);
}

TEST_F(SeasonTest, ABrokenTaskFileIsAnEmptyList) {
  // Covers no content, a wrong header, an Id that isn't a number, JSON that doesn't parse and a
  // version other than 1.
  for (const char* content : {"", "garbage", "skipstone 1 daily tasks\n[{\"Id\": \"x\"}]",
                              "skipstone 1 daily tasks\n[{]", "skipstone 2 daily tasks\n[]"}) {
    Season();
    engine().files->Write("saved/tasks", content);
    Season().InitDailyTask();
    EXPECT_TRUE(Season().taskList.empty()) << content;
  }
}

TEST_F(SeasonTest, TellsLivingSnowflakeListenersOnce) {
  struct Counter : Mortal, ISnowflakeNumListener {
    void OnSnowflakeNumChange() override { ++*told; }
    int* told;
  };
  int told = 0;
  auto gone = std::make_unique<Counter>();
  Counter counter;
  // Both listeners share one number, so a call to the destroyed one, or a second call to the
  // other, would show as more than 1.
  gone->told = counter.told = &told;
  Season().AddSnowflakeNumListener(counter);
  Season().AddSnowflakeNumListener(counter);
  Season().AddSnowflakeNumListener(*gone);
  gone.reset();
  Season().SetSnowNum(3);
  EXPECT_EQ(told, 1);
}

TEST_F(SeasonTest, ItEndsWithTheHolidaysOrWhenSaidFromAfar) {
  // Without a remote date the season ends on the sixth of January after it began.
  EXPECT_EQ(Season().XmasOverTime(), MakeDate(2027, 1, 6, 23, 59, 59));
  Begin(MakeDate(2027, 1, 6, 12));
  EXPECT_TRUE(Season().DuringChristmas());
  Begin(MakeDate(2027, 1, 7));
  EXPECT_FALSE(Season().DuringChristmas());
  SecurePrefs::SetString("Remote.Xmas_Over_Time", "2027_12_31_23_59_59");
  EXPECT_EQ(Season().XmasOverTime(), MakeDate(2027, 12, 31, 23, 59, 59));
  // The remote date is read as UTC: two hours ahead of it, 23:59:59 on 31 December becomes 1:59:59
  // on 1 January.
  game.offset = std::chrono::hours(2);
  Begin(MakeDate(2027, 1, 7));
  EXPECT_EQ(Season().XmasOverTime(), MakeDate(2028, 1, 1, 1, 59, 59)) << "it ends in UTC";
  // A date that can't be read, such as one with month 13, gives the built-in end. That one is
  // local time, so the offset of two hours doesn't move it.
  for (const char* broken : {"", "tomorrow", "2024_12", "2024_13_1_0_0_0"}) {
    SecurePrefs::SetString("Remote.Xmas_Over_Time", broken);
    EXPECT_EQ(Season().XmasOverTime(), MakeDate(2027, 1, 6, 23, 59, 59)) << broken;
  }
  SecurePrefs::SetString("Remote.Xmas_Over_Time", "");
  // The season comes back in later years: it opens on 1 December, and early January still belongs
  // to the winter before.
  for (const auto& [day, winter] : {std::pair{MakeDate(2027, 11, 30), false},
                                    {MakeDate(2027, 12, 1), true},
                                    {MakeDate(2029, 1, 3), true},
                                    {MakeDate(2029, 1, 7), false}}) {
    Begin(day);
    EXPECT_EQ(Season().DuringChristmas(), winter) << ShortDateText(day);
  }
}

TEST_F(SeasonTest, AGiftPaysOnceOrOnceADayAndCostsNoSnowflakes) {
  const auto daily = GiftTable::Instance().GetItem(1), once = GiftTable::Instance().GetItem(2);
  const auto take = [&] { daily->Receive(), once->Receive(); };
  const PlayerAccount& account = *gameState().mAccount;
  const int gems = account.Gem;
  take();
  EXPECT_EQ(account.Gem, gems);  // not yet
  Season().SetSnowNum(10);
  // Taken twice on one day, each gift pays once: 20 gems and 2 coins. The next day just the daily
  // one pays again, which makes 40 gems, and the 10 snowflakes are still there.
  take(), take();
  EXPECT_EQ(account.Gem, gems + 20);
  EXPECT_EQ(account.ResCoin, 2);
  game.SetTime(MakeDate(2026, 12, 11));
  take();
  EXPECT_EQ(account.Gem, gems + 40);
  EXPECT_EQ(account.ResCoin, 2);
  EXPECT_EQ(Season().SnowNum(), 10);
}

TEST_F(SeasonTest, AGiftThatOnlyALaterReleaseKnowsWaitsForIt) {
  Season().SetSnowNum(10);
  // Writes the tables, restarts on the same day and takes whatever can be taken, so the result
  // lists the gifts that this set of pebbles makes available.
  const auto gifts = [this](const char* pebbles) {
    Files::WritePath(game.folder / "package/tables/GiftData.txt",
                     "gifts\nId\tType\tWeaponId\tTargetCount\n1\t2\t0\t5\n"
                     "2\t9\t0\t5\n3\t3\t4099\t5\n");
    Files::WritePath(game.folder / "package/tables/WeaponData.txt", pebbles);
    Begin(Now());
    std::vector<int> taken;
    for (const auto& gift : GiftTable::Instance().GetAllItem())
      if (gift->CanBeTaken()) gift->Receive(), taken.push_back(gift->Id);
    return taken;
  };
  EXPECT_EQ(gifts("pebbles\nId\n4001\n"), std::vector{1});
  // Gift 1 was taken in the first round, and gift 2 has a type that isn't known in either. Gift 3
  // was held back until the table had pebble 4099.
  EXPECT_EQ(gifts("pebbles\nId\n4001\n4099\n"), std::vector{3});
  EXPECT_EQ(WeaponTable::Instance().GetItem(4099)->IsUnlock(), 1);
}

}  // namespace
}  // namespace skip
