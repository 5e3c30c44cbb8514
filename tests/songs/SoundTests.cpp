/*
 * Tests what becomes of a song's sound and which faults stop its build. The Master tests work on
 * samples made by hand. SmallSong writes a short song and a tiny Csound orchestra into a temporary
 * folder, so that SongBuild can render them and a test can spoil one thing: the delay of the
 * instrument, its name, a chord or a row of the song table. Faults arrive as SourceError, and the
 * tests read its text for file, line and reason.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <filesystem>
#include <fstream>

#include "engine/TemporaryFolder.h"
#include "songs/Master.h"
#include "songs/SongBuild.h"
#include "songs/SongTable.h"
#include "songs/SourceText.h"

namespace skip::songs {
namespace {

using testing::ContainsRegex;

// A quiet tone with a loud knock every half second.
Recording Knocks() {
  Recording recording;
  for (int i = 0; i < sampleRate * 8; ++i) {
    // The knock starts at full strength every sampleRate / 2 samples and falls to about a third
    // after 300 samples. Its short peaks stand far above the tone, so the loudness can't be raised
    // to the album's without reducing them.
    double knock = std::exp(-(i % (sampleRate / 2)) / 300.0);
    auto sample = static_cast<float>(0.05 * std::sin(i * 0.03) + knock * std::sin(i * 0.1));
    recording.left.push_back(sample);
    recording.right.push_back(sample * 0.8f);
  }
  return recording;
}

TEST(Master, ReachesTheAlbumsLoudnessBelowItsPeak) {
  double reduction = 0;
  Recording master = Mastered(Knocks(), reduction);
  EXPECT_NEAR(master.Loudness(), albumLoudness, 0.5);
  EXPECT_LT(master.TruePeak(), albumPeak);
  EXPECT_GT(reduction, 1);
}

TEST(Master, ALoopCarriesItsEndIntoItsBeginning) {
  Recording recording{{1, 2, 3, 4}, {1, 1, 1, 1}};
  // The loop is three samples long, so the fourth is added to the first, 1 + 4 = 5, and the
  // recording gets shorter by one.
  WrapAround(recording, 3.0 / sampleRate);
  EXPECT_THAT(recording.left, testing::ElementsAre(5, 2, 3));
}

class SmallSong : public testing::Test {
 protected:
  SmallSong() { Compose("C | C | C | C | C | C"); }

  void Compose(const std::string& chords) {
    std::ofstream(folder / "Small.song")
        << "title Small\nkey C major\ntempo 60\nmetre 4/4\npreview one\n"
           "road width 50 hand 5 gap 0.3\ntrack lead Tone low C4\n"
           "chords home\n  " +
               chords +
               "\ntune hook\n  1 2 3 4\n"
               "section one home\n  lead hook mf\n  road lead star 3:1 star 4:4\n";
  }

  // An orchestra of one instrument that is heard `late` seconds after its note.
  Orchestra Play(const std::string& late) {
    std::ofstream(folder / "small.orc")
        << "sr = 48000\nksmps = 32\nnchnls = 3\n0dbfs = 1\n"
           "instr Tone\n  aTone oscili 0.3, cpsmidinn(p5)\n  aLate delay aTone, " +
               late +
               "\n  outch 1, aLate, 2, aLate, 3, aLate * (timeinsts:k() < 0.1 ? 1 : 0)\nendin\n"
               "instr Strip, Echo, Hall, Master\nendin\n";
    return {{folder / "small.orc"}, ""};
  }

  TemporaryFolder folder;
};

TEST_F(SmallSong, AStoneOnANoteThatIsHeardLateStopsTheBuild) {
  SongBuild build(folder / "Small.song");
  // A delay of 2 ms passes and one of 12 ms does not; the same build is written twice, so the
  // instrument is the one difference.
  EXPECT_NO_THROW(build.Write(Play("0.002"), folder.path));
  EXPECT_TRUE(std::filesystem::exists(folder / "music/Small.flac"));
  try {
    build.Write(Play("0.012"), folder.path);
    ADD_FAILURE() << "a note 12 ms late was accepted";
  } catch (const SourceError& error) {
    EXPECT_THAT(error.what(), ContainsRegex("Small.song:11: .* Tone is heard 12 ms later"));
  }
}

TEST_F(SmallSong, ATrackWithoutAnInstrumentIsNamedOnce) {
  SongBuild build(folder / "Small.song");
  // Changed after the song has been read, so the reader has no part in the complaint, which still
  // points at the track's line. Comparing the whole text makes sure that the fault is told once.
  build.song.tracks[0].instrument = "Tune";
  try {
    build.Write(Play("0"), folder.path);
    ADD_FAILURE() << "an instrument that is not there was accepted";
  } catch (const SourceError& error) {
    EXPECT_EQ(error.what(), folder / "Small.song:7: the orchestra has no instrument Tune");
  }
}

TEST_F(SmallSong, AStoneWhoseLandingWouldBeOutOfTuneStopsTheBuild) {
  // The fourth bar, in which the second star lies, now has an E chord, whose G sharp is foreign to
  // the key of C. The constructor refuses it, so no orchestra is needed.
  Compose("C | C | C | E | C | C");
  EXPECT_THROW(SongBuild(folder / "Small.song"), SourceError);
}

TEST_F(SmallSong, TheSongTableHasToSayWhatTheSongSays) {
  auto complaint = [&](const std::string& row) -> std::string {
    // The row is the third line of the table, after the title and the column names. An empty
    // result means that the check threw nothing.
    std::ofstream(folder / "Table.txt")
        << "Songs\nSortId\tName\tNote\tFile\tBPM\tFirstBPM\tTryStart\tTryEnd\t"
           "ExistHardLevel\tHP\tReward\n"
        << row << '\n';
    try {
      std::vector<std::string> sources = {folder / "Small.song"};
      SongTable(folder / "Table.txt").Check({sources.begin(), sources.end()});
      return "";
    } catch (const SourceError& error) {
      return error.what();
    }
  };
  EXPECT_EQ(complaint("1\tSmall\tSmall\tSmall\t60\t4\t0\t12\t0\t0\t300"), "");
  // Three columns are wrong here, and one exception has to name them together.
  EXPECT_THAT(complaint("2\tSmall\tSmall\tSmall\t61\t4.5\t0\t12\t0\t0\t300"),
              ContainsRegex("Table.txt:3: BPM is \"61\", but the song says \"60\"\n"
                            ".*:3: FirstBPM is \"4.5\", but the song says \"4\"\n"
                            ".*:3: SortId"))
      << "all at once";
  EXPECT_THAT(complaint("1\tOther\tOther\tOther\t60\t4\t0\t12\t0\t0\t300"),
              ContainsRegex("no row has the File Small"));
}

}  // namespace
}  // namespace skip::songs
