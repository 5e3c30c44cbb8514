/*
 * Turns the lines of one section into its chords, parts and roads. The constructor reads the
 * heading and must come first, because it adds up the section's length, against which later places
 * are checked. Each further line is sorted by its first word: a road, a hard road or a part for a
 * track. Names are looked up in the song, so tracks, patterns and progressions have to be known
 * before a section uses them. Whatever cannot be understood fails at once with the words of the
 * line.
 */
#include "SectionReader.h"

#include <map>

#include "gameplay/notes/StoneKind.h"

namespace skip::songs {

namespace {

std::optional<double> Loudness(const std::string& word) {
  static const std::map<std::string, double> marks = {
      {"ppp", 0.2}, {"pp", 0.3}, {"p", 0.42}, {"mp", 0.54}, {"mf", 0.66}, {"f", 0.8}, {"ff", 0.94}};
  auto mark = marks.find(word);
  if (mark == marks.end()) return {};
  return mark->second;
}

// "mf", or "p<f" for a part that grows.
std::optional<Ramp> ReadLoudness(const std::string& word) {
  auto [from, to] = SplitRamp(word);
  auto first = Loudness(from), last = Loudness(to);
  if (!first || !last) return {};
  return Ramp{*first, *last};
}

// A star and a burst are no kinds of stone but extras on one, so they are named here beside the
// kinds.
bool IsMark(const std::string& word) {
  return word == "star" || word == "burst" || StoneKind::CalledBy(word);
}

}  // namespace

SectionReader::SectionReader(const Song& song, LineWords& words) : song(song) {
  section.line = words.Number();
  section.name = words.Take("the name of the section");
  while (!words.Done()) {
    std::string word = words.Take("");
    // The fixed words are tried before the progressions, so a progression named like one of them
    // cannot be reached.
    if (word == "key") {
      section.key = words.TakeKey();
    } else if (word == "raise") {
      section.raise = static_cast<int>(words.TakeNumber("the number of half tones"));
    } else if (word == "tempo") {
      section.tempo = words.TakeRamp("the tempo");
    } else if (auto found = song.progressions.find(word); found != song.progressions.end()) {
      for (int i = words.TakeTimes(); i > 0; --i) {
        for (ChordSpan span : found->second.chords) {
          // Chords count from the start of their progression and are moved behind what the section
          // already has: in the second round of a progression of length 16, a chord at 4 lands at
          // 20.
          span.at += section.length;
          section.chords.push_back(span);
        }
        section.length += found->second.length;
      }
    } else {
      words.Fail("there are no chords \"" + word + "\"");
    }
  }
  if (section.length == 0) words.Fail("a section needs chords; they give its length");
  // Raising waits until the whole heading is read, so it reaches all chords wherever the word
  // stands among them.
  for (ChordSpan& span : section.chords) span.chord = Transposed(span.chord, section.raise);
}

// A second road line of the same sort replaces the first, while parts add up.
void SectionReader::ReadLine(LineWords& words) {
  if (words.Peek() == "road") {
    section.road = ReadRoad(words);
  } else if (words.Peek() == "hard") {
    section.hardRoad = ReadRoad(words);
  } else {
    ReadPart(words);
  }
}

void SectionReader::ReadPart(LineWords& words) {
  Part part;
  part.line = words.Number();
  part.track = words.Take("the track");
  // The beat is no track of the song; its names are looked up among the beat patterns instead.
  bool beat = part.track == "beat";
  if (!beat && song.TrackIndex(part.track) < 0) words.Fail("there is no track " + part.track);
  while (!words.Done()) {
    // Modifiers may stand anywhere in the line and hold for the whole part. The last one of a sort
    // counts, except that each "up" adds an octave.
    if (ReadModifier(words, part)) continue;
    std::string name = words.Take("");
    bool known =
        name == "rest" || (beat ? song.beatPatterns.count(name) : song.patterns.count(name));
    if (!known) words.Fail("there is no " + std::string(beat ? "beat " : "pattern ") + name);
    part.turns.push_back({name, words.TakeTimes()});
  }
  if (part.turns.empty()) words.Fail(part.track + " has nothing to play");
  section.parts.push_back(part);
}

bool SectionReader::ReadModifier(LineWords& words, Part& part) {
  std::string word = words.Peek();
  auto loudness = ReadLoudness(word);
  // The word is only peeked at until here, so the caller can still take it as a pattern.
  if (!loudness && word != "up" && word != "from" && word != "cut") return false;
  words.Take("");
  if (loudness) {
    part.loudness = *loudness;
  } else if (word == "up") {
    ++part.octaves;
  } else if (word == "from") {
    // A part starts at a point, so whether a beat was given makes no difference.
    bool wholeBar = false;
    part.from = ReadPlace(words, wholeBar);
  } else {
    part.cut = words.TakeRamp("the frequency");
  }
  return true;
}

RoadPart SectionReader::ReadRoad(LineWords& words) {
  RoadPart road;
  road.line = words.Number();
  words.Take("");
  while (!words.Done()) {
    // Marks are tried first, so they win over a track of the same name.
    if (IsMark(words.Peek())) {
      road.marks.push_back(ReadMark(words));
      continue;
    }
    std::string word = words.Take("");
    if (word == "grid") {
      road.grid = Beats(words.TakeNumber(word));
    } else if (word == "gap") {
      road.gap = words.TakeNumber(word);
    } else if (word == "hold") {
      road.hold = Beats(words.TakeNumber(word));
      road.holdEnd = words.Take("the track that ends the long stones");
      if (song.TrackIndex(road.holdEnd) < 0) words.Fail("there is no track " + road.holdEnd);
    } else if (song.TrackIndex(word) >= 0) {
      // The order is kept because it matters: the first track leads the road and is the one whose
      // notes can be held, the others fill its gaps.
      road.tracks.push_back(word);
    } else {
      words.Fail("\"" + word + "\" is neither a track nor a kind of stone");
    }
  }
  if (road.tracks.empty()) words.Fail("a road follows at least one track");
  return road;
}

Mark SectionReader::ReadMark(LineWords& words) {
  Mark mark;
  mark.line = words.Number();
  mark.word = words.Take("");
  mark.at = ReadPlace(words, mark.wholeBar);
  return mark;
}

// "5" is the fifth bar of the section, "5:2.5" a place in it.
double SectionReader::ReadPlace(LineWords& words, bool& wholeBar) {
  std::string place = words.Take("the bar");
  size_t colon = place.find(':');
  wholeBar = colon == std::string::npos;
  double bar = words.ToNumber(place.substr(0, colon));
  double beat = wholeBar ? 1 : words.ToNumber(place.substr(colon + 1));
  // Bars and beats count from 1. In bars of four beats "5:2.5" is four whole bars and 1.5 beats
  // after the start.
  double at = (bar - 1) * song.BarLength() + Beats(beat - 1);
  // With four beats, 4.5 is still inside the bar and 5 is not; it has to be written as the next
  // bar's first beat. The end of the section is outside too.
  if (bar < 1 || beat < 1 || beat >= song.beats + 1 || at >= section.length)
    words.Fail("this section has no place " + place);
  return at;
}

}  // namespace skip::songs
