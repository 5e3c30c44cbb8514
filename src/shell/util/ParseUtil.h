#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/core/Authored.h"
#include "shell/util/Numbers.h"

namespace skip {

// Reads single values out of texts that people have written, as StringUtil.h reads lists.
namespace StringUtil {

// --- what is no number is 0
inline int ParseInt(std::string_view text) { return skip::ParseInt(text).value_or(0); }
inline float ParseFloat(std::string_view text) { return skip::ParseFloat(text).value_or(0.0f); }
inline bool ParseBool(std::string_view text) { return ParseInt(text) != 0; }

// --- these fail with std::invalid_argument
inline int ParseNOForNumber(std::string_view text) {  // "12,345"
  std::string digits(text);
  std::erase(digits, ',');
  if (const auto number = skip::ParseInt(digits)) return *number;
  throw std::invalid_argument("\"" + std::string(text) + "\" is no whole number");
}
// The value of that authored name (kEnumNames).
template <class E>
E ToEnum(std::string_view name) {
  for (const auto& entry : kEnumNames<E>)
    if (entry.name == name) return entry.value;
  throw std::invalid_argument("there is no \"" + std::string(name) + "\"");
}

}  // namespace StringUtil

}  // namespace skip
