#pragma once

#include <algorithm>
#include <cmath>

namespace skip {

// Seconds after a landing until the hand is on its way to the next stone.
inline constexpr double kHandSetsOut = 0.18;

// How far aside a hand leads the pebble in the `seconds` between two landings. Whoever lays a
// road, for a written song or the player's own music, lays no step wider.
//
// `speed` is what the end of the road asks for: before that it grows with the song, of which
// `part` has passed.
template <class Number>
Number HandReach(Number speed, Number seconds, Number part, Number setsOut = kHandSetsOut) {
  constexpr Number kAtFirst = 0.6;  // of the speed
  constexpr Number kHurry = 1.4;    // with which it makes up for setting out late
  return speed * std::lerp(kAtFirst, Number(1), part) *
         std::min(seconds, kHurry * std::max(seconds - setsOut, Number(0)));
}

}  // namespace skip
