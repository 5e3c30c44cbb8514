#pragma once

#include <complex>
#include <span>
#include <vector>

namespace skip {

// The fast Fourier transform, in place. The number of values is a power of two;
// anything else fails with std::invalid_argument and changes nothing.
class FourierTransform {
 public:
  // How both directions share the scaling: with 0 each takes half of it, with 1
  // only the way back is scaled, with -1 only the way there.
  int A = 0;
  int B = 1;  // sign of the exponent on the way there

  void FFT(std::span<std::complex<float>> data, bool forward);
  // Real values; 0 and half their number share the first place of the result:
  // X(0), X(N/2), then real and imaginary part of X(1), X(2) …
  void RealFFT(std::span<float> data, bool forward);

 private:
  void Turn(std::span<std::complex<float>> data, bool forward) const;
  void PrepareTurns(std::size_t size);

  std::vector<std::complex<float>> turns;  // of each span in turn, from its first to its last
  std::vector<std::complex<float>> split;  // of the real transform, half a span finer
};

}  // namespace skip
