/*
 * Checks how the song table picks its file, sorts songs into lists and tabs and finds those still
 * to be opened, and how rows for a player's own songs are made. The fixture starts a TestGame and
 * holds the table's instance; after a restart the tests ask for the table anew. The player's
 * results are written through the rows but saved apart from the table.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "data/TestTables.h"
#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "data/tables/PlayerSongRecord.h"
#include "data/tables/SongTable.h"
#include "engine/host/TestDevice.h"
#include "shell/TestGame.h"
#include "shell/debug/DebugSettings.h"

namespace skip {
namespace {

using testing::ElementsAre;

std::vector<int> IdsIn(const SongList& songs) {
  std::vector<int> ids;
  for (const SongRef& song : songs) ids.push_back(song->SongId);
  return ids;
}

class SongTableTest : public testing::Test {
 protected:
  SongTableTest() { gameState().InitAllData(); }
  // Declared before songs, since members are built in this order and the table takes its rows from
  // the game's files; the constructor body runs after both.
  TestGame game{TestTables()};
  SongTable& songs = SongTable::Instance();
};

TEST_F(SongTableTest, KeepsSongsAsideFromTheMainList) {
  EXPECT_THAT(IdsIn(songs.GetAllItem()), ElementsAre(1001, 1002, 1003, 1004, 1007));
  EXPECT_THAT(IdsIn(songs.GetAllItem2()), ElementsAre(1001, 1002, 1003, 1004, 1007, 1010));
  // Song 1009 is in neither list and is not found by GetSongBySongId, yet GetItem knows it, so its
  // row is loaded all the same.
  EXPECT_TRUE(songs.GetItem(1009));
  EXPECT_FALSE(songs.GetSongBySongId(1009));
  EXPECT_FALSE(songs.GetSongByName("paper boats"));
  EXPECT_EQ(songs.GetSongBySortId(1)->SongId, 1002);
  EXPECT_THAT(IdsIn(songs.GetSongGroups().at(1)), ElementsAre(1002, 1001, 1007));  // by sort id
}

TEST_F(SongTableTest, FillsTheTabs) {
  songs.GetItem(1003)->Fevorite() = 1;
  gameState().DailyFreeSongID = 1002;
  gameState().DailyFreeSongTime = Now();
  const std::map<SongTab, std::vector<int>> tabs{{SongTab::NORMAL, {}},
                                                 {SongTab::VIP, {}},
                                                 {SongTab::HOT, {1004, 1009, 1004}},
                                                 {SongTab::FAVORITE, {1003}},
                                                 {SongTab::Festival, {1003}}};
  for (const auto& [tab, ids] : tabs)
    EXPECT_EQ(IdsIn(songs.GetTabSongs(tab)), ids) << static_cast<int>(tab);
}

TEST_F(SongTableTest, CountsWhatIsOpenOrCanBe) {
  EXPECT_EQ(songs.GetUnLockSongsNum(), 1);  // 1007 waits for level 3
  gameState().mAccount->Level = 3;
  songs.GetItem(1002)->SetIsUnLock(1);
  EXPECT_EQ(songs.GetUnLockSongsNum(), 3);
}

TEST_F(SongTableTest, FindsTheNextSongToOpen) {
  EXPECT_EQ(songs.GetUnLockADSong()->SongId, 1003);
  EXPECT_EQ(songs.GetUnLockADSongOne()->SongId, 1002);
  EXPECT_THAT(IdsIn(songs.GetUnLockADSongByCount(2)), ElementsAre(1002, 1003));
  for (const int id : {1002, 1003, 1004}) songs.GetItem(id)->SetIsUnLock(1);
  // 1007 is still closed, but it waits for a level and is therefore no candidate here.
  EXPECT_FALSE(songs.GetUnLockADSong());
  EXPECT_FALSE(songs.GetUnLockADSongOne());
}

TEST_F(SongTableTest, TurnsTheNewSongs) {
  EXPECT_THAT(IdsIn(songs.GetNewSong()), ElementsAre(1002, 1003, 1004));
  // Each call starts one song further on, so even a mere look changes what the next caller gets.
  EXPECT_THAT(IdsIn(songs.GetNewSong()), ElementsAre(1003, 1004, 1002));
  EXPECT_THAT(IdsIn(songs.GetNewSong()), ElementsAre(1004, 1002, 1003));
  songs.GetItem(1003)->SetIsUnLock(1);
  EXPECT_THAT(IdsIn(songs.GetNewSong()), ElementsAre(1002, 1004));
}

TEST_F(SongTableTest, PutsClosedSongsFirst) {
  songs.GetItem(1002)->SetIsUnLock(1);
  SongList sorted = songs.GetAllItem();
  std::stable_sort(sorted.begin(), sorted.end(), SongTable::SortUnlock);
  // 1001 keeps its place, for an open song counts as unlocked here only when that was recorded;
  // the stable sort leaves the others in table order.
  EXPECT_THAT(IdsIn(sorted), ElementsAre(1001, 1003, 1004, 1007, 1002));
}

TEST_F(SongTableTest, ChoosesItsTableByCountryThenLanguage) {
  struct Machine : TestDevice {
    std::string Country() const override { return country; }
    std::string country;
  };
  auto device = std::make_unique<Machine>();
  Machine& machine = *device;
  engine().device = std::move(device);
  // The device's country comes first, then the network's in upper or lower case, then the
  // language: fi beats TH, US has no table of its own and lets th decide, and with US twice French
  // does.
  const struct {
    const char *country, *network, *language, *table;
  } cases[] = {{"", "", "English", "SongData_General"},
               {"", "", "Japanese", "SongData_EastAsian"},
               {"fi", "TH", "Thai", "SongData"},
               {"US", "th", "Japanese", "SongData_Thai"},
               {"US", "US", "French", "SongData_French"}};
  for (const auto& [country, network, language, table] : cases) {
    machine.country = country;
    gameState().CountryCodeByIp = std::string(network);
    gameState().Language = std::string(language);
    EXPECT_EQ(SongTable::TableName(), table) << country << network << language;
  }
  // With IpSim on, the network's TH no longer counts, so the language decides again.
  DebugSettings::IpSim() = true;
  gameState().CountryCodeByIp = std::string("TH");
  EXPECT_EQ(SongTable::TableName(), "SongData_French");
  gameState().UseReloadSongDataTable = true;
  EXPECT_TRUE(SongTable::ISCopyTable());
}

TEST_F(SongTableTest, OldRowsOutliveAReload) {
  // The reference keeps its row alive after the table has let it go.
  const SongRef old = songs.GetItem(1004);
  songs.Reload("SongConfig");  // no song in it
  EXPECT_FALSE(songs.ContainsItem(1004));
  EXPECT_EQ(old->Name, "Night Ferry");
}

TEST_F(SongTableTest, WhatIsNoTableCostsNoSong) {
  for (const char* text : {"songs\nSongId,Name\n1001,First Light\n", "<html>\n<p>\nSorry\n"}) {
    TableParser::SetSource([text](std::string_view) { return text; });
    songs.Reload();
    EXPECT_EQ(IdsIn(songs.GetAllItem()).size(), 5u) << text;
  }
}

TEST_F(SongTableTest, MakesRowsForThePlayersOwnSongs) {
  // Fixed numbers pin the calculation: ids are kept in records that outlive a restart, so the same
  // name must go on giving the same id.
  EXPECT_EQ(PlayerSongId(""), -371857150);
  EXPECT_EQ(PlayerSongId("abc"), -1099313834);
  PlayerSongRecord record;
  record.songId = PlayerSongId("Süße Träume");
  record.audioPath = "/music/a#1.mp3";
  record.noteName = "Süße Träume";
  record.speed = 20;
  record.artist = "Zoë";
  record.WriteToPresis();
  game.Restart();
  const SongRef song = SongTable::GetOneDIYData("/somewhere/own-songs/Süße Träume.txt");
  EXPECT_EQ(song->SongId, record.songId);
  EXPECT_EQ(song->File, "/music/a#1.mp3");
  EXPECT_EQ(song->RunSpeed, 20);
  EXPECT_EQ(song->Name, "Süße Träume");
  EXPECT_EQ(song->Author, "Zoë");
  EXPECT_EQ(song->IsUnLock(), 1);
  EXPECT_FALSE(SongTable::Instance().ContainsItem(song->SongId));
  // The tab and the control character \x7F each become a space, which is why the name ends in one.
  EXPECT_EQ(PlayerSongRecord::NameFor("/music/Low\tTide\x7F.mp3"), "Low Tide ");
  record.songId = PlayerSongId("Tide");
  record.audioPath = "/music/Tide.mp3";
  record.WriteToPresis();
  EXPECT_EQ(PlayerSongRecord::NameFor(record.audioPath), "Tide") << "made again";
}

TEST_F(SongTableTest, ARowKeepsThePlayersResultsApartFromItsColumns) {
  const SongRef song = songs.GetItem(1001);
  EXPECT_EQ(song->LockType(), SongLockType::OPEN);
  song->LockType() = SongLockType::DIAMOND;
  song->StarNum() = 3;
  game.Restart();
  const SongRef again = SongTable::Instance().GetItem(1001);
  EXPECT_EQ(again->LockType(), SongLockType::DIAMOND);
  EXPECT_EQ(again->StarNum(), 3);
  // LockType was changed and saved, but the UnlockType column still holds the 0 of the table.
  EXPECT_EQ(again->UnlockType, 0);
  EXPECT_EQ(again->CollectTime().Get(), kMinDate);
  EXPECT_EQ(again->GetUnlockNum(0), 1);
  // A requirement that is not in the list reads as the greatest int, so it is not taken for one
  // that is already met.
  EXPECT_EQ(again->GetUnlockNum(1), 2147483647);
  for (int i = 0; i < 50; ++i) {
    EXPECT_GE(again->SnowflakeNum(), 2);
    EXPECT_LE(again->SnowflakeNum(), 5);
  }
}

}  // namespace
}  // namespace skip
