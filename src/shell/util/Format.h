#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "shell/util/Numbers.h"

namespace skip {

// Puts the values in the places {0}, {1}, … of a text; {{ and }} stand for
// braces. A text that asks for more values, or has a stray brace, stays as it is.
std::string FormatTexts(std::string_view format, const std::vector<std::string>& values);

template <class T>
std::string TextOf(const T& value) {
  if constexpr (std::is_same_v<T, bool>)
    return value ? "true" : "false";
  else if constexpr (std::is_convertible_v<const T&, std::string_view>)
    return std::string(std::string_view(value));
  else if constexpr (std::is_floating_point_v<T>)
    return NumberText(value);
  else
    return std::to_string(value);
}

// FormatText("{0} of {1}", 2, 3) is "2 of 3".
template <class... Values>
std::string FormatText(std::string_view format, const Values&... values) {
  return FormatTexts(format, {TextOf(values)...});
}

}  // namespace skip
