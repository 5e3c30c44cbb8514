/*
 * Checks the fields of the game state: which survive a restart, which follow the device or another
 * field, and which act when they are read or set. The fixture gives each test its own TestGame,
 * behind gameState(), and Restart drops what was in memory alone. Some tests write to the stored
 * preferences directly, or put in a device or a report receiver of their own.
 */
#include <gmock/gmock.h>

#include "data/TestTables.h"
#include "data/state/GameState.h"
#include "data/tables/SongTable.h"
#include "engine/host/TestDevice.h"
#include "shell/TestGame.h"
#include "shell/core/Door.h"
#include "shell/core/EventBus.h"
#include "shell/core/Reports.h"

namespace skip {
namespace {

using testing::ElementsAre;

class GameStateTest : public testing::Test {
 protected:
  TestGame game{TestTables()};
};

TEST_F(GameStateTest, AFreshPlayerHasTheDefaults) {
  GameState& state = gameState();
  EXPECT_EQ(state.IsSoundOn, 1);
  EXPECT_EQ(state.PhoneLevel, 4);
  EXPECT_FALSE(state.isPad);  // the machine does not know its dots per inch
  EXPECT_TRUE(state.IsNeedTutorial());
  EXPECT_FALSE(state.isDailyFreeSong(-1));
  EXPECT_EQ(state.hasGetDiamonds, 1);
  EXPECT_EQ(state.LastReviveTime.Get(), MakeDate(2000, 1, 1));
}

TEST_F(GameStateTest, WhatIsSavedComesBackAndTheRestStartsAfresh) {
  gameState().TodayReviveTimes += 2;
  gameState().Language = "Thai";
  gameState().LastReviveTime = MakeDate(2024, 2, 29, 23, 59, 59);
  // Unlike LastReviveTime, this field keeps no time of day, so 23:59:59 comes back as the midnight
  // that began the date.
  gameState().BackTime = MakeDate(2024, 2, 29, 23, 59, 59);
  gameState().PlayCount = 7;
  game.Restart();
  EXPECT_EQ(gameState().TodayReviveTimes, 2);
  EXPECT_EQ(gameState().Language, "Thai");
  EXPECT_EQ(gameState().LastReviveTime.Get(), MakeDate(2024, 2, 29, 23, 59, 59));
  EXPECT_EQ(gameState().BackTime.Get(), MakeDate(2024, 2, 29));  // the day alone
  EXPECT_EQ(gameState().PlayCount, 0);
}

TEST_F(GameStateTest, ADateThatIsNoneReadsAsItsDefault) {
  for (const char* broken : {"29.02.2024", "2023-02-29", "soon"}) {
    SecurePrefs::SetString("LastReviveTime", broken);
    EXPECT_EQ(gameState().LastReviveTime.Get(), kLongAgo) << broken;
  }
  // Three unreadable texts leave one error, so a broken value does not fill the log at each
  // reading.
  EXPECT_EQ(game.errors.size(), 1u);
}

TEST_F(GameStateTest, ASubscriberHasAllThatCanBeBought) {
  gameState().IsVIP = 1;
  EXPECT_EQ(gameState().hasUnlockAllSongs, 1);
  EXPECT_EQ(gameState().hasGetDiamonds, 1.5f);
  EXPECT_EQ(SongTable::Instance().GetItem(1002)->IsUnLock(), 1);
  // The benefits follow IsVIP and are not written to the songs, so 1002 is closed again as soon as
  // it ends.
  gameState().IsVIP = 0;
  EXPECT_EQ(gameState().hasUnlockAllSongs, 0);
  EXPECT_EQ(SongTable::Instance().GetItem(1002)->IsUnLock(), 0);
}

TEST_F(GameStateTest, SpeaksTheLanguageOfTheMachineIfItCan) {
  struct Machine : TestDevice {
    std::vector<std::string> Languages() const override { return languages; }
    std::vector<std::string> languages;
  };
  auto device = std::make_unique<Machine>();
  // The reference must be taken before the move, because the pointer is null afterwards; it stays
  // good while the engine owns the device.
  Machine& machine = *device;
  engine().device = std::move(device);
  gameState().supportedLanguages = {"English", "ChineseSimplified", "Thai"};
  for (const auto& [spoken, wishes] :
       std::map<std::string, std::vector<std::string>>{{"Thai", {"Swedish", "Thai", "English"}},
                                                       {"ChineseSimplified", {"Chinese"}},
                                                       {"English", {"Finnish"}}}) {
    // The device's wishes are tried in order: Swedish is not supported, so Thai is taken; Chinese
    // matches ChineseSimplified; Finnish alone ends in English.
    machine.languages = wishes;
    EXPECT_EQ(gameState().Language, spoken);
  }
  // The map runs in key order, so the device still wishes for Thai here. A chosen language that is
  // not supported gives English nevertheless.
  gameState().Language = "Klingon";
  EXPECT_EQ(gameState().SystemLanguage(), "English");
}

TEST_F(GameStateTest, DevicesAreSortedByMemory) {
  struct Machine : TestDevice {
    int MemoryMb() const override { return megabytes; }
    int megabytes = 0;
  };
  auto device = std::make_unique<Machine>();
  Machine& machine = *device;
  engine().device = std::move(device);
  // Gigabytes are cut to one decimal, not rounded: 4085 / 1024 is 3.989 and gives 3.9, which keeps
  // the device on level 3 and thus low.
  const struct {
    int megabytes, level;
    float gigabytes;
  } cases[] = {{1000, 1, 0.9f}, {4085, 3, 3.9f}, {5120, 5, 5}, {7680, 6, 7.5f}, {8192, 8, 8}};
  for (const auto& [megabytes, level, gigabytes] : cases) {
    machine.megabytes = megabytes;
    EXPECT_EQ(SavedSettings::DeviceLevel(), level) << megabytes;
    EXPECT_EQ(SavedSettings::GetMemoryLevel(), gigabytes) << megabytes;
    EXPECT_EQ(gameState().IsLowLevel, level <= 3) << megabytes;
  }
  machine.megabytes = 1000;
  gameState().IsLowLevel = false;  // the player wants them all the same
  EXPECT_FALSE(gameState().IsLowLevel);
}

TEST_F(GameStateTest, TheLastSongIsAlwaysOneOfTheCatalogue) {
  gameState().LastPlaySongId = 777;
  EXPECT_EQ(gameState().LastPlaySongId, 1001);
  // Ids without a song are dropped from the list, while the single id above falls back to 1001.
  gameState().SetBackFreeSongList({1004, 777, 0});
  EXPECT_THAT(gameState().BackFreeSongList(), ElementsAre(1004));
}

TEST_F(GameStateTest, RemindersTakeTurns) {
  std::vector<int> turns;
  // Reading DailyPushID moves it on, so a caller that needs the number twice must keep it.
  for (int i = 0; i < 4; ++i) turns.push_back(gameState().DailyPushID);
  EXPECT_THAT(turns, ElementsAre(0, 1, 2, 0));
}

TEST_F(GameStateTest, ShopAndSongsOfOneIdStayApart) {
  gameState().SetShopSkinUnlockProgress(12);
  gameState().SetUnlockAndPlayedSongID(12);
  gameState().SetShopSkinUnlockProgress(12);
  EXPECT_EQ(gameState().GetShopSKinUnlockProgress(12), 2);
  EXPECT_EQ(gameState().GetUnlockAndPlayedSongID(12), 12);
  EXPECT_EQ(gameState().GetUnlockAndPlayedSongID(1), -1);
}

TEST_F(GameStateTest, ANewSongStartsWithoutRevives) {
  gameState().ShowReviveTimes = 3;
  gameState().NativeReviveTimes = 1;
  gameState().SetPlaySong(SongTable::Instance().GetItem(1004));
  EXPECT_EQ(gameState().ShowReviveTimes, 0);
  EXPECT_EQ(gameState().NativeReviveTimes, 0);
  // What is won in an open song is kept from its first run on.
  EXPECT_EQ(SongTable::Instance().GetItem(1004)->IsUnLock(), 0);
  gameState().SetPlaySong(SongTable::Instance().GetItem(1001));
  EXPECT_EQ(SongTable::Instance().GetItem(1001)->IsUnLock(), 1);
  gameState().InitAllData();
  const SongRef earned = SongTable::Instance().GetItem(1002);
  earned->LockType() = SongLockType::Crowns;
  // A Crowns song asks for a level, here 1, which the player has; so playing it opens it, as with
  // 1001 and unlike 1004.
  earned->UnlockNum = "1|0";
  gameState().SetPlaySong(earned);
  EXPECT_EQ(earned->IsUnLock(), 1);
  gameState().SetPlaySong(SongTable::Instance().GetItem(1004));

  gameState().isRetry = true;
  // Asking uses up isRetry, so the second answer is already normal.
  EXPECT_EQ(gameState().GetSongType(), "retry");
  EXPECT_EQ(gameState().GetSongType(), "normal");
  gameState().DailyFreeSongID = 1004;
  gameState().DailyFreeSongTime = Now();
  EXPECT_EQ(gameState().GetSongType(), "daily");
}

TEST_F(GameStateTest, TellsOnceThatThePlaceInTheFlowHasChanged) {
  struct Listener : Mortal {
    void OnChange() { ++changes; }
    int changes = 0;
  } listener;
  EventBus::Subscribe(EventNames::GamePos, listener, &Listener::OnChange);
  gameState().SetGamesPos(PlayFlowPos::INGAME);
  gameState().SetGamesPos(PlayFlowPos::INGAME);
  EXPECT_EQ(listener.changes, 1);
}

TEST_F(GameStateTest, ReportsTheEndOfTheTutorialOnce) {
  // Static, because the members of a local class cannot use automatic variables of the function
  // around it.
  static std::vector<std::string> events;
  struct Notes : Reports::Receiver {
    void Event(const std::string& name, const Reports::Properties&) override {
      events.push_back(name);
    }
  };
  // Put hands back the former maker, which has to be put in again at the end; otherwise later
  // tests would report to Notes.
  const auto before = Door<Reports::Receiver>::Put(
      []() -> std::unique_ptr<Reports::Receiver> { return std::make_unique<Notes>(); });
  gameState().NeedTutorial = 0;
  gameState().NeedTutorial = 0;
  EXPECT_THAT(events, ElementsAre("finish_level"));
  Door<Reports::Receiver>::Put(before);
}

}  // namespace
}  // namespace skip
