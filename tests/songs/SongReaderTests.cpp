/*
 * Tests the way from the text of a song to the notes that sound. Read parses a text and throws
 * SourceError where it is broken; Play goes on to arrange the song and returns start, length and
 * pitch of its notes in a form that compares and prints easily. The tests put their own patterns
 * and sections after a common header, so the times, pitches and line numbers they expect depend on
 * that header.
 */
#include <gmock/gmock.h>

#include "songs/Arrangement.h"
#include "songs/SongReader.h"

namespace skip::songs {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* header =
    "title Test\n"
    "key D major\n"
    "tempo 60\n"
    "metre 4/4\n"
    "preview one\n"
    "track lead Bell low D4\n"
    "track kick Kit low C2\n"
    "chords home\n"
    "  D | G A\n";

Song Read(const std::string& text) { return SongReader(SourceText("Test.song", text)).Read(); }

struct Heard {
  double start, length;
  int pitch;
  bool operator==(const Heard&) const = default;
};

void PrintTo(const Heard& heard, std::ostream* out) {
  *out << heard.pitch << " at " << heard.start << " for " << heard.length;
}

std::vector<Heard> Play(const std::string& text) {
  Song song = Read(text);
  std::vector<Heard> heard;
  // Rounding to a thousandth lets Heard be compared with plain ==. The temporary Arrangement lives
  // until the loop ends, because the loop is bound to its member.
  for (const Note& note : Arrangement(song).notes)
    heard.push_back(
        {std::round(note.start * 1000) / 1000, std::round(note.length * 1000) / 1000, note.pitch});
  return heard;
}

TEST(Song, TunesCountInTheKeyAndShareTheirBars) {
  // In D the 5 is A, 69, and the dash holds it for a second beat. The bracket puts two notes into
  // one beat, half a second each, and the comma takes the 6 an octave down, from 71 to 59.
  EXPECT_THAT(
      Play(std::string(header) + "tune hook\n  5 - [b7 1'] . | 6,\n"
                                 "section one home\n  lead hook mf\n"),
      ElementsAre(Heard{0, 2, 69}, Heard{2, 0.5, 72}, Heard{2.5, 0.5, 74}, Heard{4, 4, 59}));
}

TEST(Song, FiguresFollowTheChordsInTheMiddleOfANote) {
  // The third of D is 66. In the second bar the one written note becomes two, 71 over G and 73
  // over A.
  EXPECT_THAT(Play(std::string(header) + "figure third\n  3\n"
                                         "section one home\n  lead third mf\n"),
              ElementsAre(Heard{0, 4, 66}, Heard{4, 2, 71}, Heard{6, 2, 73}));
}

TEST(Song, ARaisedSectionTakesTuneAndChordsAlong) {
  EXPECT_THAT(
      Play(std::string(header) + "tune hook\n  1 | 1\nfigure root\n  1\n"
                                 "section one home raise 2\n  lead hook mf\n  lead root mf\n"),
      ElementsAre(Heard{0, 4, 64}, Heard{0, 4, 64}, Heard{4, 4, 64}, Heard{4, 2, 69},
                  Heard{6, 2, 71}));
}

TEST(Song, TimeStretchesWhereTheTempoFalls) {
  Song song = Read(std::string(header) + "section one home\nsection two home tempo 60>30\n");
  Arrangement arrangement(song);
  // While the tempo falls evenly from 60 to 30 over 8 beats, the time is 60 * 8 / 30 * ln(60 / 30)
  // = 16 ln 2, about 11.1 s instead of 8.
  EXPECT_NEAR(arrangement.Seconds(1, 8) - arrangement.Seconds(1, 0), 16 * std::log(2), 1e-6);
  EXPECT_DOUBLE_EQ(arrangement.Seconds(1, 0), 8);
}

// Over each of these chords a landing sounds an E, the fifth of A.
TEST(Song, ALandingFitsMostChordsOfItsKey) {
  for (const char* chord : {"A", "C", "D", "F", "Fmaj7", "Dm7", "Bm7", "Em7", "G6", "Am9", "Esus4"})
    EXPECT_TRUE(ReadChord(chord)->Bears(4)) << chord;
  // C holds the E itself, while Cm holds an E flat half a step beside it.
  for (const char* chord : {"Eb", "Db7", "Bb", "Cm", "G#m", "F#m/D#"})
    EXPECT_FALSE(ReadChord(chord)->Bears(4)) << chord;
}

TEST(Song, ABrokenLineIsNamedWithItsReason) {
  const std::pair<std::string, std::string> cases[] = {
      {"tune hook\n  5 x 3 1\n", "Test.song:11: \"x\" is no note"},
      {"tune hook\n  5 [6 5\n", "Test.song:11: brackets"},
      {"tune hook\n  . - 5 5\n", "Test.song:11: \"-\" holds a note"},
      {"figure bass\n  1\ntune bass\n  1\n", "Test.song:12: there are two patterns bass"},
      {"chords more\n  D | Hm7\n", "Test.song:11: \"Hm7\" is no chord"},
      {"beat groove\n  kick x..y\n", "Test.song:11: a drum plays"},
      {"section one home\n  lead hook\n", "Test.song:11: there is no pattern hook"},
      {"section one home\n  road lead wide 3\n", "Test.song:11: this section has no place 3"},
      {"section one\n", "Test.song:10: a section needs chords"},
      {"section two home\n", "Test.song:10: the excerpt"},
      {"tempo fast\n", "Test.song:10: \"fast\" is not a number"},
  };
  for (const auto& [text, reason] : cases) {
    try {
      Read(header + text);
      ADD_FAILURE() << text << "was accepted";
    } catch (const SourceError& error) {
      EXPECT_THAT(error.what(), HasSubstr(reason));
    }
  }
}

}  // namespace
}  // namespace skip::songs
