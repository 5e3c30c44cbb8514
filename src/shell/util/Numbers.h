#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace skip {

// How numbers are kept as text, on every machine alike: a decimal point, no
// grouping, and as few digits as read back to the same value.
std::string NumberText(int value);
std::string NumberText(float value);
std::string NumberText(double value);

// The whole text must be a finite number; blanks around it do not matter.
std::optional<int> ParseInt(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

}  // namespace skip
