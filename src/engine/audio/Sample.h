#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace skip {

// How sounds are kept. What lies beyond -1 and 1 is cut off, and what is no number is silent.
inline std::int16_t ToSample(float value) {
  const float scaled = std::isfinite(value) ? std::round(value * 32768) : 0;
  return static_cast<std::int16_t>(std::clamp(scaled, -32768.0f, 32767.0f));
}

}  // namespace skip
