#include "ui/text/Amount.h"

namespace skip {

std::string AmountText(int amount) {
  std::string text = std::to_string(amount);
  const int firstDigit = amount < 0 ? 1 : 0;
  for (int at = static_cast<int>(text.size()) - 3; at > firstDigit; at -= 3)
    text.insert(static_cast<std::size_t>(at), "\u202F");
  return text;
}

}  // namespace skip
