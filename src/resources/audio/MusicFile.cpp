#include "resources/audio/MusicFile.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <stdexcept>

#include "engine/audio/Ffmpeg.h"
#include "engine/audio/MusicEndings.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "shell/TextKeys.h"

namespace skip {

namespace {

constexpr float kShortest = 30;  // seconds

// As loud as the game's own songs are.
constexpr float kLoudness = 0.15f;
constexpr float kMostGain = 16;  // more would be noise
constexpr float kPeak = 1.4f;    // what the mixer softens without harm
constexpr float kHeard = 0.1f;   // of the usual power; rests are fainter and don't count
// A longer file holds more than half an hour, even of a studio's recording.
constexpr std::uintmax_t kLargest = std::uintmax_t(600'000) * Clip::kLongest;  // bytes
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

constexpr int kLooks = 10;  // in a second, at how loud it is

// Whether the player hears anything as loud as that from this sample on, in a tenth of a second.
bool IsHeard(const Clip& clip, int at, float loudness) {
  const int size = std::max(clip.Rate() / kLooks, 1);
  std::vector<float> piece(static_cast<std::size_t>(size) * clip.Channels());
  clip.Read(at, size, piece.data());
  return std::ranges::any_of(piece,
                             [&](float sample) { return std::abs(sample) * clip.gain > loudness; });
}

// Nobody waits at a silent lake for a song to begin: a breath of its silence is enough.
void SkipSilence(Clip& clip) {
  constexpr float kSound = 0.01f, kBreath = 1.5f;  // when it is as loud as others; seconds
  for (int at = 0; at < clip.SampleCount(); at += std::max(clip.Rate() / kLooks, 1))
    if (IsHeard(clip, at, kSound))
      return clip.SkipStart(at - static_cast<int>(kBreath * clip.Rate()));
}

// Nor for a hidden track, which lies behind a minute of silence or more. The song is what comes
// before: a minute at least, or it is only the beginning of one.
void SkipHiddenTrack(Clip& clip) {
  constexpr float kHiss = 0.005f;  // of an old tape
  constexpr int kEcho = 3;         // seconds in which the last chord fades
  const int look = std::max(clip.Rate() / kLooks, 1), minute = 60 * kLooks * look;
  int begin = 0, heard = 0;  // where the music began, and how far it goes
  while (heard + minute <= clip.SampleCount()) {
    // Backwards: where there is music, one look a minute finds it.
    int at = heard + minute;
    while (at > heard && !IsHeard(clip, at - look, kHiss)) at -= look;
    if (at == heard && heard - begin >= minute)
      return clip.SkipEnd(clip.SampleCount() - heard - kEcho * clip.Rate());
    if (at == heard) begin = at += minute;
    heard = at;
  }
}

// Before all of it is read, which can take more memory than there is.
bool SaysItIsTooLong(const std::string& path) {
  Recording file(path);
  if (file.Channels() == 0) return false;
  const int most = Clip::kLongest * file.Rate();
  return file.ToldCount() > most && file.Count() > most;
}

// None: by its name, it is no music.
const MusicEnding* EndingOf(const std::string& path) {
  const std::string ending = LowerCase(std::filesystem::path(path).extension().string());
  const auto* const known = std::ranges::find(kMusicEndings, ending, &MusicEnding::name);
  return known == std::end(kMusicEndings) ? nullptr : known;
}

}  // namespace

std::string_view MusicFile::Reason() const {
  switch (fault) {
    case Fault::Gone:
      return TextKeys::SongGone;
    case Fault::Closed:
      return TextKeys::SongClosed;
    case Fault::Foreign:
      return TextKeys::SongForeign;
    case Fault::None:  // an error has ended the reading
    case Fault::Damaged:
      return TextKeys::SongUnreadable;
    case Fault::TooShort:
      return TextKeys::SongTooShort;
    case Fault::TooLong:
      return TextKeys::SongTooLong;
  }
  return {};
}

bool MusicFile::IsMusic(const std::string& path) { return EndingOf(path) != nullptr; }

MusicFile MusicFile::Read(const std::string& path, const Recording::GoOn& goOn, bool keepStart) {
  std::error_code unknown;
  if (!std::filesystem::exists(path, unknown)) return {nullptr, Fault::Gone};
  if (std::filesystem::is_directory(path, unknown)) return {nullptr, Fault::Foreign};
  if (!std::filesystem::is_regular_file(path, unknown) || !std::ifstream(path))
    return {nullptr, Fault::Closed};
  if (std::filesystem::file_size(path, unknown) > kLargest || SaysItIsTooLong(path))
    return {nullptr, Fault::TooLong};
  const std::string name = std::filesystem::path(path).stem();
  const MusicEnding* const ending = EndingOf(path);
  MusicFile file;
  try {
    if (!ending || !ending->byFfmpeg) {
      auto content = Files::ReadPath(path);
      if (!content) return {nullptr, Fault::Damaged};
      file.clip = Clip::Decode(name, std::move(*content), goOn);
    }
    // Also what wears the ending of another kind.
    if (!file.clip && ending)
      file.clip = Clip::Decode(
          name, std::make_unique<Recording>(std::make_unique<Ffmpeg>(path, Clip::kLongest)), goOn);
  } catch (const std::length_error&) {
    return {nullptr, Fault::TooLong};
  }
  if (!file.clip) return {nullptr, ending ? Fault::Damaged : Fault::Foreign};
  if (file.clip->Length() < kShortest) return {nullptr, Fault::TooShort};
  if (file.clip->Length() > Clip::kLongest) return {nullptr, Fault::TooLong};
  file.clip->gain = GainOf(*file.clip);
  if (!keepStart) SkipSilence(*file.clip);
  SkipHiddenTrack(*file.clip);
  file.tag = MusicTag::Read(path);
  return file;
}

}  // namespace skip
