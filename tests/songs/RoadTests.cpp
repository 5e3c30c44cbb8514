/*
 * Tests how a road of stones is laid over a song and which rules a finished chart must keep. Lay
 * writes a small song around a given tune and road line, reads it, arranges it and returns the
 * chart, so the first tests can compare stones with the notes they were given. One test sends a
 * chart through the game's own parser and compares it row by row. ChartRules starts from a chart
 * without faults and spoils it in one way at a time, to see that the complaint names the right
 * line.
 */
#include <gmock/gmock.h>

#include "data/tables/TableParser.h"
#include "gameplay/notes/ChartNote.h"
#include "songs/ChartCheck.h"
#include "songs/Road.h"
#include "songs/SongReader.h"

namespace skip::songs {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// One bar a second, so places are easy to read off the times.
Chart Lay(const std::string& roadLine, const std::string& tune, const std::string& hand = "20") {
  // Tempo 240 in 4/4 makes a bar last one second. Section zero waits for two bars, so the tune
  // starts at 2000 ms, and four marks in a bar lie 250 ms apart. The bell sounds on the fourth
  // beat, first at 2750 ms, which gives a held note something to end on.
  SourceText text(
      "Test.song",
      "title Test\nkey C major\ntempo 240\nmetre 4/4\npreview one\n"
      "road width 100 hand " +
          hand +
          " gap 0.2\n"
          "track lead Bell low C4\ntrack bell Bell low C5\n"
          "chords wait\n  C | C\nchords home\n  C | C | C | C\n"
          "tune hook\n  " +
          tune +
          "\ntune ring\n  . . . 1\n"
          "section zero wait\nsection one home\n  lead hook mf\n  bell ring mf\n  road " +
          roadLine + "\n");
  Song song = SongReader(text).Read();
  Arrangement arrangement(song);
  return Road(song, arrangement, false).Lay();
}

std::vector<int> Kinds(const Chart& chart) {
  std::vector<int> kinds;
  for (const ChartRow& row : chart) kinds.push_back(row.IsHit);
  return kinds;
}

std::vector<double> Times(const Chart& chart) {
  std::vector<double> times;
  for (const ChartRow& row : chart) times.push_back(std::round(row.StartTime));
  return times;
}

TEST(Road, HighNotesLieRightLowOnesLeftRepeatedOnesStay) {
  Chart chart = Lay("lead", "1 . 1' . | 1' . 5, . | . . . . | . . . .");
  ASSERT_EQ(chart.size(), 4u);
  EXPECT_LT(chart[0].Line, chart[1].Line);
  EXPECT_EQ(chart[1].Line, chart[2].Line);
  EXPECT_GT(chart[0].Line, chart[3].Line);
  EXPECT_TRUE(chart[3].star);
}

TEST(Road, ThePebbleComesDownOnTheFirstStoneByItself) {
  Chart chart = Lay("lead", "1' . 1 . | 1 . . . | . . . . | . . . .");
  EXPECT_GT(chart[0].X(), chart[1].X());
  EXPECT_LE(chart[0].X(), 1);
}

// A hand sets out a moment after a landing: half the time is less than half the way.
TEST(Road, StepsGrowWithTheSongAndMoreThanWithTheTime) {
  const Chart chart = Lay("lead", "1 . 1' . | 1 . 1' . | 1 . . . | 1' . . 1", "6");
  // Way for each millisecond between a stone and the one before it, so i has to be at least 1.
  // Steps 1 and 3 take 500 ms each, early and later in the song; step 5 takes 1000 ms. A pace 1.2
  // times as high over twice the time means more than 2.4 times the way.
  const auto pace = [&](size_t i) {
    return std::abs(chart[i].X() - chart[i - 1].X()) /
           (chart[i].StartTime - chart[i - 1].StartTime);
  };
  ASSERT_EQ(chart.size(), 7u);
  EXPECT_GT(pace(3), 1.05 * pace(1));
  EXPECT_GT(pace(5), 1.2 * pace(3));
}

TEST(Road, WhereNotesAreTooCloseTheStrongerBeatKeepsItsStone) {
  // The notes sound at 2750, 3000, 3250, 3500 and 3750 ms, closer than the gap of 400. The bar's
  // first beat at 3000 wins over the note before it, and the middle of the bar at 3500 wins over
  // its neighbours.
  EXPECT_THAT(Times(Lay("lead gap 0.4", ". . . 1 | 1 1 1 1 | . . . . | . . . .")),
              ElementsAre(3000, 3500));
}

TEST(Road, WhatLeadsIntoASectionGivesWayToItsFirstBeat) {
  SourceText text("Test.song",
                  "title Test\nkey C major\ntempo 240\nmetre 4/4\npreview one\n"
                  "road width 100 hand 20 gap 0.3\ntrack lead Bell low C4\n"
                  "chords home\n  C | C\ntune hook\n  1 . . 5 | 1 . . 5\n"
                  "section one home\n  lead hook mf\n  road lead\n"
                  "section two home\n  lead hook mf\n  road lead\n");
  Song song = SongReader(text).Read();
  Arrangement arrangement(song);
  // Each section lasts two seconds, with notes at 0, 750, 1000 and 1750 ms from its start. The
  // notes at 1750 and 2750 are 250 ms ahead of a bar, less than the gap of 300, and give way. The
  // one at 3750 stays because nothing follows it. No note before 2000 appears in the road.
  EXPECT_THAT(Times(Road(song, arrangement, false).Lay()), ElementsAre(2000, 3000, 3750));
}

TEST(Road, AHeldNoteIsALongStoneThatEndsOnASound) {
  // The 5 is held from 2000 to 3250 ms, but the stone ends at 2750, where the bell sounds within
  // that time. The two plain stones after it come from the notes at 3500 and 4000.
  Chart chart = Lay("lead hold 4 bell", "5 - - - | - . 1 . | 1 . . . | . . . .");
  ASSERT_THAT(Kinds(chart), ElementsAre(StoneKind::LongHead, StoneKind::LongBody,
                                        StoneKind::LongTail, StoneKind::Plain, StoneKind::Plain));
  EXPECT_NEAR(chart[0].EndTime, 2750, 1);
  EXPECT_NEAR(chart[2].StartTime, 2750, 1);
}

TEST(Road, NineEvenNotesWindIntoOneSpiral) {
  // Eight notes 125 ms apart and a ninth on the next bar run from 2000 to 3000 ms, which gives the
  // spiral its length of 1000. The note at 3750 is left as a plain stone.
  Chart chart = Lay("lead spiral 1", "1 2 3 4 5 4 3 2 | 1 . . . . . 1 . | . | .");
  EXPECT_THAT(Kinds(chart), ElementsAre(StoneKind::Screw, StoneKind::Plain));
  EXPECT_NEAR(chart[0].EndTime - chart[0].StartTime, 1000, 1);
}

// The eye rests while the pebble winds, so it has to be near the middle by then.
TEST(Road, ASpiralIsEnteredFromTheMiddle) {
  Chart chart = Lay("lead spiral 3", "1 . 1' . | 1' . 1' . | 1 2 3 4 5 4 3 2 | 1 . . 1");
  ASSERT_EQ(chart.size(), 6u);
  // Stones 1 to 3 repeat one high note, which would otherwise keep its place. Here they step
  // inwards, as the spiral is the stone after them.
  EXPECT_GT(chart[1].X(), chart[2].X());
  EXPECT_GT(chart[2].X(), chart[3].X());
  EXPECT_LT(chart[3].X(), 1.1);
}

// The game must understand what the builder writes.
TEST(Road, TheGameReadsTheChartAsItWasMeant) {
  Chart chart = Lay("lead star 1 decoys 3", "1 . . . | 5 . . . | 1 . . . | 1' . . .");
  auto notes = TableParser::ParseValue<ChartNote>(ChartText(chart, "Test"));
  ASSERT_TRUE(notes);
  ASSERT_EQ(notes->size(), chart.size());
  for (size_t i = 0; i < chart.size(); ++i) {
    ChartNote& note = (*notes)[i];
    // Init turns the milliseconds of the text into seconds, so the start can be compared with the
    // row only after it.
    note.Init();
    EXPECT_NEAR(note.StartTime, chart[i].StartTime / 1000, 1e-4);
    EXPECT_EQ(note.Line, chart[i].Line);
    EXPECT_EQ(note.IsHit, chart[i].IsHit);
    EXPECT_EQ(note.Gunbolt, chart[i].Gunbolt);
    EXPECT_EQ(note.NodeType == NodeType::Star, chart[i].star);
  }
}

class ChartRules : public testing::Test {
 protected:
  // Twenty-one plain stones, a second apart, with stars where they belong.
  ChartRules() {
    for (int i = 0; i < 21; ++i) {
      ChartRow row;
      row.StartTime = 2000 + 1000 * i;
      row.star = i == 5 || i == 11 || i == 20;
      row.source = i + 1;
      chart.push_back(row);
    }
  }

  std::string Complaint(double length = 25, bool hard = false) const {
    Faults faults;
    ChartCheck("Test.song", chart, faults).Run(length, hard);
    return faults.Lines();
  }

  Chart chart;
};

TEST_F(ChartRules, AGoodChartPasses) { EXPECT_EQ(Complaint(), ""); }

TEST_F(ChartRules, ABrokenRuleIsNamedAtTheLineOfItsNote) {
  struct Case {
    std::function<void(Chart&)> spoil;
    const char* complaint;
  };
  const Case cases[] = {
      {[](Chart& c) { c[0].StartTime = 900; }, "Test.song:1: the stone at 0.90 s: the first"},
      {[](Chart& c) { c[8].StartTime = c[7].StartTime + 100; }, "Test.song:9: .* within 125 ms"},
      {[](Chart& c) { c[8].Line = 0, c[9].Line = 512, c[9].StartTime = c[8].StartTime + 500; },
       "Test.song:10: .* no hand moves 10.4 .* in 500 ms"},
      {[](Chart& c) { c[5].star = false; }, "three stars, this one has 2"},
      {[](Chart& c) { std::swap(c[5].star, c[2].star); }, "Test.song:3: .* near 30 %"},
      {[](Chart& c) { c[5].IsHit = StoneKind::GemBar; }, "Test.song:6: .* star shows on plain"},
      {[](Chart& c) { c[3].IsHit = 1; }, "Test.song:4: .* no good stone of kind 1"},
      {[](Chart& c) { c[3].IsHit = StoneKind::Hazard, c[4].StartTime = c[3].StartTime + 200; },
       "Test.song:5: .* no hand moves 3.0"},
      {[](Chart& c) { c[3].Line = 512, c[4].IsHit = StoneKind::Screw; },
       "Test.song:4: .* too far aside for the spiral"},
      {[](Chart& c) { c[3].IsHit = StoneKind::LongHead; },
       "Test.song:4: .* a head, bodies and a tail"},
      {[](Chart& c) { c[3].IsHit = StoneKind::Ride; }, "Test.song:4: .* ends at a wall"},
      {[](Chart& c) { c[3].IsHit = StoneKind::Wide, c[4].IsHit = StoneKind::GemBar; },
       "Test.song:5: .* 2 s apart"},
  };
  for (const Case& broken : cases) {
    // The chart is put back after each case, so a complaint comes from one change alone. Where two
    // stones clash, the line may be that of the earlier one, as with the stone before a spiral, or
    // of the later one, as with two that are 100 ms apart.
    Chart good = chart;
    broken.spoil(chart);
    EXPECT_THAT(Complaint(), testing::ContainsRegex(broken.complaint));
    chart = good;
  }
  // The last stone lies at 22 s. With a length of 25 it has 3 seconds after it and passes, with
  // 23.5 it has 1.5 and does not.
  EXPECT_THAT(Complaint(23.5), HasSubstr("Test.song:21: the stone at 22.00 s: the last"));
  // The same place is allowed in the ordinary chart and refused when the chart is checked as a
  // hard one.
  chart[3].Line = 512;
  EXPECT_EQ(Complaint(), "");
  EXPECT_THAT(Complaint(25, true), HasSubstr("Test.song:4: the stone at 5.00 s: it lies beside"));
}

}  // namespace
}  // namespace skip::songs
