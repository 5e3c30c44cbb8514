#include "shell/util/Numbers.h"

#include <array>
#include <charconv>
#include <cmath>
#include <type_traits>

namespace skip {
namespace {

template <class T>
std::string Text(T value) {
  std::array<char, 64> text;
  const auto end = std::to_chars(text.data(), text.data() + text.size(), value).ptr;
  return std::string(text.data(), end);
}

template <class T>
std::optional<T> Parse(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n";
  const std::size_t first = text.find_first_not_of(blanks);
  if (first == text.npos) return {};
  text = text.substr(first, text.find_last_not_of(blanks) - first + 1);
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  if constexpr (std::is_floating_point_v<T>)
    if (!std::isfinite(value)) return {};
  return value;
}

}  // namespace

std::string NumberText(int value) { return Text(value); }
std::string NumberText(float value) { return Text(value); }
std::string NumberText(double value) { return Text(value); }

std::optional<int> ParseInt(std::string_view text) { return Parse<int>(text); }
std::optional<float> ParseFloat(std::string_view text) { return Parse<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return Parse<double>(text); }

}  // namespace skip
