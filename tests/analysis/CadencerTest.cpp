/*
 * Checks the component that has a song analysed while frames go by, either whole before it counts
 * as loaded or piece by piece as it plays. NewSong sets the song, SongLoaded tells when Song may
 * be asked, and ListenTo moves the piecewise analysis on. Analyses can also be stored in a file
 * and found again, and the last test damages that file in several ways. Settings and additional
 * bands are given before NewSong.
 */
#include <gtest/gtest.h>

#include <thread>

#include "analysis/Cadencer.h"
#include "analysis/TestMusic.h"
#include "engine/EngineFixture.h"
#include "engine/files/Files.h"

namespace skip {
namespace {

TEST_F(EngineTest, BesideTheGameASongIsHeardAsWellAsInIt) {
  // The fixture's engine has to be gone before another one is made with other settings.
  running.reset();
  running =
      std::make_unique<Engine>(EngineSetup{.packageFolder = package.path, .dataFolder = data.path});
  Cadencer& cadencer = Object::Create("song").Add<Cadencer>();
  cadencer.storeAnalyses = true;
  // Three songs in a row without waiting: the last one counts, and the two before it must not come
  // through.
  cadencer.NewSong(TestMusic(44100, 2, 0.5f));
  cadencer.NewSong(Clip::FromSamples("", 1, 44100, {}));  // the player has chosen another one
  cadencer.NewSong(TestMusic());
  // Sleeping gives the analysis real time besides the frames. The limit lets a song that never
  // loads fail at the check below instead of hanging.
  for (int i = 0; i < 10000 && !cadencer.SongLoaded(); ++i) {
    Frames(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ASSERT_TRUE(cadencer.SongLoaded());
  EXPECT_EQ(cadencer.Song().All().onsets.size(), 76u);
  // The first song had two channels, so this tells which of them was loaded.
  EXPECT_EQ(cadencer.Song().Song().Channels(), 1);
  cadencer.NewSong(TestMusic());
  running.reset();  // the game ends meanwhile
}

TEST_F(EngineTest, SomeListenAlongWhileItPlays) {
  Cadencer& cadencer = Object::Create("song").Add<Cadencer>();
  // Without calculating ahead, the song counts as loaded at once and its onsets grow with each
  // ListenTo.
  cadencer.preCalculate = false;
  cadencer.calculateTempo = false;
  cadencer.NewSong(TestMusic());
  ASSERT_TRUE(cadencer.SongLoaded()) << "at once";
  const auto& onsets = cadencer.Song().All().onsets;
  // One call listens to a limited stretch, so it is repeated until the analysis has caught up. The
  // result is the second of the last onset found: frame 580 gives 19.
  const auto listen = [&](float second) {
    for (int i = 0; i < 20; ++i) cadencer.ListenTo(second);
    return onsets.empty() ? 0 : onsets.back().index / 30;
  };
  EXPECT_NEAR(listen(0), 19, 1) << "somewhat ahead";
  EXPECT_NEAR(listen(5), 24, 1);
  // The last notes begin at 38.4 and 38.7 s; after them the recording only fades out.
  EXPECT_NEAR(listen(45), 38, 1) << "the last note";
  EXPECT_TRUE(cadencer.Song().Beats().Beats().empty());
}

TEST_F(EngineTest, ABandOfOnesOwnIsFollowedToo) {
  Cadencer& cadencer = Object::Create("song").Add<Cadencer>();
  cadencer.preCalculate = false;
  // A band is given by its first and last bin and a name. Refused below are a name in use, a bin
  // under 0 and a band that starts above what this recording can hold, half of 44100 Hz.
  EXPECT_TRUE(cadencer.AddAnalysis(0, MusicAnalysis::BinOf(20000), "own"));
  EXPECT_FALSE(cadencer.AddAnalysis(0, 5, "own"));
  EXPECT_FALSE(cadencer.AddAnalysis(0, 5, "low")) << "one of the usual ones";
  EXPECT_FALSE(cadencer.AddAnalysis(-5, 5, "deep"));
  EXPECT_FALSE(cadencer.AddAnalysis(MusicAnalysis::BinOf(30000), 2000, "for bats"));
  cadencer.NewSong(TestMusic());
  cadencer.ListenTo(0);
  const MusicAnalysis& song = cadencer.Song();
  const AnalysisData* own = song.GetAnalysis("own");
  ASSERT_TRUE(own);
  EXPECT_EQ(song.GetAnalysis("all"), &song.All());
  // The own band starts at bin 0 and reaches up to 20000 Hz, so it takes in more than the low one.
  EXPECT_GT(own->magnitude[50], song.Heard(Band::Low).magnitude[50]);
  EXPECT_FALSE(song.GetAnalysis("other"));
}

TEST_F(EngineTest, MusicIsListenedToOnce) {
  Cadencer& cadencer = Object::Create("song").Add<Cadencer>();
  cadencer.storeAnalyses = true;
  cadencer.NewSong(TestMusic());
  EXPECT_FALSE(cadencer.SongLoaded());
  while (!cadencer.SongLoaded()) Frames(1);
  // A copy, because the next NewSong replaces the song.
  const DIYSongData heard = cadencer.Song().Data();

  cadencer.NewSong(TestMusic());
  ASSERT_TRUE(cadencer.SongLoaded()) << "at once";
  const DIYSongData known = cadencer.Song().Data();
  for (int band = 0; band < kBands; ++band) {
    EXPECT_EQ(known.analyses[band].magnitudeAvg, heard.analyses[band].magnitudeAvg);
    EXPECT_EQ(known.analyses[band].onsets.size(), heard.analyses[band].onsets.size());
  }
  // Compared exactly: the time must come back from the file without rounding.
  EXPECT_EQ(known.analyses[3].onsets.back().heardAt, heard.analyses[3].onsets.back().heardAt);
  EXPECT_EQ(known.beats.back().index, heard.beats.back().index);
  EXPECT_EQ(known.changes.size(), heard.changes.size());

  // Name and length are the same and just the loudness differs, so the name alone must not decide.
  cadencer.NewSong(TestMusic(44100, 1, 0.5f));
  EXPECT_FALSE(cadencer.SongLoaded()) << "another recording of the same name";

  const std::string path = DIYSongData::PathOf("test");
  const Bytes whole = *Files::ReadPath(path);
  // Overwrites the stored file and tells whether it is still accepted.
  const auto reads = [&](std::string content) {
    Files::WritePath(path, content);
    return DIYSongData::Deserialize(path).has_value();
  };
  std::string text(whole.begin(), whole.end());
  EXPECT_TRUE(reads(text));
  EXPECT_FALSE(reads(text.substr(0, text.size() / 2)));
  EXPECT_FALSE(reads("my own notes"));
  // The length stays right here, so the content itself has to be checked.
  EXPECT_FALSE(reads(text.substr(0, text.size() - 8) + std::string(8, '\x7F'))) << "a late change";
  // A huge length must lead to a refusal, not to reading that far.
  std::fill_n(text.begin() + 18, 4, '\xFF');  // its length
  EXPECT_FALSE(reads(text));
}

}  // namespace
}  // namespace skip
