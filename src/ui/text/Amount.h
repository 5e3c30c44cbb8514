#pragma once

#include <chrono>
#include <string>

namespace skip {

// A whole number as people read it: 38 750. The gap does not break at a line's end.
std::string AmountText(int amount);
// As the player's language writes it: 17%, 17 %.
std::string PercentText(int percent);
// How long something still lasts: 9:05, and with hours 07:09:05.
std::string ClockText(std::chrono::seconds left);

}  // namespace skip
