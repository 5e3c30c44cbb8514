/*
 * Turns the lines of a song text into a Song in one pass from top to bottom. Read hands each
 * unindented line to ReadHeader, whose keyword picks a reader; those for chords, patterns, beats
 * and sections also take the indented lines below through ForBlock, which moves the shared index
 * on. A line is read with what stands above it: the metre has to come before the bars that are
 * counted in it, and tracks before the beats that name them. The first fault ends the reading with
 * an exception.
 */
#include "SongReader.h"

#include <algorithm>

#include "SectionReader.h"

namespace skip::songs {

template <class Visit>
void SongReader::ForBlock(Visit visit) {
  // This looks one line ahead, so at stops on the last line of the block and the ++at in Read goes
  // on to the next header.
  for (; at + 1 < text.lines.size() && text.lines[at + 1].indented; ++at) {
    LineWords words(text, text.lines[at + 1]);
    visit(words);
  }
}

Song SongReader::Read() {
  song.source = text.path;
  for (at = 0; at < text.lines.size(); ++at) {
    LineWords words(text, text.lines[at]);
    // Blocks have taken their own lines by now, so this is an indented line at the top or below a
    // header without a block, such as title.
    if (text.lines[at].indented) words.Fail("this indented line belongs to no block");
    ReadHeader(words);
    words.RequireDone();
  }
  RequireComplete();
  // This moves song out of the reader, so a reader is good for one Read.
  return std::move(song);
}

void SongReader::ReadHeader(LineWords& words) {
  std::string word = words.Take("a keyword");
  if (word == "title") {
    while (!words.Done()) song.title += (song.title.empty() ? "" : " ") + words.Take("");
  } else if (word == "key") {
    song.key = words.TakeKey();
  } else if (word == "tempo") {
    song.tempo = words.TakeNumber("the tempo");
  } else if (word == "metre") {
    ReadMetre(words);
  } else if (word == "swing") {
    song.swing = words.TakeNumber("the swing");
  } else if (word == "preview") {
    song.preview = words.Take("the section of the excerpt");
  } else if (word == "loops") {
    song.loops = true;
  } else if (word == "road") {
    ReadFeel(words, song.road);
  } else if (word == "hard") {
    ReadFeel(words, song.hardRoad);
  } else if (word == "track") {
    ReadTrack(words);
  } else if (word == "chords") {
    ReadProgression(words);
  } else if (word == "tune") {
    ReadPattern(words, Pattern::Kind::Tune);
  } else if (word == "figure") {
    ReadPattern(words, Pattern::Kind::Figure);
  } else if (word == "beat") {
    ReadBeat(words);
  } else if (word == "section") {
    ReadSection(words);
  } else {
    words.Fail("\"" + word + "\" is no keyword of a song");
  }
}

// "4/4", or "2+2+3/8" where the beats are felt in groups.
void SongReader::ReadMetre(LineWords& words) {
  std::string metre = words.Take("the metre");
  size_t slash = std::min(metre.find('/'), metre.size());
  song.groups.clear();
  song.beats = 0;
  // 2+2+3/8 gives the groups 2, 2 and 3, so 7 beats of unit 8 and a bar of 3.5 quarter notes.
  for (size_t from = 0; from < slash;) {
    size_t to = std::min(metre.find('+', from), slash);
    song.groups.push_back(static_cast<int>(words.ToNumber(metre.substr(from, to - from))));
    song.beats += song.groups.back();
    from = to + 1;
  }
  if (slash < metre.size()) song.unit = static_cast<int>(words.ToNumber(metre.substr(slash + 1)));
  if (slash == metre.size() || song.beats < 1 || song.unit < 1)
    words.Fail("a metre looks like 4/4 or 2+2+3/8");
  // 4/4 comes as the one group 4 and becomes 1, 1, 1, 1, so that Weight finds the beats inside the
  // bar and not just its start.
  if (song.groups.size() == 1) song.groups.assign(song.beats, 1);
}

void SongReader::ReadFeel(LineWords& words, RoadFeel& feel) {
  while (!words.Done()) {
    std::string word = words.Take("");
    if (word == "width") {
      feel.width = words.TakeNumber(word);
    } else if (word == "hand") {
      feel.hand = words.TakeNumber(word);
    } else if (word == "gap") {
      feel.gap = words.TakeNumber(word);
    } else {
      words.Fail("a road has width, hand and gap, but no \"" + word + "\"");
    }
  }
}

void SongReader::ReadTrack(LineWords& words) {
  Track track;
  track.line = words.Number();
  track.name = words.Take("the name of the track");
  track.instrument = words.Take("the instrument");
  if (song.TrackIndex(track.name) >= 0) words.Fail("there are two tracks " + track.name);
  // The words point into this local track, so a new number needs only a field and an entry here.
  // The copy into song.tracks has to wait until the last word is read.
  const std::map<std::string, double*> numbers = {
      {"level", &track.level}, {"pan", &track.pan},     {"room", &track.room},
      {"echo", &track.echo},   {"duck", &track.duck},   {"cut", &track.cut},
      {"loose", &track.loose}, {"strum", &track.strum}, {"length", &track.length}};
  const std::map<std::string, bool*> switches = {
      {"pedal", &track.pedal}, {"pumps", &track.pumps}, {"open", &track.open}};
  while (!words.Done()) {
    std::string word = words.Take("");
    if (word == "low") {
      auto pitch = ReadPitch(words.Take("the lowest pitch"));
      if (!pitch) words.Fail("a pitch looks like F#3");
      track.low = *pitch;
    } else if (auto number = numbers.find(word); number != numbers.end()) {
      *number->second = words.TakeNumber(word);
    } else if (auto flag = switches.find(word); flag != switches.end()) {
      *flag->second = true;
    } else {
      words.Fail("a track knows no \"" + word + "\"");
    }
  }
  song.tracks.push_back(track);
}

void SongReader::ReadProgression(LineWords& words) {
  std::string name = words.Take("the name of the chords");
  if (song.progressions.count(name)) words.Fail("there are two chords " + name);
  // The bar length is taken now; a metre further down would not change these bars.
  Bars bars(text, song.BarLength());
  ForBlock([&](LineWords& block) { bars.Add(block.Number(), block.All()); });
  Progression& progression = song.progressions[name];
  progression.length = bars.Length();
  for (const Cell& cell : bars.cells) {
    auto chord = ReadChord(cell.word);
    // words stands on the header, so the fault goes through text to the line of the cell itself.
    if (!chord) text.Fail(cell.line, "\"" + cell.word + "\" is no chord");
    progression.chords.push_back({cell.at, cell.length, *chord});
  }
  if (progression.chords.empty()) words.Fail("these chords are empty");
}

void SongReader::ReadPattern(LineWords& words, Pattern::Kind kind) {
  std::string name = words.Take("the name of the pattern");
  if (song.patterns.count(name)) words.Fail("there are two patterns " + name);
  Bars bars(text, song.BarLength());
  ForBlock([&](LineWords& block) { bars.Add(block.Number(), block.All()); });
  if (bars.Length() == 0) words.Fail("this pattern is empty");
  Pattern& pattern = song.patterns[name];
  pattern.kind = kind;
  pattern.length = bars.Length();
  for (const Cell& cell : bars.cells) pattern.steps.push_back(MakeStep(cell, kind));
}

// "5", "1+3+5", "*" for the whole chord; "!" leans on it, "?" barely touches it.
Step SongReader::MakeStep(const Cell& cell, Pattern::Kind kind) const {
  Step step{cell.at, cell.length, {}, 1, cell.line};
  std::string word = cell.word;
  if (word.back() == '!') step.accent = 1.25;
  if (word.back() == '?') step.accent = 0.7;
  // The sign comes off once and counts for the whole step: in 1+3! both tones get the accent 1.25.
  if (step.accent != 1) word.pop_back();
  // A step without tones means the whole chord. In a tune, * goes on to ReadTone like any other
  // word.
  if (word == "*" && kind == Pattern::Kind::Figure) return step;
  // For 1+3+5, from is 0, 2 and 4, then 6, which is past the size of 5. The <= also hands the
  // empty rest after a last plus to ReadTone instead of dropping it.
  for (size_t from = 0; from <= word.size();) {
    size_t plus = std::min(word.find('+', from), word.size());
    auto tone = ReadTone(word.substr(from, plus - from));
    if (!tone) text.Fail(cell.line, "\"" + cell.word + "\" is no note of this pattern");
    step.tones.push_back(*tone);
    from = plus + 1;
  }
  return step;
}

void SongReader::ReadBeat(LineWords& words) {
  std::string name = words.Take("the name of the beat");
  if (song.beatPatterns.count(name)) words.Fail("there are two beats " + name);
  auto& drums = song.beatPatterns[name];
  ForBlock([&](LineWords& block) { ReadDrum(block, drums); });
  if (drums.empty()) words.Fail("this beat is empty");
}

void SongReader::ReadDrum(LineWords& words, std::map<std::string, Pattern>& drums) {
  static const std::map<std::string, double> hits = {{"X", 1.25}, {"x", 1}, {"o", 0.45}};
  std::string track = words.Take("the drum");
  if (song.TrackIndex(track) < 0) words.Fail("there is no track " + track);
  // "x..o" is four cells; a beat needs no spaces.
  std::vector<std::string> cells;
  while (!words.Done())
    for (char c : words.Take("")) cells.push_back(std::string(1, c));
  Bars bars(text, song.BarLength());
  bars.Add(words.Number(), cells);

  Pattern& drum = drums[track];
  drum.kind = Pattern::Kind::Drum;
  for (const Cell& cell : bars.cells) {
    auto hit = hits.find(cell.word);
    if (hit == hits.end()) words.Fail("a drum plays X, x and o, but no \"" + cell.word + "\"");
    // Several lines for one drum follow each other: after a first line of one 4/4 bar drum.length
    // is 4, so a hit at 1 goes to 5. Tone{} is there because a step without tones would mean the
    // whole chord.
    drum.steps.push_back({drum.length + cell.at, cell.length, {Tone{}}, hit->second, cell.line});
  }
  drum.length += bars.Length();
}

void SongReader::ReadSection(LineWords& words) {
  // The reader keeps a reference to song, which holds only the sections above until this one is
  // read to its end.
  SectionReader reader(song, words);
  ForBlock([&](LineWords& block) { reader.ReadLine(block); });
  song.sections.push_back(std::move(reader.section));
}

void SongReader::RequireComplete() const {
  // What is missing has no line of its own, so it is reported at the last one, or at 1 in an empty
  // text.
  int last = text.lines.empty() ? 1 : text.lines.back().number;
  if (song.title.empty()) text.Fail(last, "this song has no title");
  if (song.tempo <= 0) text.Fail(last, "this song has no tempo");
  if (song.sections.empty()) text.Fail(last, "this song has no section");
  // This waits for the end because preview may stand above the section that it names.
  if (std::none_of(song.sections.begin(), song.sections.end(),
                   [&](const Section& section) { return section.name == song.preview; }))
    text.Fail(last, "the excerpt (preview) names no section of this song");
}

}  // namespace skip::songs
