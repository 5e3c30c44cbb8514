/*
 * Transforms complex or real values between time and frequency, in the memory they come in. Both
 * ways in check the length, prepare tables of sines and cosines for it, run the same butterflies
 * and scale at the end. The tables are kept between calls and rebuilt when the length changes, so
 * one object must not serve two threads at once.
 */
#include "engine/audio/FourierTransform.h"

#include <bit>
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <string>

namespace skip {

namespace {

using Value = std::complex<float>;

// The butterflies double their span until it reaches the length, which works only for powers of
// two.
void Require(std::size_t size, std::size_t least) {
  if (size < least || !std::has_single_bit(size))
    throw std::invalid_argument("no transform of " + std::to_string(size) + " values");
}

// Forward and back together always scale by 1/size, which undoes the growth of the two turns. For
// 1024 values, a = 1 gives 1 and 1/1024, and a = 0 gives 1/32 both ways.
float ScaleOf(std::size_t size, int a, bool forward) {
  return std::pow(static_cast<float>(size), (forward ? a - 1 : -(a + 1)) / 2.0f);
}

void Scale(std::span<Value> data, float scale) {
  if (scale == 1) return;
  for (Value& value : data) value *= scale;
}

}  // namespace

void FourierTransform::PrepareTurns(std::size_t size) {
  // Among powers of two, the length of this table tells the size it was made for.
  if (split.size() == size / 2 + 1) return;
  const auto turn = [](std::size_t part, std::size_t half) {
    return Value(std::polar(1.0, std::numbers::pi * static_cast<double>(part) / half));
  };
  turns.clear();
  for (std::size_t span = 1; span < size; span *= 2)
    for (std::size_t k = 0; k < span; ++k) turns.push_back(turn(k, span));
  split.clear();
  for (std::size_t k = 0; k <= size / 2; ++k) split.push_back(turn(k, size));
}

// Radix 2, in place: the order by reversed bits first, then growing butterflies. It works on plain
// numbers, because a processor waits when it reads as one what was written in two halves.
void FourierTransform::Turn(std::span<Value> data, bool forward) const {
  const std::size_t size = data.size();
  // j counts with its bits reversed: for 8 values it runs 4, 2, 6, 1, 5, 3, 7. Swapping only where
  // i < j keeps a pair from being swapped back.
  for (std::size_t i = 1, j = 0; i < size; ++i) {
    std::size_t bit = size / 2;
    for (; j & bit; bit /= 2) j ^= bit;
    j ^= bit;
    if (i < j) std::swap(data[i], data[j]);
  }
  auto* const numbers = reinterpret_cast<float*>(data.data());
  const float sign = static_cast<float>(forward ? B : -B);
  for (std::size_t span = 1; span < size; span *= 2) {
    // The tables for spans 1, 2, 4 and so on lie one after the other, so that of span 4 begins at
    // 3.
    const Value* turn = turns.data() + span - 1;
    for (std::size_t i = 0; i < size; i += 2 * span)
      for (std::size_t k = 0; k < span; ++k) {
        float *one = numbers + 2 * (i + k), *other = one + 2 * span;
        const float cosine = turn[k].real(), sine = sign * turn[k].imag();
        const float real = other[0] * cosine - other[1] * sine;
        const float imaginary = other[0] * sine + other[1] * cosine;
        // "other" first, as it needs "one" unchanged.
        other[0] = one[0] - real;
        other[1] = one[1] - imaginary;
        one[0] += real;
        one[1] += imaginary;
      }
  }
}

void FourierTransform::FFT(std::span<Value> data, bool forward) {
  Require(data.size(), 1);
  PrepareTurns(data.size());
  Turn(data, forward);
  Scale(data, ScaleOf(data.size(), A, forward));
}

// A real transform as a complex one of half the length: two neighbours travel as one complex
// value, and what they have mixed is taken apart again.
void FourierTransform::RealFFT(std::span<float> data, bool forward) {
  Require(data.size(), 2);
  const std::span<Value> pairs(reinterpret_cast<Value*>(data.data()), data.size() / 2);
  const std::size_t half = pairs.size();
  PrepareTurns(half);
  if (forward) Turn(pairs, true);

  const float sign = static_cast<float>(forward ? B : -B), way = forward ? 0.5f : -0.5f;
  // Values j and k mirror each other and are solved together. In the middle both are the same
  // value, which works because everything is read before anything is written.
  for (std::size_t j = 1, k = half - 1; j <= k; ++j, --k) {
    float *one = &data[2 * j], *other = &data[2 * k];
    const float cosine = way * split[j].real(), sine = way * sign * split[j].imag();
    const float real = one[0] - other[0], imaginary = one[1] + other[1];
    const float evenReal = 0.5f * (one[0] + other[0]), evenImaginary = 0.5f * (one[1] - other[1]);
    const float oddReal = real * sine + imaginary * cosine;
    const float oddImaginary = imaginary * sine - real * cosine;
    one[0] = evenReal + oddReal;
    one[1] = evenImaginary + oddImaginary;
    other[0] = evenReal - oddReal;
    other[1] = oddImaginary - evenImaginary;
  }
  const Value first = pairs[0];
  // The lowest and the highest frequency are both purely real and share the first pair. For 1, 2,
  // 3, 4 it holds 4 and 6 after the turn, which become 10 and -2; the way back makes 8 and 12,
  // halved to 4 and 6.
  pairs[0] = {first.real() + first.imag(), first.real() - first.imag()};
  if (!forward) {
    pairs[0] *= 0.5f;
    Turn(pairs, false);
    // The turn ran over half the length, but the scale below is for the whole.
    Scale(pairs, 2);
  }
  Scale(pairs, ScaleOf(data.size(), A, forward));
}

}  // namespace skip
