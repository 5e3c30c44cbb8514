/*
 * Turns a song's sections into notes timed in seconds. The constructor first works out where the
 * sections start, then sends each part through PlayPart, PlayPattern and PlayStep, and sorts the
 * notes by start at the end. Each track's last chord and last note, and the seed for chance, carry
 * over from step to step, so the order in which parts are played shapes the result. The song is
 * kept by reference and must outlive the Arrangement, as Seconds and ChordAt still read it.
 */
#include "Arrangement.h"

#include <algorithm>
#include <cmath>

namespace skip::songs {

namespace {

// Where a height lies between the lowest and the highest of its pattern. A
// narrow tune does not fill the road: one step of the scale is one lane at most.
double PlaceInPattern(const Pattern& pattern, const Step& step) {
  int low = 100, high = -100;
  for (const Step& other : pattern.steps) {
    if (other.tones.empty()) continue;
    low = std::min(low, other.tones.back().Height());
    high = std::max(high, other.tones.back().Height());
  }
  if (step.tones.empty() || high <= low) return 0;
  // At least 2, so that narrow patterns stay near the middle: heights 0 and 1 land on -0.25 and
  // 0.25, while 0 and 8 reach -1 and 1.
  double half = std::max((high - low) / 2.0, 2.0);
  return (step.tones.back().Height() - (high + low) / 2.0) / half;
}

// Whole chords lie where their root stands in the key: a new chord, a new lane.
double PlaceInKey(const Chord& chord, const Key& key) {
  // The remainder of a negative number is negative in C++, hence the second round: root 2 in tonic
  // 9 gives -7, then 5, and so 5/7. From 8 upwards a root counts as below the tonic: 9 becomes
  // -3/7.
  int above = ((chord.root - key.tonic) % 12 + 12) % 12;
  return (above < 8 ? above : above - 12) / 7.0;
}

}  // namespace

Arrangement::Arrangement(const Song& song)
    : song(song), hands(song.tracks.size()), previous(song.tracks.size()) {
  starts.push_back(0);
  // Each start builds on the one before, through Seconds. All must be known before parts are
  // played, because a sweep reads the start of the section after its own.
  for (size_t i = 0; i < song.sections.size(); ++i)
    starts.push_back(Seconds(i, song.sections[i].length));
  for (size_t i = 0; i < song.sections.size(); ++i)
    for (const Part& part : song.sections[i].parts) PlayPart(i, part);
  std::stable_sort(notes.begin(), notes.end(),
                   [](const Note& a, const Note& b) { return a.start < b.start; });
}

double Arrangement::Seconds(size_t section, double place) const {
  double pair = std::floor(place * 2 + 1e-9) / 2;
  double inside = (place - pair) * 2;  // 0 to 1 within a pair of sixteenths
  double first = song.swing / 100;
  // The first sixteenth takes the share `first` of the pair and the second the rest. With 0.6,
  // place 0.25 moves to 0.3; with 0.5 nothing moves.
  inside = inside < 0.5 ? inside * 2 * first : first + (inside * 2 - 1) * (1 - first);
  place = pair + inside / 2;

  Ramp tempo = song.sections[section].tempo.value_or(Ramp{song.tempo, song.tempo});
  double change = (tempo.to - tempo.from) / song.sections[section].length;
  // A tempo that changes evenly over the quarter notes adds up to a logarithm: from 60 to 120 over
  // 8 quarters takes 8 * ln 2, about 5.5 seconds. A steady tempo would divide by zero there and
  // goes the plain way.
  double seconds = std::abs(change) < 1e-9
                       ? 60 * place / tempo.from
                       : 60 / change * std::log((tempo.from + change * place) / tempo.from);
  return starts[section] + seconds;
}

void Arrangement::PlayPart(size_t section, const Part& part) {
  double end = song.sections[section].length;
  double at = part.from;
  while (at < end - 1e-9) {
    double before = at;
    for (const Turn& turn : part.turns) {
      for (int i = 0; i < turn.times && at < end - 1e-9; ++i) {
        if (turn.name == "rest") {
          at += song.BarLength();
        } else if (part.track == "beat") {
          double length = 0;
          const auto& drums = song.beatPatterns.at(turn.name);
          for (const auto& [drum, pattern] : drums) length = std::max(length, pattern.length);
          for (const auto& [drum, pattern] : drums)  // a short line goes on under a longer one
            for (double from = 0; from < length - 1e-9; from += pattern.length)
              PlayPattern(section, part, song.TrackIndex(drum), pattern, at + from);
          at += length;
        } else {
          const Pattern& pattern = song.patterns.at(turn.name);
          PlayPattern(section, part, song.TrackIndex(part.track), pattern, at);
          at += pattern.length;
        }
      }
    }
    // A pass that moves nothing on, such as one without turns, would otherwise repeat forever.
    if (at <= before) break;
  }
  if (part.cut && part.track != "beat") {
    double start = Seconds(section, part.from);
    sweeps.push_back({song.TrackIndex(part.track), start, starts[section + 1] - start, *part.cut});
  }
}

void Arrangement::PlayPattern(size_t section, const Part& part, int track, const Pattern& pattern,
                              double at) {
  double end = song.sections[section].length;
  for (Step step : pattern.steps) {
    step.at += at;
    // Steps that begin at or after the section's end get no length above zero, and the loop below
    // skips them.
    step.length = std::min(step.length, end - step.at);
    // What follows the chords moves on with them, even in the middle of a note.
    while (step.length > 1e-9) {
      const ChordSpan& chord = ChordAt(section, step.at);
      // A figure's step of 4 quarters with a new chord after 2 is played as two notes of 2. The
      // chords must cover the section without gaps: the loop only moves on while this is above
      // zero.
      double left = chord.at + chord.length - step.at;
      Step played = step;
      if (pattern.kind == Pattern::Kind::Figure && left < step.length - 1e-9) played.length = left;
      PlayStep(section, part, track, pattern, played);
      step.at += played.length;
      step.length -= played.length;
    }
  }
}

void Arrangement::PlayStep(size_t section, const Part& part, int track, const Pattern& pattern,
                           const Step& step) {
  const Track& player = song.tracks[track];
  const ChordSpan& chord = ChordAt(section, step.at);
  double sounding = step.length * player.length / 100;
  if (player.pedal) sounding = std::max(sounding, chord.at + chord.length - step.at);

  Note note;
  note.track = track;
  note.section = static_cast<int>(section);
  note.place = step.at;
  note.written = step.length;
  note.start = Seconds(section, step.at);
  // Taken as the difference of two times, so that swing and a changing tempo count within the note
  // as well.
  note.length = Seconds(section, step.at + sounding) - note.start;
  note.loudness = Loudness(part, song.sections[section], step);
  note.height = step.tones.empty() ? PlaceInKey(chord.chord, KeyOf(song.sections[section]))
                                   : PlaceInPattern(pattern, step);
  note.accent = step.accent > 1;
  note.line = step.line;
  std::vector<int> pitches = Pitches(section, part, player, pattern, step, chord);
  const Note& last = previous[track];
  bool joined = !notes.empty() && std::abs(last.start + last.length - note.start) < 0.06;
  for (int pitch : pitches) {
    note.pitch = pitch;
    note.slideFrom = joined ? last.pitch : pitch;
    notes.push_back(note);
  }
  // Pitches come sorted, so what is kept for the next slide is the highest note of a chord.
  previous[track] = note;
}

std::vector<int> Arrangement::Pitches(size_t section, const Part& part, const Track& track,
                                      const Pattern& pattern, const Step& step,
                                      const ChordSpan& chord) {
  if (pattern.kind == Pattern::Kind::Drum) return {track.low};
  Key key = KeyOf(song.sections[section]);
  std::vector<int> pitches;
  if (step.tones.empty()) {
    auto& hand = hands[song.TrackIndex(track.name)];
    hand = chord.chord.Voicing(hand, track.low);
    // A copy: the octaves added below stay out of the hand from which the next chord is voiced.
    pitches = hand;
    if (track.open && pitches.size() > 2) pitches[1] += 12;
  } else if (pattern.kind == Pattern::Kind::Figure) {
    for (const Tone& tone : step.tones) pitches.push_back(chord.chord.Pitch(tone, key, track.low));
  } else {
    // The lowest tonic at or above the track's low end: low 40 and tonic 0 give 48.
    int first = track.low + ((key.tonic - track.low) % 12 + 12) % 12;
    for (const Tone& tone : step.tones)
      pitches.push_back(first + key.Steps(tone.Height()) + tone.sharp);
  }
  for (int& pitch : pitches) pitch += 12 * part.octaves;
  std::sort(pitches.begin(), pitches.end());
  return pitches;
}

Key Arrangement::KeyOf(const Section& section) const {
  Key key = section.key.value_or(song.key);
  key.tonic += section.raise;
  return key;
}

const ChordSpan& Arrangement::ChordAt(size_t section, double place) const {
  const auto& chords = song.sections[section].chords;
  auto next = std::find_if(chords.begin(), chords.end(),
                           [&](const ChordSpan& span) { return span.at > place + 1e-9; });
  // The last chord that has begun by then, or the first if none has. There must be at least one,
  // and they must be in order of time.
  return next == chords.begin() ? chords.front() : *std::prev(next);
}

// Players lean on the first beat, pass lightly over the small ones, and no two
// strokes are quite alike.
double Arrangement::Loudness(const Part& part, const Section& section, const Step& step) {
  double progress = step.at / section.length;
  double loudness = part.loudness.from + (part.loudness.to - part.loudness.from) * progress;
  static const double lean[] = {-0.06, -0.03, 0, 0.04};
  loudness += lean[song.Weight(step.at)];
  return std::clamp(loudness * step.accent + 0.025 * Chance(), 0.05, 1.0);
}

double Arrangement::Chance() {
  // Unsigned overflow wraps around and is wanted here. Each step played draws once, so an added
  // step changes the chance in all those played after it.
  seed = seed * 1664525u + 1013904223u;
  return (seed >> 8) / 8388607.5 - 1;
}

}  // namespace skip::songs
