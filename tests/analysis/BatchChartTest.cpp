/*
 * Checks how recordings become charts and rows of the song table. A generator is opened on an
 * output folder with the first id to give away, Make takes one recording at a time, and WriteRows
 * then puts the collected rows into SongData.txt. Since a later generator starts from the table
 * that it finds there, the tests open several on one folder and read the table in between.
 */
#include <gmock/gmock.h>

#include "analysis/BatchChartGenerator.h"
#include "analysis/TestMusic.h"
#include "data/tables/SongData.h"
#include "data/tables/TableParser.h"
#include "engine/TemporaryFolder.h"
#include "engine/audio/WavFile.h"
#include "engine/files/Files.h"

namespace skip {
namespace {

TEST(BatchChartGenerator, MakesChartsAndTheirRows) {
  const TemporaryFolder folder;
  WavFile::WriteAudioClipToFile(*TestMusic(), folder / "Low Tide - Plucked.wav");
  folder.Write("notes.mp3", "no music");

  BatchChartGenerator generator(folder / "out", 6012);
  // A file that cannot be read as music throws but uses up no id: the next song still gets 6012.
  EXPECT_THROW(generator.Make(folder / "notes.mp3"), std::runtime_error);
  const auto& row = generator.Make(folder / "Low Tide - Plucked.wav");
  // The notes come 0.3 s apart, 200 a minute, which counts as a tempo of 100.
  EXPECT_EQ(std::tie(row.tempo, row.stones, row.stars), std::make_tuple(100, 62, 3));
  generator.WriteRows();

  const Files written(folder / "out");
  EXPECT_TRUE(written.Exists("Low Tide - Plucked.txt"));
  const auto songs = TableParser::ParseValue<SongData>(*written.ReadText("SongData.txt"));
  ASSERT_EQ(songs->size(), 1u);
  EXPECT_EQ(songs->front().SongId, 6012);
  // The file name is split at " - " into author and name; Note keeps it whole.
  EXPECT_EQ(songs->front().Author, "Low Tide");
  EXPECT_EQ(songs->front().Name, "Plucked");
  EXPECT_EQ(songs->front().Note, "Low Tide - Plucked");

  // On another day: what is there keeps its row and its id.
  std::filesystem::copy(folder / "Low Tide - Plucked.wav", folder / "dj's once again.wav");
  // 6012 is taken in the table by now, so the new song gets 6013.
  BatchChartGenerator later(folder / "out", 6012);
  later.Make(folder / "dj's once again.wav");
  later.WriteRows();
  EXPECT_EQ(BatchChartGenerator(folder / "out", 6012).Make(folder / "Low Tide - Plucked.wav").id,
            6012);
  const auto both = TableParser::ParseValue<SongData>(*written.ReadText("SongData.txt"));
  ASSERT_EQ(both->size(), 2u);
  EXPECT_EQ(both->front().Name, "Plucked");
  EXPECT_EQ(both->back().SongId, 6013);
  // Without " - " the whole file name is the name. Words get a capital, but the s after the
  // apostrophe does not.
  EXPECT_EQ(both->back().Name, "Dj's Once Again");
}

TEST(BatchChartGenerator, JoinsATableAsItIs) {
  const TemporaryFolder folder;
  for (const char* song : {"Old", "New"})
    WavFile::WriteAudioClipToFile(*TestMusic(), folder / song + ".wav");
  // The first line is for readers and the second names the columns, here in an order of their own
  // and with some that the generator does not fill.
  const std::string head = "for people\nSortId\tFile\tBPM\tSongId\tReward\tName\n";
  folder.Write("SongData.txt", head + "1\tOld\t7\t6020\t315\tMine\n2\tLast\t90\t6030\t\tLast\n");
  {
    BatchChartGenerator generator(folder.path, 6012);
    for (const char* song : {"Old", "New"}) generator.Make(folder / song + ".wav");
    generator.WriteRows();
  }
  // Old has its tempo corrected from 7 to 100 and keeps id, reward and name. New gets 6031, one
  // above the highest id in the table and not the 6012 asked for, and its SortId and Reward stay
  // empty.
  EXPECT_EQ(Files(folder.path).ReadText("SongData.txt"),
            head + "1\tOld\t100\t6020\t315\tMine\n2\tLast\t90\t6030\t\tLast\n" +
                "\tNew\t100\t6031\t\tNew\n");

  // An empty table, one without the File column and one whose id is no number are refused on
  // opening, before a song is made.
  for (const std::string damaged :
       {"", "for people\nSongId\tName\n", "for people\nSongId\tFile\nx\ty\n"}) {
    folder.Write("SongData.txt", damaged);
    EXPECT_THROW(BatchChartGenerator(folder.path, 6012), std::runtime_error) << damaged;
  }
}

TEST(BatchChartGenerator, CallsCloseStonesHard) {
  // Both edges of the middle level: it holds from 115 to 135 notes a minute.
  const std::pair<int, int> cases[] = {{114, 0}, {115, 1}, {135, 1}, {136, 2}};
  BatchChartGenerator::SongChartRow row;
  for (const auto& [stones, level] : cases) {
    row.noteNumPerMinutes = stones;
    EXPECT_EQ(row.Level(), level) << stones;
  }
}

}  // namespace
}  // namespace skip
