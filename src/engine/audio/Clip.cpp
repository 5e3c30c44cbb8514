/*
 * Holds a sound either as 16-bit samples in memory or as a recording that is decoded while it
 * plays. Decode chooses between the two, and Fetch hides the choice from whoever reads. Skipping
 * moves only the borders of what counts as the clip, so copies can share the same data with
 * different borders.
 */
#include "engine/audio/Clip.h"

#include <algorithm>
#include <utility>

#include "engine/audio/Sample.h"
#include "engine/core/Log.h"

namespace skip {

namespace {
constexpr int kLongSeconds = 10;  // more is music, which stays encoded
}

// The channels must be set before, as the count is that of one channel.
void Clip::Take(std::vector<std::int16_t> all) {
  count = static_cast<int>(all.size()) / channels;
  samples = std::make_shared<const std::vector<std::int16_t>>(std::move(all));
}

// Checks no borders: callers keep first and size within the count.
void Clip::Fetch(int first, int size, std::int16_t* to) const {
  if (recording) return recording->Fetch(skippedAtStart + first, size, to);
  std::copy_n(samples->data() + (skippedAtStart + first) * channels, size * channels, to);
}

void Clip::SkipStart(int size) {
  size = std::clamp(size, 0, count);
  skippedAtStart += size;
  count -= size;
}
void Clip::SkipEnd(int size) {
  size = std::clamp(size, 0, count);
  skippedAtEnd += size;
  count -= size;
}
// The start stays skipped. Of 1000 samples with 100 skipped at the start and 50 at the end, 850
// count; the copy counts 900.
Clip Clip::WithSkippedEnd() const {
  Clip whole = *this;
  whole.count += std::exchange(whole.skippedAtEnd, 0);
  return whole;
}

void Clip::Read(int offset, int size, float* to) const {
  // Reading 30 from -10 fetches samples 0 to 19 and puts them after 10 of silence.
  const int first = std::clamp(offset, 0, count), last = std::clamp(offset + size, first, count);
  std::vector<std::int16_t> inside(static_cast<std::size_t>(last - first) * channels);
  Fetch(first, last - first, inside.data());
  std::fill_n(to, size * channels, 0.0f);
  std::transform(inside.begin(), inside.end(), to + (first - offset) * channels,
                 [](std::int16_t sample) { return sample / 32768.0f; });
}

ClipRef Clip::FromSamples(std::string name, int channels, int rate,
                          const std::vector<float>& interleaved) {
  if (channels < 1 || channels > 2 || rate < 1) return nullptr;
  auto clip = std::make_shared<Clip>();
  clip->name = std::move(name);
  clip->channels = channels;
  clip->rate = rate;
  std::vector<std::int16_t> samples;
  samples.reserve(interleaved.size());
  for (const float sample : interleaved) samples.push_back(ToSample(sample));
  clip->Take(std::move(samples));
  return clip;
}

ClipRef Clip::Decode(std::string name, std::vector<std::uint8_t> file,
                     const Recording::GoOn& goOn) {
  return Decode(std::move(name), std::make_unique<Recording>(std::move(file)), goOn);
}
ClipRef Clip::Decode(std::string name, const std::string& path) {
  return Decode(std::move(name), std::make_unique<Recording>(path));
}

ClipRef Clip::Decode(std::string name, std::unique_ptr<Recording> recording,
                     const Recording::GoOn& goOn) {
  auto clip = std::make_shared<Clip>();
  clip->name = std::move(name);
  clip->channels = recording->Channels();
  clip->rate = recording->Rate();
  // At a rate of 44100, 12 seconds are 529200 samples, above the limit of 441000, so they stay
  // encoded. A recording whose length isn't exact is read whole, however long it says it is.
  if (clip->channels && recording->Exact() && recording->ToldCount() > kLongSeconds * clip->rate) {
    clip->count = recording->Count();
    recording->ReadAhead();
    clip->recording = std::move(recording);
  } else if (clip->channels) {
    clip->Take(recording->ReadAll(kLongest, goOn));
  }
  // Without channels nothing was read, and the count is still 0.
  if (clip->count > 0) return clip;
  Log::Info("no sound that can be read: " + clip->name);
  return nullptr;
}

}  // namespace skip
