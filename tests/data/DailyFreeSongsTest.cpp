/*
 * Checks how the two free songs of a day are drawn, kept and placed in a song list. Catalogue
 * builds a song table for a TestGame, Pairs moves its clock day by day, and Ids turns the rows
 * into numbers that can be compared. The draw is part of the saved state, so one test also
 * restarts the game.
 */
#include <gmock/gmock.h>

#include <set>

#include "data/TestTables.h"
#include "data/state/GameState.h"
#include "data/tables/DailyFreeSongs.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// So many songs for gems, from 1001 on; the first ones are recommended.
Packaged Catalogue(int recommended, int others) {
  std::string table = "songs\nSongId\tSortId\tName\tUnlockType\tUnlockNum\tRecommend\n";
  for (int i = 1; i <= recommended + others; ++i)
    table += FormatText("{0}\t{1}\tSong {1}\t1\t100\t{2}\n", 1000 + i, i, i <= recommended ? 1 : 0);
  Packaged package = TestTables();
  package["tables/SongData.txt"] = table;
  return package;
}

std::vector<int> Ids(const SongList& songs) {
  std::vector<int> ids;
  for (const SongRef& song : songs) ids.push_back(song->SongId);
  return ids;
}

// The pairs of so many days in a row.
std::vector<std::vector<int>> Pairs(TestGame& game, int days) {
  // Leaves the clock on the last day, so a caller can ask for that day's pair once more.
  std::vector<std::vector<int>> pairs;
  for (int day = 0; day < days; ++day) {
    game.SetTime(MakeDate(2024, 4, 1) + std::chrono::days(day));
    pairs.push_back(Ids(DailyFreeSongs::GetDailyFreeSongData()));
  }
  return pairs;
}

TEST(DailyFreeSongs, AreDrawnFromTheRecommendedOnesAndFilledUpToTen) {
  const struct {
    int recommended, others, last;  // of those that can be drawn
  } cases[] = {{4, 20, 1010}, {12, 5, 1012}};
  // Four recommended songs are filled up with six others, so 1001 to 1010 can come; twelve are
  // already more than ten, and the five others stay out.
  for (const auto& [recommended, others, last] : cases) {
    TestGame game(Catalogue(recommended, others));
    std::set<int> drawn;
    for (const auto& pair : Pairs(game, 200)) drawn.insert(pair.begin(), pair.end());
    EXPECT_EQ(*drawn.begin(), 1001);
    EXPECT_EQ(*drawn.rbegin(), last);
    EXPECT_EQ(drawn.size(), static_cast<std::size_t>(last - 1000));
  }
}

TEST(DailyFreeSongs, StayForADayAndRestOnTheNext) {
  TestGame game(Catalogue(4, 0));  // as few as a pair a day can do with
  std::vector<int> yesterday;
  for (const std::vector<int>& pair : Pairs(game, 60)) {
    ASSERT_EQ(pair.size(), 2U);
    EXPECT_NE(pair[0], pair[1]);
    // With four songs, two rest while the other two are free, so a song returns after two days at
    // the earliest.
    for (const int id : pair) EXPECT_THAT(yesterday, testing::Not(testing::Contains(id)));
    yesterday = pair;
  }
  EXPECT_EQ(Ids(DailyFreeSongs::GetDailyFreeSongData()), yesterday);
  game.Restart();
  EXPECT_EQ(Ids(DailyFreeSongs::GetDailyFreeSongData()), yesterday);
}

TEST(DailyFreeSongs, TakeTheirPlaces) {
  TestGame game(Catalogue(0, 12));
  const SongList free = DailyFreeSongs::GetDailyFreeSongData();
  SongList list = SongTable::Instance().GetAllItem();
  DailyFreeSongs::SetSongListData(list);
  EXPECT_EQ(list.size(), 12U);
  // The pair stands at indexes 3 and 6 and the size is still 12, so placing it makes the list no
  // longer.
  EXPECT_THAT((SongList{list[3], list[6]}), free);

  SongList few{list[0]};  // too short for the two places
  DailyFreeSongs::SetSongListData(few);
  EXPECT_THAT(few, ElementsAre(list[0], free[0], free[1]));
}

TEST(DailyFreeSongs, StayUntilMidnightWhateverIsBoughtMeanwhile) {
  TestGame game(Catalogue(4, 0));
  const std::vector<int> today = Ids(DailyFreeSongs::GetDailyFreeSongData());
  for (const SongRef& song : SongTable::Instance().GetAllItem()) song->SetIsUnLock(1);
  EXPECT_EQ(Ids(DailyFreeSongs::GetDailyFreeSongData()), today);
  // All four songs are open by now, so the new day finds none to draw.
  game.SetTime(MakeDate(2024, 3, 16));
  EXPECT_THAT(DailyFreeSongs::GetDailyFreeSongData(), IsEmpty());
  EXPECT_FALSE(gameState().isDailyFreeSong(today[0])) << "it is back among the others";
}

TEST(DailyFreeSongs, AreNoneWhileFewSongsAreClosed) {
  // Three closed songs cannot give two days without a repeat, so no pair is drawn and the id reads
  // -1.
  TestGame game(Catalogue(3, 0));
  EXPECT_THAT(DailyFreeSongs::GetDailyFreeSongData(), IsEmpty());
  EXPECT_EQ(gameState().DailyFreeSongID, -1);
}

}  // namespace
}  // namespace skip
