/*
 * Turns a score into one saved sound. BuildSound puts the key and the mixing instruments before
 * the notes, performs them, checks the peak and the start, then cuts the sound to length, fades
 * its end and saves it. PlaysSamples only searches the text of a score and plays nothing.
 */
#include "SoundBuild.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <sstream>

#include "Master.h"
#include "SourceText.h"

namespace skip::songs {

namespace {

constexpr double longest = 5;  // s

// These run for 5 s, as does longest, so the two have to change together.
const char* const desk = "i \"Strip\" 0 5 0 0 0 9 0 0 20000\ni \"Hall\" 0 5\ni \"Master\" 0 5\n";

// The length that the score asks for; 0: until it has died away.
double OwnLength(const std::string& score) {
  // The last such line counts; the 3 skips the line break, the e and the space.
  size_t end = score.rfind("\ne ");
  return end == std::string::npos ? 0 : std::stod(score.substr(end + 3));
}

size_t FirstAbove(const std::vector<float>& samples, float level) {
  return std::find_if(samples.begin(), samples.end(),
                      [&](float sample) { return std::abs(sample) > level; }) -
         samples.begin();
}

}  // namespace

void BuildSound(const std::string& score, const Orchestra& orchestra, int tonic,
                const std::string& target) {
  std::string notes = ReadFile(score);
  // Upwards to F sharp, downwards from G: no key is far from where it was tried out.
  std::string key = "#define KEY #" + std::to_string(tonic > 6 ? tonic - 12 : tonic) + "#\n";
  Recording sound = Perform(orchestra, key + desk + notes, longest).mix;

  double peak = sound.TruePeak();
  if (peak > albumPeak || peak < -40)
    throw SourceError(score, 1, "its peak is " + std::to_string(std::lround(peak)) + " dB");
  double length = OwnLength(notes);
  if (length == 0) {
    // The left side has to come within 30 dB of the peak in about the first 2 ms. A score with a
    // length of its own skips this.
    if (FirstAbove(sound.left, static_cast<float>(Factor(peak - 30))) > sampleRate * 2 / 1000)
      throw SourceError(score, 1, "it begins with silence, so it would come late");
    auto gone = static_cast<float>(Factor(peak - 36));  // nobody hears the rest of the hall
    size_t last = sound.left.size();
    while (last > 0 && std::abs(sound.left[last - 1]) < gone) --last;
    length = static_cast<double>(last) / sampleRate;
  }
  // A length beyond the recording is filled up with silence.
  sound.left.resize(static_cast<size_t>(length * sampleRate));
  sound.right.resize(sound.left.size());
  FadeOut(sound, std::min(0.2, length / 2));
  SaveRecording(sound, target);
}

bool PlaysSamples(const std::string& score, const std::string& album) {
  const std::string notes = ReadFile(score);
  std::istringstream sampled(
      ReadFile(std::filesystem::path(album).replace_filename("sampled.orc").string()));
  // The name has to stand in quotes: for a line "instr Bell" the score must contain "Bell" with
  // its quotation marks.
  for (std::string line; std::getline(sampled, line);)
    if (line.starts_with("instr ") && notes.find('"' + line.substr(6) + '"') != notes.npos)
      return true;
  return false;
}

}  // namespace skip::songs
