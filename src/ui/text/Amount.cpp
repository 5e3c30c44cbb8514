#include "ui/text/Amount.h"

#include <algorithm>

namespace skip {

std::string AmountText(int amount) {
  std::string text = std::to_string(amount);
  const int firstDigit = amount < 0 ? 1 : 0;
  for (int at = static_cast<int>(text.size()) - 3; at > firstDigit; at -= 3)
    text.insert(static_cast<std::size_t>(at), "\u202F");
  return text;
}

std::string ClockText(std::chrono::seconds left) {
  const std::chrono::hh_mm_ss clock(std::max(left, std::chrono::seconds(0)));
  const auto two = [](auto count) {
    const std::string digits = std::to_string(count.count());
    return digits.size() < 2 ? "0" + digits : digits;
  };
  const auto hours = clock.hours().count(), minutes = clock.minutes().count();
  const std::string front =
      hours > 0 ? std::to_string(hours) + ":" + two(clock.minutes()) : std::to_string(minutes);
  return front + ":" + two(clock.seconds());
}

}  // namespace skip
