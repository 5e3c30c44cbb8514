/*
 * Checks the tables of things a player can own or be given: pebbles, shop offers, theme colours,
 * buffs and channels. With swaps one table of the shared test set, a TestGame is built on it, and
 * the table's Instance is then asked. Ownership, trials and the drawn channel live in the saved
 * state, so they can differ from what the rows say.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "data/TestTables.h"
#include "data/state/GameState.h"
#include "data/tables/BuffTable.h"
#include "data/tables/ChannelTable.h"
#include "data/tables/ShopTables.h"
#include "data/tables/ThemeColorTable.h"
#include "data/tables/WeaponTable.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

using testing::ElementsAre;

std::map<std::string, std::string> With(const std::string& table, const std::string& text) {
  auto tables = TestTables();
  // The first line of a table file is skipped, so the column names must be on the second.
  tables["tables/" + table + ".txt"] = "for people\n" + text;
  return tables;
}

TEST(WeaponTableTest, FindsLockedAndUnlockedPebbles) {
  TestGame game(TestTables());
  WeaponTable& pebbles = WeaponTable::Instance();
  EXPECT_EQ(pebbles.GetItem(4001)->IsUnlock(), 1);
  // GetNextUnlockedItem gives a pebble still closed and GetNextlockedItem an owned one, which is
  // 4001 itself while there is no other.
  EXPECT_EQ(pebbles.GetNextUnlockedItem()->Id, 4002);
  EXPECT_EQ(pebbles.GetNextlockedItem(4001), 4001);
  EXPECT_EQ(pebbles.GetNextWenHaoItem()->Id, 4003);
  pebbles.GetItem(4003)->SetIsUnlock(1);
  EXPECT_FALSE(pebbles.GetNextWenHaoItem()) << "who has it knows it";
  EXPECT_EQ(pebbles.GetNextlockedItem(4001), 4003);
  EXPECT_EQ(pebbles.GetSTypeItem({})->Id, 4004);
  EXPECT_FALSE(pebbles.GetSTypeItem({4004}));
  EXPECT_TRUE(pebbles.GetAnyTypeItem(0, "S").empty());
  gameState().IsVIP = 1;
  EXPECT_FALSE(pebbles.GetNextUnlockedItem());
}

TEST(WeaponTableTest, ATrialEndsWithItsMinutes) {
  TestGame game(TestTables());
  const WeaponRef pebble = WeaponTable::Instance().GetItem(4003);
  EXPECT_FALSE(pebble->IsTrying());
  pebble->LastTryDateTime() = Now();
  game.SetTime(MakeDate(2024, 3, 15, 12, 9));
  EXPECT_TRUE(pebble->IsTrying());
  // A clock set back an hour leaves the trial running, while one set back a whole day ends it.
  game.SetTime(MakeDate(2024, 3, 15, 11));
  EXPECT_TRUE(pebble->IsTrying()) << "summer time has ended";
  game.SetTime(MakeDate(2024, 3, 14, 12));
  EXPECT_FALSE(pebble->IsTrying());
  game.SetTime(MakeDate(2024, 3, 15, 12, 9, 59));  // a second is too little to throw it
  EXPECT_FALSE(pebble->IsTrying());
  SecurePrefs::SetString("Weapon.4003_LastTryDateTime", "yesterday");
  EXPECT_FALSE(pebble->IsTrying());
}

TEST(ShopTablesTest, SortsTheShelf) {
  TestGame game(With("ShopGroupData",
                     "dataType\tid\tproductID\nDanJi\t1\t4001\nDanJi\t2\tnone\nDanJi\t3\t4003\n"
                     "DanJi\t4\t4002\nDanJi\t5\t4004\ndiamond\t6\tpack\n"));
  auto shelf = ShopGroupTable::Instance().GetShopDataByType(ShopDataType::DanJi);
  std::stable_sort(shelf.begin(), shelf.end(), ShopGroupComparer());
  std::vector<std::string> ids;
  for (const auto& offer : shelf) ids.push_back(offer->productID);
  // Closed pebbles come first, then the owned 4001, and the offer without a pebble last.
  EXPECT_THAT(ids, ElementsAre("4004", "4002", "4003", "4001", "none"));
  EXPECT_EQ(ShopGroupTable::Instance().GetShopDataByType(ShopDataType::All).size(), 6u);
}

TEST(ThemeColorTableTest, LaysOutTheColoursOfATheme) {
  TestGame game(With("BGConfig",
                     "ID\tColor1\tColor2\tColor3\tColor4\tColor5\n9001\t1\n9002\t2\n"
                     "9003\t3\t0\t5\t-1\t2\n"));
  ThemeColorTable& themes = ThemeColorTable::Instance();
  themes.RandomTheme(9003);
  ASSERT_EQ(themes.SceneThemeColors.size(), 3u);
  EXPECT_EQ(themes.CurrenBGConfig->ColorMax, 3);
  themes.CurrenIndex = 1;
  // Zero and negative colours are left out, so the theme has 3, 5 and 2; index 1 picks 5, and the
  // result counts from zero, giving 4.
  EXPECT_EQ(themes.CurrenThemeColorKuaiIndex(), 4);
  themes.RandomTheme(9001);  // has but one
  // Index 1 would lie past this theme's single colour, so the first is used: 1 - 1 = 0.
  EXPECT_EQ(themes.CurrenThemeColorKuaiIndex(), 0);
  themes.RandomTheme(9099);  // there is none: any other
  EXPECT_TRUE(themes.CurrenBGConfig);
  EXPECT_EQ(game.errors.size(), 1u);
}

TEST(BuffTableTest, RisesToItsHighestLevel) {
  TestGame game(With("BuffData", "Id\tMaxLevel\tLevelValue\n5\t3\t10,20,much\n"));
  const auto buff = BuffTable::Instance().GetItem(5);
  EXPECT_EQ(buff->GetLevelValueByLevel(2), 20);
  EXPECT_EQ(buff->GetLevelValueByLevel(9), 0);  // the last one is no number
  // The result tells whether a further rise is possible: from 1 to 2 gives true, from 2 to 3
  // false, though the level rose.
  EXPECT_TRUE(buff->BuffUpLevel());
  EXPECT_FALSE(buff->BuffUpLevel());  // it stands at 3 now
  EXPECT_FALSE(buff->BuffUpLevel());
  EXPECT_EQ(buff->GetCurrenLevel(), 3);
}

TEST(ChannelTableTest, LeavesAPlayerInTheGroupThatWasDrawn) {
  const std::string names = "Id\tName\tPercent\tPercentOldUser\n";
  TestGame game(With("ChannelData", names + "1\tdawn\t0\t0\n2\tdusk\t1\t1\n"));
  const auto rewrite = [&](const std::string& rows) {
    Files::WritePath(game.folder / "package/tables/ChannelData.txt", "for people\n" + names + rows);
    game.Restart();
    return ChannelTable::Instance().GetChannel();
  };
  EXPECT_EQ(ChannelTable::Instance().GetChannel(), "dusk");
  EXPECT_EQ(rewrite("1\tdawn\t1\t1\n2\tdusk\t0\t0.5\n"), "dusk");  // it still takes old players
  // Dusk takes no old players any more, so the player is drawn again by PercentOldUser, where dawn
  // has it all; Percent would leave it to chance.
  EXPECT_EQ(rewrite("1\tdawn\t0.5\t1\n2\tdusk\t0.5\t0\n"), "dawn");
  EXPECT_EQ(rewrite("1\tdawn\t0.5\t1\n2\tdusk\t0.5\t0\n"), "dawn");
  gameState().OtherChannel = std::string("tester");  // the developer panel
  EXPECT_EQ(gameState().OtherChannel, "tester");
  SecurePrefs::SetString("OtherChannel", "");
  // An empty stored name counts as none, and after the restart another is found in its place.
  game.Restart();
  EXPECT_NE(gameState().OtherChannel.Get(), "");
}

}  // namespace
}  // namespace skip
