/*
 * Turns the written names of tones, pitches, keys and chords into half tones and finds the pitches
 * that a chord plays. The readers accept a word only as a whole and return nothing otherwise.
 * Letters become classes from 0 to 11, and a class becomes a pitch only when AtOrAbove places it
 * over a low bound. ReadChord fills a Chord with its root, bass and tones, from which Pitch takes
 * single notes, Voicing whole hands and Bears a judgement on a melody note.
 */
#include "Harmony.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace skip::songs {

namespace {

// The remainder of a negative number is negative in C++, so 12 is added: -1 gives 11.
int Wrap(int halfTones) { return ((halfTones % 12) + 12) % 12; }

// The first pitch at or above `low` that is so many half tones above a C.
int AtOrAbove(int low, int halfTonesAboveC) { return low + Wrap(halfTonesAboveC - low); }

// Reads a letter with its accidentals and moves `at` behind them.
std::optional<int> ReadLetter(const std::string& word, size_t& at) {
  static const std::map<char, int> letters = {{'C', 0}, {'D', 2}, {'E', 4}, {'F', 5},
                                              {'G', 7}, {'A', 9}, {'B', 11}};
  if (at >= word.size()) return {};
  auto letter = letters.find(word[at]);
  if (letter == letters.end()) return {};
  int halfTones = letter->second;
  // Accidentals add up and the result is wrapped: Bb is 11 - 1 = 10, B# is 12 and becomes 0.
  for (++at; at < word.size() && (word[at] == '#' || word[at] == 'b'); ++at)
    halfTones += word[at] == '#' ? 1 : -1;
  return Wrap(halfTones);
}

// From the rest of a chord's name to its tones, degree to half tones above the root. The ninth is
// 14, an octave and a whole tone. The empty name is a major chord.
const std::map<std::string, std::map<int, int>>& Qualities() {
  static const std::map<std::string, std::map<int, int>> qualities = {
      {"", {{1, 0}, {3, 4}, {5, 7}}},
      {"m", {{1, 0}, {3, 3}, {5, 7}}},
      {"5", {{1, 0}, {5, 7}}},
      {"6", {{1, 0}, {3, 4}, {5, 7}, {6, 9}}},
      {"m6", {{1, 0}, {3, 3}, {5, 7}, {6, 9}}},
      {"7", {{1, 0}, {3, 4}, {5, 7}, {7, 10}}},
      {"m7", {{1, 0}, {3, 3}, {5, 7}, {7, 10}}},
      {"maj7", {{1, 0}, {3, 4}, {5, 7}, {7, 11}}},
      {"9", {{1, 0}, {3, 4}, {5, 7}, {7, 10}, {9, 14}}},
      {"m9", {{1, 0}, {3, 3}, {5, 7}, {7, 10}, {9, 14}}},
      {"maj9", {{1, 0}, {3, 4}, {5, 7}, {7, 11}, {9, 14}}},
      {"add9", {{1, 0}, {3, 4}, {5, 7}, {9, 14}}},
      {"madd9", {{1, 0}, {3, 3}, {5, 7}, {9, 14}}},
      {"maj7no5", {{1, 0}, {3, 4}, {7, 11}}},
      {"maj7#11", {{1, 0}, {3, 4}, {7, 11}, {4, 6}}},
      {"sus2", {{1, 0}, {2, 2}, {5, 7}}},
      {"sus4", {{1, 0}, {4, 5}, {5, 7}}},
      {"7sus4", {{1, 0}, {4, 5}, {5, 7}, {7, 10}}},
      {"m7b5", {{1, 0}, {3, 3}, {5, 6}, {7, 10}}},
      {"dim", {{1, 0}, {3, 3}, {5, 6}}},
      {"aug", {{1, 0}, {3, 4}, {5, 8}}},
  };
  return qualities;
}

}  // namespace

std::optional<Tone> ReadTone(const std::string& word) {
  Tone tone;
  size_t at = 0;
  // Accidentals stand before the digit, octave marks behind it: "b7," is degree 7, sharp -1,
  // octave -1.
  for (; at < word.size() && (word[at] == '#' || word[at] == 'b'); ++at)
    tone.sharp += word[at] == '#' ? 1 : -1;
  if (at >= word.size() || word[at] < '0' || word[at] > '9') return {};
  tone.degree = word[at++] - '0';
  for (; at < word.size() && (word[at] == '\'' || word[at] == ','); ++at)
    tone.octave += word[at] == '\'' ? 1 : -1;
  if (at != word.size()) return {};
  return tone;
}

std::optional<int> ReadPitch(const std::string& word) {
  size_t at = 0;
  auto halfTones = ReadLetter(word, at);
  if (!halfTones || at + 1 != word.size() || word[at] < '0' || word[at] > '8') return {};
  // C4 is 0 + 12 * 5 = 60, A4 is 69.
  return *halfTones + 12 * (word[at] - '0' + 1);
}

int Key::Steps(int height) const {
  // Rounds down, also below the first degree, so that the index stays within 0 to 6. Height -1 in
  // major is octave -1 and scale[6], 11 - 12 = -1. A plain integer division would give octave 0
  // and index -1.
  int octave = static_cast<int>(std::floor(height / 7.0));
  return scale[height - 7 * octave] + 12 * octave;
}

std::optional<Key> ReadKey(const std::string& tonic, const std::string& mode) {
  static const std::map<std::string, std::array<int, 7>> modes = {
      {"major", {0, 2, 4, 5, 7, 9, 11}},
      {"minor", {0, 2, 3, 5, 7, 8, 10}},
      {"dorian", {0, 2, 3, 5, 7, 9, 10}},
      {"lydian", {0, 2, 4, 6, 7, 9, 11}},
      {"mixolydian", {0, 2, 4, 5, 7, 9, 10}}};
  size_t at = 0;
  auto letter = ReadLetter(tonic, at);
  auto scale = modes.find(mode);
  if (!letter || at != tonic.size() || scale == modes.end()) return {};
  return Key{*letter, scale->second};
}

int Chord::Pitch(const Tone& tone, const Key& key, int low) const {
  int rootPitch = AtOrAbove(low, root);
  // The bass is placed on its own and may lie below the root: A/C# over 48 has its root at 57 and
  // its bass at 49.
  if (tone.degree == 0) return AtOrAbove(low, bass) + tone.sharp + 12 * tone.octave;
  if (auto own = tones.find(tone.degree); own != tones.end())
    return rootPitch + own->second + tone.sharp + 12 * tone.octave;
  // A suspended chord has its fourth or second where the third will be.
  if (tone.degree == 3 && (tones.count(4) || tones.count(2)))
    return Pitch({tones.count(4) ? 4 : 2, tone.sharp, tone.octave}, key, low);
  if (tone.degree == 8) return rootPitch + 12 + tone.sharp + 12 * tone.octave;

  // Where the root stands in the key, the steps from there lead to the degree.
  int above = Wrap(root - key.tonic);
  // Finds the highest step of the scale that is not above the root, so a root outside the key
  // counts from the step below it.
  int place = 0;
  while (place < 6 && key.scale[place + 1] <= above) ++place;
  // Taking off `above` again keeps the result on the scale. Degree 6 over Dm in C major: place 1,
  // Steps(6) = 11, less 2 is 9, which is B over D.
  int halfTones = key.Steps(place + tone.degree - 1) - above;
  return rootPitch + halfTones + tone.sharp + 12 * tone.octave;
}

std::vector<int> Chord::Voicing(const std::vector<int>& before, int low) const {
  std::vector<int> classes;
  // The map is sorted by degree, so the root is the first entry, the one that a chord of five
  // tones drops.
  for (auto [degree, halfTones] : tones) classes.push_back(Wrap(root + halfTones));
  // Five fingers of a ninth chord leave the root to the bass.
  if (classes.size() > 4) classes.erase(classes.begin());

  std::vector<int> best;
  double bestCost = std::numeric_limits<double>::max();
  // Tries each half tone of an octave as the lowest note and builds the chord upwards from it.
  // Starts that are no tone of the chord are skipped, which leaves each inversion once. Without a
  // hand before it, C major over 60 costs 0 from 60, 1.2 from 64 and 2.1 from 67, so 60 64 67
  // wins.
  for (int start = low; start < low + 12; ++start) {
    std::vector<int> voicing;
    for (int c : classes) voicing.push_back(AtOrAbove(start, c));
    std::sort(voicing.begin(), voicing.end());
    if (voicing.front() != start) continue;
    double cost = 0.3 * (start - low);
    // Neighbouring half tones in a close chord sound like a mistake.
    for (size_t i = 1; i < voicing.size(); ++i) cost += voicing[i] - voicing[i - 1] == 1 ? 40 : 0;
    // Fingers beyond the size of the old hand are measured from its highest note.
    for (size_t i = 0; i < voicing.size() && !before.empty(); ++i)
      cost += std::abs(voicing[i] - before[std::min(i, before.size() - 1)]);
    if (cost < bestCost) {
      bestCost = cost;
      best = voicing;
    }
  }
  return best;
}

// A half tone above any tone of the chord rubs. Half a tone below makes a root or a
// minor third sweeter, but sounds like a mistake against a major third, a fourth or a fifth.
bool Chord::Bears(int note) const {
  // The bass counts too, as it may be no tone of the chord.
  bool own = false, rubs = Wrap(note - bass) == 1;
  for (auto [degree, halfTones] : tones) {
    int above = Wrap(note - root - halfTones);
    own |= above == 0;
    rubs |= above == 1 || (above == 11 && (halfTones == 4 || halfTones == 5 || halfTones == 7));
  }
  // A tone of the chord is welcome even where it rubs: C over Cmaj7 lies a half tone above B. Over
  // plain C major, F is refused because it lies a half tone above E.
  return own || !rubs;
}

std::optional<Chord> ReadChord(const std::string& word) {
  size_t at = 0;
  auto root = ReadLetter(word, at);
  if (!root) return {};
  size_t slash = word.find('/', at);
  // Without a slash the length is huge and substr takes the rest of the word. A/C# has an empty
  // quality between root 9 and bass 1.
  auto quality = Qualities().find(word.substr(at, slash - at));
  if (quality == Qualities().end()) return {};
  Chord chord{*root, *root, quality->second};
  if (slash != std::string::npos) {
    at = slash + 1;
    auto bass = ReadLetter(word, at);
    if (!bass || at != word.size()) return {};
    chord.bass = *bass;
  }
  return chord;
}

Chord Transposed(Chord chord, int halfTones) {
  // The tones count from the root and stay as they are.
  chord.root = Wrap(chord.root + halfTones);
  chord.bass = Wrap(chord.bass + halfTones);
  return chord;
}

}  // namespace skip::songs
