#include "ui/text/Amount.h"

#include "shell/TextKeys.h"
#include "shell/util/MathUtil.h"
#include "ui/text/LanguageManager.h"

namespace skip {

std::string AmountText(int amount) {
  std::string text = std::to_string(amount);
  const int firstDigit = amount < 0 ? 1 : 0;
  for (int at = static_cast<int>(text.size()) - 3; at > firstDigit; at -= 3)
    text.insert(static_cast<std::size_t>(at), "\u00A0");
  return text;
}

std::string PercentText(int percent) { return Localization::Name(TextKeys::Percent, percent); }

std::string ClockText(std::chrono::seconds left) {
  const int seconds = MathUtil::Positive(static_cast<int>(left.count()));
  const int hours = seconds / 3600;
  return hours > 0 ? MathUtil::ToHour(seconds)
                   : std::to_string(seconds / 60) + ":" + MathUtil::ToD2(seconds % 60);
}

}  // namespace skip
