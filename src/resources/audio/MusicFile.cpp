#include "resources/audio/MusicFile.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <numeric>
#include <stdexcept>

#include "engine/files/Files.h"

namespace skip {

namespace {

// As loud as the game's own songs are.
constexpr float kLoudness = 0.15f;
constexpr float kMostGain = 16;             // more would be noise
constexpr float kPeak = 1.4f;               // what the mixer softens without harm
constexpr float kHeard = 0.1f;              // of the usual power; rests are fainter and don't count
constexpr int kPieces = 64, kPiece = 8192;  // samples, all over the song

// Old recordings are faint and new ones loud; here one turns no knob between two songs.
float GainOf(const Clip& clip) {
  std::vector<float> piece(static_cast<std::size_t>(kPiece) * clip.Channels()), powers;
  float peak = 0;
  for (int i = 0; i < kPieces; ++i) {
    const float place = (static_cast<float>(i) + 0.5f) / kPieces;
    clip.Read(static_cast<int>(place * static_cast<float>(clip.SampleCount())), kPiece,
              piece.data());
    powers.push_back(std::inner_product(piece.begin(), piece.end(), piece.begin(), 0.0f) /
                     static_cast<float>(piece.size()));
    for (const float sample : piece) peak = std::max(peak, std::abs(sample));
  }
  const auto mean = [&powers] {
    return std::accumulate(powers.begin(), powers.end(), 0.0f) / static_cast<float>(powers.size());
  };
  if (peak == 0) return 1;
  std::erase_if(powers, [usual = mean()](float power) { return power < kHeard * usual; });
  return std::min({kLoudness / std::sqrt(mean()), kMostGain, kPeak / peak});
}

}  // namespace

MusicFile MusicFile::Read(const std::string& path, const Recording::GoOn& goOn) {
  auto content = Files::ReadPath(path);
  std::error_code ignored;
  if (!content)
    return {nullptr, std::filesystem::exists(path, ignored) ? Fault::Closed : Fault::Gone};
  MusicFile file;
  file.tag = Id3TagReader::ReadMp3(*content);
  if (file.tag.picture.empty()) file.tag.picture = Id3TagReader::ReadFlac(*content).picture;
  try {
    file.clip = Clip::Decode(std::filesystem::path(path).stem(), std::move(*content), goOn);
    if (!file.clip) file.fault = Fault::Damaged;
    if (file.clip && file.clip->Length() > Clip::kLongest) file = {nullptr, Fault::TooLong};
    if (file.clip) file.clip->gain = GainOf(*file.clip);
  } catch (const std::length_error&) {
    file.fault = Fault::TooLong;
  }
  return file;
}

}  // namespace skip
