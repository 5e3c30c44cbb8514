#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <stdexcept>

#include "engine/audio/FourierTransform.h"

namespace skip {
namespace {

TEST(FourierTransform, GivesTheSumsOfThePlainTransformAndComesBack) {
  constexpr int kSize = 64;
  std::vector<float> samples;
  for (int i = 0; i < kSize; ++i) samples.push_back(std::sin(0.1f * static_cast<float>(i * i)));
  FourierTransform transform;
  std::vector<float> real = samples;
  transform.RealFFT(real, true);
  std::vector<std::complex<float>> whole(samples.begin(), samples.end());
  transform.FFT(whole, true);
  for (int bin = 0; bin <= kSize / 2; ++bin) {
    std::complex<double> sum;
    for (int i = 0; i < kSize; ++i)
      sum += samples[i] / std::sqrt(kSize) *
             std::polar<double>(1, 2 * std::numbers::pi * bin * i / kSize);
    EXPECT_LT(std::abs(std::complex<double>(whole[bin]) - sum), 1e-5) << bin;
    const std::complex<double> packed =
        bin == 0           ? std::complex<double>(real[0])
        : bin == kSize / 2 ? std::complex<double>(real[1])
                           : std::complex<double>(real[2 * bin], real[2 * bin + 1]);
    EXPECT_LT(std::abs(packed - sum), 1e-5) << bin;
  }
  transform.RealFFT(real, false);
  transform.FFT(whole, false);
  for (int i = 0; i < kSize; ++i) {
    EXPECT_NEAR(real[i], samples[i], 1e-5);
    EXPECT_LT(std::abs(whole[i] - samples[i]), 1e-5);
  }
  real.resize(6);
  EXPECT_THROW(transform.RealFFT(real, true), std::invalid_argument);
}

}  // namespace
}  // namespace skip
