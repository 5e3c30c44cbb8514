/*
 * Converts any stretch of a clip to mono at the analysis rate by averaging the channels and
 * interpolating between neighbouring samples.
 */
#include "analysis/MonoReader.h"

#include <cstdint>
#include <numeric>

namespace skip {

int MonoReader::SampleCount() const {
  // In 64 bits, since the product passes the range of an int after about 48,700 samples.
  return static_cast<int>(std::int64_t{clip->SampleCount()} * kRate / clip->Rate());
}

const std::vector<float>& MonoReader::Read(int first, int count) {
  const double step = static_cast<double>(clip->Rate()) / kRate;
  const double begin = first * step;
  // The two extra samples cover the fraction at the start and the right neighbour of the last
  // value. At 22,050 Hz, sample 3 lies at 1.5, halfway between 1 and 2.
  const int from = static_cast<int>(begin), size = static_cast<int>(count * step) + 2;
  const int width = clip->Channels();
  channels.resize(static_cast<std::size_t>(size) * width);
  clip->Read(from, size, channels.data());
  if (width > 1)
    for (int i = 0; i < size; ++i)
      channels[i] = std::accumulate(&channels[i * width], &channels[i * width] + width, 0.0f) /
                    static_cast<float>(width);
  mono.resize(count);
  for (int i = 0; i < count; ++i) {
    const double at = begin - from + i * step;
    const int whole = static_cast<int>(at);
    const float rest = static_cast<float>(at - whole);
    mono[i] = channels[whole] + rest * (channels[whole + 1] - channels[whole]);
  }
  return mono;
}

}  // namespace skip
