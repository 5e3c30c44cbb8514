#include "engine/audio/Clip.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace skip {

namespace {

constexpr int kLongestSeconds = 30 * 60;

// A file in memory, as libsndfile wants to read it.
struct MemoryFile {
  const std::uint8_t* data;
  sf_count_t size, at = 0;

  static MemoryFile& Of(void* self) { return *static_cast<MemoryFile*>(self); }
  static sf_count_t Size(void* self) { return Of(self).size; }
  static sf_count_t Tell(void* self) { return Of(self).at; }
  static sf_count_t Seek(sf_count_t offset, int whence, void* self) {
    MemoryFile& file = Of(self);
    const sf_count_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? file.at : file.size;
    return file.at = std::clamp<sf_count_t>(base + offset, 0, file.size);
  }
  static sf_count_t Read(void* to, sf_count_t count, void* self) {
    MemoryFile& file = Of(self);
    count = std::clamp<sf_count_t>(count, 0, file.size - file.at);
    std::copy_n(file.data + file.at, count, static_cast<std::uint8_t*>(to));
    file.at += count;
    return count;
  }
  static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }
};

std::int16_t ToSample(float value) {
  const float scaled = std::isfinite(value) ? std::round(value * 32768) : 0;
  return static_cast<std::int16_t>(std::clamp(scaled, -32768.0f, 32767.0f));
}

// All samples as one or two channels; of more, the first two are the front ones.
std::vector<std::int16_t> ReadAll(SNDFILE* file, const SF_INFO& info, int channels) {
  constexpr int kPiece = 4096;
  std::vector<std::int16_t> samples;
  std::vector<float> piece(static_cast<std::size_t>(kPiece) * info.channels);
  const std::size_t most = std::size_t(kLongestSeconds) * info.samplerate * channels;
  samples.reserve(
      std::min(most, static_cast<std::size_t>(std::max<sf_count_t>(info.frames, 0)) * channels));
  while (const sf_count_t frames = sf_readf_float(file, piece.data(), kPiece)) {
    if (samples.size() + frames * channels > most) return {};
    for (sf_count_t i = 0; i < frames; ++i)
      for (int channel = 0; channel < channels; ++channel)
        samples.push_back(ToSample(piece[i * info.channels + channel]));
  }
  return samples;
}

}  // namespace

void Clip::Read(int offset, int count, float* to) const {
  for (int i = 0; i < count; ++i)
    for (int channel = 0; channel < channels; ++channel) {
      const int at = offset + i;
      const bool inside = at >= 0 && at < SampleCount();
      *to++ = inside ? samples[at * channels + channel] / 32768.0f : 0;
    }
}

ClipRef Clip::FromSamples(std::string name, int channels, int rate,
                          const std::vector<float>& interleaved) {
  if (channels < 1 || channels > 2 || rate < 1) return nullptr;
  auto clip = std::make_shared<Clip>();
  clip->name = std::move(name);
  clip->channels = channels;
  clip->rate = rate;
  clip->samples.reserve(interleaved.size());
  for (const float sample : interleaved) clip->samples.push_back(ToSample(sample));
  clip->samples.resize(clip->samples.size() / channels * channels);
  return clip;
}

ClipRef Clip::Decode(std::string name, const std::uint8_t* data, std::size_t size) {
  SF_VIRTUAL_IO io{MemoryFile::Size, MemoryFile::Seek, MemoryFile::Read, MemoryFile::Write,
                   MemoryFile::Tell};
  MemoryFile memory{data, static_cast<sf_count_t>(size)};
  SF_INFO info{};
  const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(
      sf_open_virtual(&io, SFM_READ, &info, &memory), sf_close);
  if (!file || info.channels < 1 || info.samplerate < 1) {
    Log::Info("no sound that can be read: " + name);
    return nullptr;
  }
  auto clip = std::make_shared<Clip>();
  clip->name = std::move(name);
  clip->channels = std::min(info.channels, 2);
  clip->rate = info.samplerate;
  clip->samples = ReadAll(file.get(), info, clip->channels);
  return clip->samples.empty() ? nullptr : clip;
}

ClipRef Clip::Decode(std::string name, const std::string& path) {
  const auto bytes = Files::ReadPath(path);
  return bytes ? Decode(std::move(name), bytes->data(), bytes->size()) : nullptr;
}

}  // namespace skip
