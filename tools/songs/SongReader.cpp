#include "SongReader.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace skip::songs {

namespace {

// "p" or "p<f", "400>8000": one value, or the way from one to another.
std::pair<std::string, std::string> SplitRamp(const std::string& word) {
  size_t sign = word.find_first_of("<>");
  if (sign == std::string::npos) return {word, word};
  return {word.substr(0, sign), word.substr(sign + 1)};
}

std::optional<double> Loudness(const std::string& word) {
  static const std::map<std::string, double> marks = {
      {"ppp", 0.2}, {"pp", 0.3}, {"p", 0.42}, {"mp", 0.54}, {"mf", 0.66}, {"f", 0.8}, {"ff", 0.94}};
  auto mark = marks.find(word);
  if (mark == marks.end()) return {};
  return mark->second;
}

std::optional<Ramp> ReadLoudness(const std::string& word) {
  auto [from, to] = SplitRamp(word);
  auto first = Loudness(from), last = Loudness(to);
  if (!first || !last) return {};
  return Ramp{*first, *last};
}

// "x3" behind a name.
std::optional<int> ReadTimes(const std::string& word) {
  if (word.size() < 2 || word[0] != 'x') return {};
  if (!std::all_of(word.begin() + 1, word.end(), ::isdigit)) return {};
  return std::stoi(word.substr(1));
}

}  // namespace

const std::string& SongReader::Words::Peek() const {
  static const std::string none;
  return Done() ? none : line.words[next];
}

std::string SongReader::Words::Take(const std::string& what) {
  if (Done()) Fail(what + " is missing");
  return line.words[next++];
}

double SongReader::Words::TakeNumber(const std::string& what) {
  return ReadNumber(text, line.number, Take(what));
}

template <class Visit>
void SongReader::ForBlock(Visit visit) {
  for (; at + 1 < text.lines.size() && text.lines[at + 1].indented; ++at) {
    Words words{text, text.lines[at + 1]};
    visit(words);
  }
}

Song SongReader::Read() {
  song.source = text.path;
  for (at = 0; at < text.lines.size(); ++at) {
    Words words{text, text.lines[at]};
    if (words.line.indented) words.Fail("this indented line belongs to no block");
    ReadHeader(words);
    if (!words.Done()) words.Fail("\"" + words.Peek() + "\" is too much here");
  }
  RequireComplete();
  return std::move(song);
}

void SongReader::ReadHeader(Words& words) {
  std::string word = words.Take("a keyword");
  if (word == "title") {
    while (!words.Done()) song.title += (song.title.empty() ? "" : " ") + words.Take("");
  } else if (word == "key") {
    song.key = TakeKey(words);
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

Key SongReader::TakeKey(Words& words) {
  std::string tonic = words.Take("the key");
  std::string mode = words.Take("the mode of the key");
  auto key = ReadKey(tonic, mode);
  if (!key) words.Fail("there is no key \"" + tonic + " " + mode + "\"");
  return *key;
}

void SongReader::ReadMetre(Words& words) {
  std::string metre = words.Take("the metre");
  size_t slash = metre.find('/');
  if (slash == std::string::npos) words.Fail("a metre looks like 4/4 or 2+2+3/8");
  auto number = [&](size_t from, size_t to) {
    int value =
        static_cast<int>(ReadNumber(text, words.line.number, metre.substr(from, to - from)));
    if (value < 1) words.Fail("a metre looks like 4/4 or 2+2+3/8");
    return value;
  };
  song.unit = number(slash + 1, metre.size());
  song.beats = 0;
  for (size_t from = 0; from < slash;) {
    size_t to = std::min(metre.find('+', from), slash);
    song.groups.push_back(number(from, to));
    song.beats += song.groups.back();
    from = to + 1;
  }
  if (song.groups.size() == 1) song.groups.assign(song.beats, 1);
}

void SongReader::ReadFeel(Words& words, RoadFeel& feel) {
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

void SongReader::ReadTrack(Words& words) {
  Track track;
  track.line = words.line.number;
  track.name = words.Take("the name of the track");
  track.instrument = words.Take("the instrument");
  if (song.TrackIndex(track.name) >= 0) words.Fail("there are two tracks " + track.name);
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

void SongReader::ReadProgression(Words& words) {
  std::string name = words.Take("the name of the chords");
  Bars bars(text, song.BarLength());
  ForBlock([&](Words& block) { bars.Add(block.line.number, block.line.words); });
  Progression progression;
  progression.length = bars.Length();
  for (const Cell& cell : bars.cells) {
    auto chord = ReadChord(cell.word);
    if (!chord) text.Fail(cell.line, "\"" + cell.word + "\" is no chord");
    progression.chords.push_back({cell.at, cell.length, *chord});
  }
  if (progression.chords.empty()) words.Fail("these chords are empty");
  song.progressions[name] = progression;
}

void SongReader::ReadPattern(Words& words, Pattern::Kind kind) {
  std::string name = words.Take("the name of the pattern");
  Bars bars(text, song.BarLength());
  ForBlock([&](Words& block) { bars.Add(block.line.number, block.line.words); });
  if (bars.Length() == 0) words.Fail("this pattern is empty");
  song.patterns[name] = MakePattern(bars, kind);
}

Pattern SongReader::MakePattern(const Bars& bars, Pattern::Kind kind) {
  Pattern pattern{kind, bars.Length(), {}};
  for (const Cell& cell : bars.cells) {
    Step step{cell.at, cell.length, {}, 1, cell.line};
    std::string word = cell.word;
    if (word.back() == '!') step.accent = 1.25;
    if (word.back() == '?') step.accent = 0.7;
    if (step.accent != 1) word.pop_back();
    if (word != "*" || kind != Pattern::Kind::Figure) {
      for (size_t from = 0; from <= word.size();) {
        size_t plus = std::min(word.find('+', from), word.size());
        auto tone = ReadTone(word.substr(from, plus - from));
        if (!tone) text.Fail(cell.line, "\"" + cell.word + "\" is no note of this pattern");
        step.tones.push_back(*tone);
        from = plus + 1;
      }
    }
    pattern.steps.push_back(step);
  }
  return pattern;
}

void SongReader::ReadBeat(Words& words) {
  std::string name = words.Take("the name of the beat");
  auto& drums = song.beatPatterns[name];
  ForBlock([&](Words& block) {
    std::string track = block.Take("the drum");
    if (song.TrackIndex(track) < 0) block.Fail("there is no track " + track);
    // "x..o" is four cells; a beat needs no spaces.
    std::vector<std::string> cells;
    while (!block.Done())
      for (char c : block.Take("")) cells.push_back(std::string(1, c));
    Bars bars(text, song.BarLength());
    bars.Add(block.line.number, cells);

    Pattern& drum = drums[track];
    drum.kind = Pattern::Kind::Drum;
    for (const Cell& cell : bars.cells) {
      static const std::map<std::string, double> hits = {{"X", 1.25}, {"x", 1}, {"o", 0.45}};
      auto hit = hits.find(cell.word);
      if (hit == hits.end()) block.Fail("a drum plays X, x and o, but no \"" + cell.word + "\"");
      drum.steps.push_back({drum.length + cell.at, cell.length, {Tone{}}, hit->second, cell.line});
    }
    drum.length += bars.Length();
  });
  if (drums.empty()) words.Fail("this beat is empty");
}

void SongReader::ReadSection(Words& words) {
  Section section;
  section.line = words.line.number;
  section.name = words.Take("the name of the section");
  while (!words.Done()) {
    std::string word = words.Take("");
    if (word == "key") {
      section.key = TakeKey(words);
    } else if (word == "raise") {
      section.raise = static_cast<int>(words.TakeNumber("the number of half tones"));
    } else if (word == "tempo") {
      auto [from, to] = SplitRamp(words.Take("the tempo"));
      section.tempo =
          Ramp{ReadNumber(text, section.line, from), ReadNumber(text, section.line, to)};
    } else if (auto found = song.progressions.find(word); found != song.progressions.end()) {
      int times = 1;
      if (auto count = ReadTimes(words.Peek())) {
        times = *count;
        ++words.next;
      }
      for (int i = 0; i < times; ++i) {
        for (ChordSpan span : found->second.chords) {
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
  for (ChordSpan& span : section.chords) span.chord = Transposed(span.chord, section.raise);
  ForBlock([&](Words& block) {
    if (block.Peek() == "road") {
      section.road = ReadRoad(block, section);
    } else if (block.Peek() == "hard") {
      section.hardRoad = ReadRoad(block, section);
    } else {
      ReadPart(block, section);
    }
  });
  song.sections.push_back(std::move(section));
}

void SongReader::ReadPart(Words& words, Section& section) {
  Part part;
  part.line = words.line.number;
  part.track = words.Take("the track");
  bool beat = part.track == "beat";
  if (!beat && song.TrackIndex(part.track) < 0) words.Fail("there is no track " + part.track);
  while (!words.Done()) {
    if (ReadModifier(words, part)) continue;
    std::string name = words.Take("");
    bool known =
        name == "rest" || (beat ? song.beatPatterns.count(name) : song.patterns.count(name));
    if (!known) words.Fail("there is no " + std::string(beat ? "beat" : "pattern") + " " + name);
    part.turns.push_back({name, 1});
    if (auto times = ReadTimes(words.Peek())) {
      part.turns.back().times = *times;
      ++words.next;
    }
  }
  if (part.turns.empty()) words.Fail(part.track + " has nothing to play");
  section.parts.push_back(part);
}

bool SongReader::ReadModifier(Words& words, Part& part) {
  const std::string& word = words.Peek();
  if (auto loudness = ReadLoudness(word)) {
    part.loudness = *loudness;
  } else if (word == "up") {
    ++part.octaves;
  } else if (word == "down") {
    --part.octaves;
  } else if (word == "shift") {
    ++words.next;
    part.shift = static_cast<int>(ReadNumber(text, words.line.number, words.Peek()));
  } else if (word == "from") {
    ++words.next;
    bool wholeBar = false;
    part.from = ReadPlace(words, words.Peek(), wholeBar);
  } else if (word == "cut") {
    ++words.next;
    auto [from, to] = SplitRamp(words.Peek());
    part.cut = Ramp{ReadNumber(text, part.line, from), ReadNumber(text, part.line, to)};
  } else {
    return false;
  }
  ++words.next;
  return true;
}

RoadPart SongReader::ReadRoad(Words& words, const Section& section) {
  static const std::set<std::string> marks = {"wide",   "gems", "accent", "slide", "tilt",
                                              "decoys", "ride", "spiral", "star",  "burst"};
  RoadPart road;
  road.line = words.line.number;
  words.Take("");
  while (!words.Done()) {
    std::string word = words.Peek();
    if (marks.count(word)) {
      road.marks.push_back(ReadMark(words));
      if (road.marks.back().at >= section.length) words.Fail("the section has no such bar");
      continue;
    }
    ++words.next;
    if (word == "grid") {
      road.grid = words.TakeNumber(word) * 4 / song.unit;
    } else if (word == "gap") {
      road.gap = words.TakeNumber(word);
    } else if (word == "hold") {
      road.hold = words.TakeNumber(word) * 4 / song.unit;
      road.holdEnd = words.Take("the track that ends the long stones");
      if (song.TrackIndex(road.holdEnd) < 0) words.Fail("there is no track " + road.holdEnd);
    } else if (song.TrackIndex(word) >= 0) {
      road.tracks.push_back(word);
    } else {
      words.Fail("\"" + word + "\" is neither a track nor a kind of stone");
    }
  }
  if (road.tracks.empty()) words.Fail("a road follows at least one track");
  return road;
}

Mark SongReader::ReadMark(Words& words) {
  Mark mark;
  mark.line = words.line.number;
  mark.word = words.Take("");
  mark.at = ReadPlace(words, words.Take("the bar of the stone"), mark.wholeBar);
  return mark;
}

// "5" is the fifth bar of the section, "5:2.5" a place in it.
double SongReader::ReadPlace(Words& words, const std::string& place, bool& wholeBar) {
  size_t colon = place.find(':');
  wholeBar = colon == std::string::npos;
  double bar = ReadNumber(text, words.line.number, place.substr(0, colon));
  double beat = wholeBar ? 1 : ReadNumber(text, words.line.number, place.substr(colon + 1));
  if (bar < 1 || beat < 1 || beat >= song.beats + 1) words.Fail("there is no bar:beat " + place);
  return (bar - 1) * song.BarLength() + (beat - 1) * 4 / song.unit;
}

void SongReader::RequireComplete() {
  int last = text.lines.empty() ? 1 : text.lines.back().number;
  if (song.title.empty()) text.Fail(last, "this song has no title");
  if (song.tempo <= 0) text.Fail(last, "this song has no tempo");
  if (song.sections.empty()) text.Fail(last, "this song has no section");
  bool found = false;
  for (const Section& section : song.sections) found |= section.name == song.preview;
  if (!found) text.Fail(last, "the excerpt (preview) names no section of this song");
}

int Song::Weight(double place) const {
  double inBar = std::fmod(place + 1e-6, BarLength());
  if (inBar < 1e-4) return 3;
  double start = 0;
  for (int group : groups) {
    start += 4.0 * group / unit;
    if (std::abs(inBar - start) < 1e-4) return 2;
  }
  return std::fmod(inBar * unit / 4, 1) < 1e-3 ? 1 : 0;
}

int Song::TrackIndex(const std::string& name) const {
  for (size_t i = 0; i < tracks.size(); ++i)
    if (tracks[i].name == name) return static_cast<int>(i);
  return -1;
}

bool Song::HasHardRoad() const {
  return std::any_of(sections.begin(), sections.end(),
                     [](const Section& section) { return section.hardRoad.has_value(); });
}

}  // namespace skip::songs
