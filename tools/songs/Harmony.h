#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace skip::songs {

// A note as a lead sheet writes it: the 5th of the scale, b7, #4, 1' (an
// octave up), 6, (an octave down).
struct Tone {
  int degree = 1;
  int sharp = 0;
  int octave = 0;

  // Its height on the staff in steps of the scale. The road follows this.
  int Height() const { return degree - 1 + 7 * octave; }
};

// "#4'" as a tone; none if the word is none.
std::optional<Tone> ReadTone(const std::string& word);

// "C#4" as a pitch in half tones, 60 = C4; none if the word is none.
std::optional<int> ReadPitch(const std::string& word);

// The scale that the degrees of a song count in.
struct Key {
  int tonic = 0;  // half tones above C
  std::array<int, 7> scale = {0, 2, 4, 5, 7, 9, 11};

  // Half tones from the first degree up to a height on the staff.
  int Steps(int height) const;
};

// "D" "major" as a key; none if there is no such key.
std::optional<Key> ReadKey(const std::string& tonic, const std::string& mode);

// A chord by its letters: Bm7, A/C#, Fmaj7#11.
struct Chord {
  int root = 0;  // half tones above C
  int bass = 0;
  std::map<int, int> tones;  // degree above the root -> half tones above the root

  // The pitch of a degree counted from the root, which lies at or above `low`.
  // Degrees that the chord leaves open come from the key; degree 0 is the bass.
  int Pitch(const Tone& tone, const Key& key, int low) const;

  // The whole chord as a player's hand would take it after `before`: at or just
  // above `low`, each finger moving as little as it can.
  std::vector<int> Voicing(const std::vector<int>& before, int low) const;

  // Whether a high note (half tones above C) can join in without sounding wrong.
  bool Bears(int note) const;
};

std::optional<Chord> ReadChord(const std::string& word);

// The same chord in another key.
Chord Transposed(Chord chord, int halfTones);

}  // namespace skip::songs
